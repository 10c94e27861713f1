#pragma once

// What the server has sent, entry by entry as JSON: the content engine's catalogue, and the settings made of it.
// Secrets, such as the menu's own password, are masked as in a log: on the screen and on the clipboard.

#include "engine/ui/controls/TextInput.h"
#include "qa/debugmenu/DebugMenuPage.h"
#include "qa/debugmenu/FilteredListView.h"

namespace Veskar::DebugPages {

/// Buttons in the order in which they are added, and the JSON of the one that was pressed last.
class ModelBrowser : public Component {
public:
    enum class Kind { Item, Section };

    void AddButton(Kind kind, const std::string& name, std::string_view text, std::function<void()> onPressed);
    void ClearButtons();
    /// Of a very long text only the beginning is shown, but all is copied.
    void Show(std::string_view json);

    void OnWake() override;

private:
    DebugMenuFramework::UI::ClickableListMenuItem* _itemTemplate = nullptr;
    DebugMenuFramework::UI::ClickableListMenuItem* _sectionTemplate = nullptr;
    Ref<SceneObject> _buttonRoot;
    Ref<Label> _contentText;
    Ref<Button> _copyButton;
    std::vector<Ref<SceneObject>> _contentObjects;
    std::string _json;

    ORVANE_MEMBERS(ModelBrowser, (), _itemTemplate, _sectionTemplate, _buttonRoot, _contentText, _copyButton)
};

}  // namespace Veskar::DebugPages

namespace Veskar::Core::ContentEngineService::Debug {

class ContentEnginePage : public DebugMenuFramework::Implementation::DebugMenuPage {
    ORVANE_MEMBERS(ContentEnginePage, (DebugMenuFramework::Implementation::DebugMenuPage))
};

enum class ContentEngineServiceMonitorViewing { Experiments, Events, OTAs };

/// Lists one section of the engine's current data, and drives the engine by hand.
class ContentEngineServiceMonitor : public Component {
public:
    void SetContentEngineServiceMonitorViewing(ContentEngineServiceMonitorViewing state);
    void OnRemoteRefreshCooldownUpdated();
    /// The stored record only: the running engine keeps its data, and stores it again at its next update.
    static void OnDeleteContentDataStoreClicked();

    void OnWake() override;
    void OnEnabled() override { Rebuild(); }
    void OnFrame() override;

private:
    void Rebuild();

    Ref<DebugPages::ModelBrowser> _browser;
    Ref<TextInput> _refreshCooldownInputField;
    Ref<Label> _queuedRequestsText;
    Ref<Label> _activeRequestsText;
    Ref<Button> _requestRemoteButton;
    Ref<Button> _updateLocalButton;
    Ref<Button> _enableRefreshButton;
    Ref<Button> _disableRefreshButton;
    Ref<Button> _switchUserButton;
    Ref<Button> _deleteDataStoreButton;
    Ref<Button> _copyStagingButton;
    Ref<Button> _copyMasterButton;
    Ref<Button> _copyExperimentIdsButton;
    Ref<Button> _copyExperimentLabelsButton;
    ContentEngineServiceMonitorViewing _viewing = ContentEngineServiceMonitorViewing::Experiments;

    ORVANE_MEMBERS(ContentEngineServiceMonitor, (), _browser, _refreshCooldownInputField, _queuedRequestsText,
                   _activeRequestsText, _requestRemoteButton, _updateLocalButton, _enableRefreshButton,
                   _disableRefreshButton, _switchUserButton, _deleteDataStoreButton, _copyStagingButton,
                   _copyMasterButton, _copyExperimentIdsButton, _copyExperimentLabelsButton)
};

}  // namespace Veskar::Core::ContentEngineService::Debug

namespace Veskar::Core::RemoteSettingsService::Debug {

class RemoteSettingsServiceDebugMenuPage : public DebugMenuFramework::Implementation::DebugMenuPage {
    ORVANE_MEMBERS(RemoteSettingsServiceDebugMenuPage, (DebugMenuFramework::Implementation::DebugMenuPage))
};

/// Lists the models that the service serves.
class RemoteSettingsServiceMonitor : public Component {
public:
    void OnRefreshSettingsClicked();

    void OnWake() override;
    void OnEnabled() override { Rebuild(); }

private:
    void Rebuild();

    Ref<DebugPages::ModelBrowser> _browser;
    Ref<Button> _refreshButton;

    ORVANE_MEMBERS(RemoteSettingsServiceMonitor, (), _browser, _refreshButton)
};

}  // namespace Veskar::Core::RemoteSettingsService::Debug
