#include "game/screens/popups/SettingsPopup.h"

#include "engine/base/Casts.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "framework/flow/views/FIToggle.h"
#include "framework/flow/views/ViewProviders.h"
#include "framework/locator/ServiceManager.h"
#include "game/arena/sceneservices/SettingsData.h"
#include "game/arena/sceneservices/SettingsService.h"
#include "game/progress/rating/RateAppGameService.h"
#include "gmsdk/container/GameManagerService.h"

namespace Veskar::Mirel::SettingsPopup::UI {
namespace {

constexpr const char* k_music = "Music";
constexpr const char* k_sfx = "Sfx";
constexpr const char* k_vibration = "Vibration";
constexpr const char* k_joystick = "Joystick";

constexpr const char* k_close = "Close";
constexpr const char* k_copyId = "CopyId";
constexpr const char* k_cs = "CommunitySupport";
constexpr const char* k_privacyPolicy = "PrivacyPolicy";
constexpr const char* k_tos = "ToS";
constexpr const char* k_rateUs = "RateUs";

/// Empty until the first login.
std::string PlayerId() {
    const auto* sdk = Core::Services::ServiceManager::Get<GameManager::GameManagerService>();
    return sdk ? sdk->Id().value_or("") : "";
}

}  // namespace

void FMSettingsPopup::Show(const Services::SettingsService& settings, std::string_view playerId) {
    _playerIdTex->SetText(playerId);
    _musicToggle->SetOnSilently(settings.IsMusicEnabled());
    _sfxToggle->SetOnSilently(settings.IsSFXEnabled());
    _vibrationToggle->SetOnSilently(settings.IsVibrationEnabled());
    _joystickToggle->SetOnSilently(settings.IsJoystickEnabled());
    _vibrationRow->SetActive(settings.IsVibrationSupported());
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
    const auto* toggle = As<Framework::Flow::FIToggle::ToggleChangedMessage>(&message);
    const bool isKnown = toggle ? TrySwitch(toggle->Name(), toggle->Value) : TryPress(message.AsString());
    return isKnown ? ProcessResult::OK_ActionedExclusive : FSBase::ProcessMessage(message);
}

bool FSSettingsPopup::TrySwitch(std::string_view name, bool isOn) {
    if (name == k_music) {
        _settingsService.ToggleMusic(isOn);
    } else if (name == k_sfx) {
        _settingsService.ToggleSfx(isOn);
    } else if (name == k_vibration) {
        _settingsService.ToggleVibration(isOn);
    } else if (name == k_joystick) {
        _settingsService.ToggleJoystick(isOn);
    } else {
        return false;
    }
    return true;
}

bool FSSettingsPopup::TryPress(std::string_view name) {
    const Game::SettingsData& pages = *_settingsService.GetSettingsData();
    if (name == k_close) {
        _stack->Pop();
    } else if (name == k_copyId) {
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
