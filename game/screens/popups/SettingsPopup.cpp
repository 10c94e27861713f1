/*
 * Shows the player's settings and id, and carries out what the player presses. The state fills the
 * view when it is provided, then offers each message first to the switches and next to its own
 * named buttons; what neither knows goes to the base class. The settings service links the two:
 * the switches write to it, while the view and the page links read from it.
 */
#include "game/screens/popups/SettingsPopup.h"

#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "framework/flow/views/ViewProviders.h"
#include "framework/locator/ServiceManager.h"
#include "game/arena/sceneservices/SettingsData.h"
#include "game/arena/sceneservices/SettingsService.h"
#include "game/progress/rating/RateAppGameService.h"
#include "gmsdk/container/GameManagerService.h"

namespace Veskar::Mirel::SettingsPopup::UI {
namespace {

constexpr const char* k_close = "Close";
constexpr const char* k_copyId = "CopyId";
constexpr const char* k_cs = "CommunitySupport";
constexpr const char* k_privacyPolicy = "PrivacyPolicy";
constexpr const char* k_tos = "ToS";
constexpr const char* k_rateUs = "RateUs";

/// Empty until the first login.
std::string PlayerId() {
    // Two things can be absent, the service itself or the id within it, and both end as empty
    // text, so callers need no check.
    const auto* sdk = Core::Services::ServiceManager::Get<GameManager::GameManagerService>();
    return sdk ? sdk->Id().value_or("") : "";
}

}  // namespace

void FMSettingsPopup::Show(const Services::SettingsService& settings, std::string_view playerId) {
    _playerIdTex->SetText(playerId);
    _switches->Show(settings);
}

std::shared_ptr<Framework::Flow::IFlowView> FMSettingsPopup::GetFlowView() {
    return GetOrMakeView<FVSettingsPopup>(*this);
}

FSSettingsPopup::FSSettingsPopup(Services::SettingsService& settingsService, Game::RateAppGameService& rateAppService)
    : _settingsService(settingsService), _rateAppService(rateAppService) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMSettingsPopup>>();
}

void FSSettingsPopup::OnViewProvided() {
    ViewAs<FVSettingsPopup>()->Popup->Show(_settingsService, PlayerId());
    FSBase::OnViewProvided();
}

FSSettingsPopup::ProcessResult FSSettingsPopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    // The second test runs only if the first fails, so a message that a switch has handled is
    // never looked up as a button name.
    const bool isKnown = SettingsSwitches::TrySwitch(message, _settingsService) || TryPress(message.AsString());
    return isKnown ? ProcessResult::OK_ActionedExclusive : FSBase::ProcessMessage(message);
}

bool FSSettingsPopup::TryPress(std::string_view name) {
    // Fetched before the name is compared, so the settings data has to be there for every press,
    // even Close.
    const Game::SettingsData& pages = *_settingsService.GetSettingsData();
    if (name == k_close) {
        _stack->Pop();
    } else if (name == k_copyId) {
        // Read afresh and not taken from the label, which was filled when the view was provided.
        // If the id has come since then, the clipboard gets it although the label does not show
        // it.
        Device::SetClipboardText(PlayerId());
    } else if (name == k_cs) {
        Device::OpenLink(pages.CommunitySupportLink());
    } else if (name == k_privacyPolicy) {
        Device::OpenLink(pages.PrivacyUrl());
    } else if (name == k_tos) {
        Device::OpenLink(pages.TosUrl());
    } else if (name == k_rateUs) {
        _rateAppService.OpenStorePage();
    } else {
        return false;
    }
    return true;
}

}  // namespace Veskar::Mirel::SettingsPopup::UI
