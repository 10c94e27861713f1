/*
 * Lists live data as buttons and shows the JSON behind the one pressed. ModelBrowser owns the
 * buttons and the text, while the two monitors decide what goes into it: one reads the content
 * engine's experiments, events and OTAs, the other the remote settings models. Each monitor
 * rebuilds its whole list when it is enabled and after certain actions, instead of changing single
 * buttons. The services are looked up at each use, so a monitor copes with one that is not there.
 */
#include "qa/pages/LiveContentPages.h"

#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/json/Json.h"
#include "game/shell/AppExtensions.h"
#include "game/shell/QORVFileSystems.h"
#include "gmsdk/contentengine/ContentEngineService.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "qa/debugmenu/TextForTesters.h"
#include "services/secrets/Secrets.h"

namespace Veskar::DebugPages {
namespace {

constexpr std::size_t k_mostShownOfAModel = 8000;  // characters

JsonSettings ForDisplay() {
    return {.Indented = true, .EnumsAsNames = true, .OmitNulls = true, .OmitDefaults = true};
}

}  // namespace

void ModelBrowser::AddButton(Kind kind, const std::string& name, std::string_view text,
                             std::function<void()> onPressed) {
    auto& button = Instantiate(kind == Kind::Section ? *_sectionTemplate : *_itemTemplate, _buttonRoot.Get());
    button.GetObject().SetName(name);
    button.Setup(text, [onPressed = std::move(onPressed)](const std::string&) { onPressed(); });
    _contentObjects.emplace_back(button.GetObject());
}

void ModelBrowser::ClearButtons() {
    for (const Ref<SceneObject>& button : std::exchange(_contentObjects, {})) button->Destroy();
}

void ModelBrowser::Show(std::string_view json) {
    // Masking comes before storing, because the copy button reads _json and not the label. The
    // shortening below affects the label alone.
    _json = Core::Secrets::TextForLog(json);
    _contentText->SetText(DebugMenuFramework::Readable(_json, k_mostShownOfAModel));
}

void ModelBrowser::OnWake() {
    _copyButton->OnClick().Subscribe(this, [this] { Device::SetClipboardText(_json); });
}

}  // namespace Veskar::DebugPages

namespace Veskar::Core::ContentEngineService::Debug {
namespace {

ContentEngineService* FindContentEngine() {
    return Services::ServiceManager::Get<ContentEngineService>();
}

}  // namespace

void ContentEngineServiceMonitor::SetContentEngineServiceMonitorViewing(ContentEngineServiceMonitorViewing state) {
    _viewing = state;
    Rebuild();
}

void ContentEngineServiceMonitor::OnRemoteRefreshCooldownUpdated() {
    auto* engine = FindContentEngine();
    if (!engine) return;

    const std::optional<std::int64_t> seconds = ParseLong(_refreshCooldownInputField->Text());
    // A number outside the range of an unsigned 32-bit integer, such as -1 or 4294967296, does not
    // reach the engine.
    if (seconds && std::in_range<std::uint32_t>(*seconds))
        engine->RefreshCooldownSeconds = static_cast<std::uint32_t>(*seconds);
    // The field is rewritten from the engine in either case, so rejected input gives way to the
    // value still in force.
    _refreshCooldownInputField->SetTextSilently(ToText(engine->RefreshCooldownSeconds));
}

void ContentEngineServiceMonitor::OnDeleteContentDataStoreClicked() {
    const Game::QORVFileSystems files(Device::SaveFolder(), *Global<Game::AppExtensions>().Disk);
    DataStore::DataStoreManager dataStoreManager(files.Unencrypted, files.Encrypted);
    dataStoreManager.RegisterDeviceStorageOrDefault<ContentDataStore>();
    dataStoreManager.Delete<ContentDataStore>();
}

void ContentEngineServiceMonitor::OnWake() {
    using Engine = ContentEngineService;
    // Ties a button to an action on the engine. The engine is looked up at the press and not at
    // wake, so a press without one does nothing. The std::function parameter lets member function
    // pointers and lambdas be passed alike.
    const auto drive = [this](const Ref<Button>& button, std::function<void(Engine&)> act) {
        button->OnClick().Subscribe(this, [act = std::move(act)] {
            if (Engine* engine = FindContentEngine()) act(*engine);
        });
    };
    const auto copy = [&](const Ref<Button>& button, auto read) {
        // The getter is captured by value, because the handler outlives this method. It is called
        // at the press, so the clipboard gets the data of that moment.
        drive(button,
              [read](Engine& engine) { Device::SetClipboardText(Secrets::TextForLog(ToJson((engine.*read)()))); });
    };

    drive(_requestRemoteButton, &Engine::RequestRemoteContentData);
    drive(_updateLocalButton, [this](Engine& engine) {
        engine.UpdateData();
        // The buttons hold JSON made from the data before the update, so the list has to be built
        // again.
        Rebuild();
    });
    drive(_enableRefreshButton, &Engine::EnableAutomaticRefresh);
    drive(_disableRefreshButton, &Engine::DisableAutomaticRefresh);
    drive(_switchUserButton, &Engine::SwitchUser);
    // Going through drive means that this button needs a running engine, although the method
    // itself can do without one.
    drive(_deleteDataStoreButton, [](Engine&) { OnDeleteContentDataStoreClicked(); });
    copy(_copyStagingButton, &Engine::StagingContentData);
    copy(_copyMasterButton, &Engine::ContentData);
    copy(_copyExperimentIdsButton, &Engine::GetContentDataAnalyticsIds);
    copy(_copyExperimentLabelsButton, &Engine::GetContentDataExperimentLabels);
    _refreshCooldownInputField->OnEditEnded().Subscribe(this,
                                                        &ContentEngineServiceMonitor::OnRemoteRefreshCooldownUpdated);
}

void ContentEngineServiceMonitor::OnFrame() {
    const auto* engine = FindContentEngine();
    if (!engine) return;
    // The counts are polled every frame. If the engine goes away, the last ones stay on the
    // screen.
    _queuedRequestsText->SetText(Format("Queued Requests: {0}", engine->QueuedRequestsCount()));
    _activeRequestsText->SetText(Format("Active Requests: {0}", engine->ActiveRequestsCount()));
}

void ContentEngineServiceMonitor::Rebuild() {
    using enum ContentEngineServiceMonitorViewing;
    using enum DebugPages::ModelBrowser::Kind;
    // Clearing comes before the engine is looked for, so without an engine the list is empty and
    // not out of date.
    _browser->ClearButtons();
    const auto* engine = FindContentEngine();
    if (!engine) return;
    _refreshCooldownInputField->SetTextSilently(ToText(engine->RefreshCooldownSeconds));

    const auto addSection = [this](ContentEngineServiceMonitorViewing section, const char* name, std::string text) {
        // Pressing a heading changes the section being viewed and rebuilds the list. All three
        // headings are added each time, with entries under the viewed one only: for Events the
        // order is Experiments, Events, the event entries, OTAs.
        _browser->AddButton(Section, name, text, [this, section] { SetContentEngineServiceMonitorViewing(section); });
    };
    const auto addModels = [this](const auto& catalog) {
        for (const auto& [key, model] : catalog) {
            // The JSON is made now and copied into the handler, so a press shows the model as it
            // was at the rebuild and needs no reference into the catalogue.
            const std::string json = ToJson(model, DebugPages::ForDisplay());
            _browser->AddButton(Item, key, key, [this, json] { _browser->Show(json); });
        }
    };

    const std::vector<std::string> labels = engine->GetContentDataExperimentLabels();
    addSection(Experiments, "ExperimentSeparator", Format("Experiments: ({0})", labels.size()));
    if (_viewing == Experiments) {
        // A label has no model behind it, so pressing it does nothing.
        for (const std::string& label : labels) _browser->AddButton(Item, label, label, [] {});
    }
    addSection(Events, "EventsSeparator", Format("Events: ({0})", engine->GetEventCatalog().size()));
    if (_viewing == Events) addModels(engine->GetEventCatalog());
    addSection(OTAs, "OTAsSeparator", Format("OTAs: ({0})", engine->GetOtaCatalog().size()));
    if (_viewing == OTAs) addModels(engine->GetOtaCatalog());
}

}  // namespace Veskar::Core::ContentEngineService::Debug

namespace Veskar::Core::RemoteSettingsService::Debug {

void RemoteSettingsServiceMonitor::OnRefreshSettingsClicked() {
    auto* service = Services::ServiceManager::Get<RemoteSettingsService>();
    if (service && service->RefreshSettingsFromContentEngine()) Rebuild();
}

void RemoteSettingsServiceMonitor::OnWake() {
    _refreshButton->OnClick().Subscribe(this, &RemoteSettingsServiceMonitor::OnRefreshSettingsClicked);
}

void RemoteSettingsServiceMonitor::Rebuild() {
    _browser->ClearButtons();
    // The text shown may belong to a model whose button has just been removed.
    _browser->Show("");
    const auto* service = Services::ServiceManager::Get<RemoteSettingsService>();
    if (!service) return;

    // This copy lasts only until the method returns. The handlers therefore capture finished JSON
    // and not the entries.
    const GameSettingsDataModelProvider provider = service->GetSettingsDataModelProviderCopy();
    for (const auto& entry : provider.DataModels()) {
        // A model is in no type registry: the provider has its table.
        const TypeInfo& type = *provider.TryGetDataModelFromType(entry->GetTargetTypeAndVersion())->Info;
        const std::string json = ToJson(type, AnyObject::Of(entry.get()).Address, DebugPages::ForDisplay());
        _browser->AddButton(DebugPages::ModelBrowser::Kind::Item, type.Name, type.Name,
                            [this, json] { _browser->Show(json); });
    }
}

}  // namespace Veskar::Core::RemoteSettingsService::Debug
