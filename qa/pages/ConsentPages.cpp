/*
 * Drives two debug pages. The first pushes the state of a consent or ATT popup on the
 * application's flow stack, provided that a loaded scene holds the popup, hides the debug menu and
 * leaves a coroutine to take the state off again if the popup disappears. The second passes its
 * buttons on to the consent management service, which it looks up on each press and leaves alone
 * while a dialog is visible.
 */
#include "qa/pages/ConsentPages.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Tasks.h"
#include "engine/reflect/TypeInfo.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/FlowService.h"
#include "framework/flow/mono/AppMono.h"
#include "player/consent/AttProvider.h"
#include "player/consent/ConsentManagementService.h"
#include "player/consent/ConsentPopups.h"
#include "player/consent/ConsentService.h"
#include "qa/debugmenu/DebugMenuService.h"

namespace Veskar::Framework::Consent {
namespace {

bool CanShowAtt() {
    return AttProvider(std::make_shared<DeviceInfoProvider>(), std::make_shared<AttAuthorisationStatusProvider>())
        .CanShowAtt();
}

/// The application's stack outlives the scene, and would keep for good a state whose popup went unanswered.
Task<> PopWhenGone(Ref<Component> popup, Ref<Flow::FlowService> flow, std::weak_ptr<Flow::IFlowState> state) {
    while (popup && !state.expired()) co_await NextFrame();
    // The wait ends when the popup is destroyed or the state has been released. Pop takes whatever
    // is on top, so it runs only if that is still this state; otherwise another state would be
    // lost.
    if (flow && !state.expired() && flow->Stack().Top() == state.lock().get()) flow->Stack().Pop();
}

// Stops before the push if there is no flow service, no popup or one already in play. The menu
// then stays open, and in the last two cases the log says why.
template <class Popup>
void PushIfInScene(const std::shared_ptr<Flow::IFlowState>& state) {
    auto* flow = AppService<Flow::FlowService>();
    if (!flow) return;
    // Includes inactive objects, since a popup that is not being shown may be inactive.
    Component* popup = Scenes::FindComponent<Popup>(Include::Inactive);
    if (!popup) return Log::Warning(Format("No loaded scene holds an {0} to show", ShortName(typeid(Popup))));
    if (popup->IsInPlay()) return Log::Warning(Format("The {0} is shown already", ShortName(typeid(Popup))));

    flow->Stack().Push(state);
    // Gets the state as a weak pointer, so the watcher does not itself keep the state alive.
    PopWhenGone(popup, flow, state);
    if (auto* menu = DebugMenuFramework::Service::DebugMenuService::Find()) menu->OnHideDebug();
}

}  // namespace

void ConsentPage::TryShowConsent() {
    auto* consent = AppService<ConsentService>();
    if (consent && consent->CanShowConsentPopup())
        PushIfInScene<FMConsentPopup>(std::make_shared<FSConsentPopup>(*consent, nullptr));
}

void ConsentPage::TryShowAtt() {
    // The same path as the forced button, entered only if ATT can be shown now.
    if (CanShowAtt()) ForceShowAtt();
}

void ConsentPage::ForceShowAtt() {
    PushIfInScene<FMAttBenefitsPopup>(std::make_shared<FSAttBenefitsPopup>());
}

void ConsentPage::OnWake() {
    _showConsentButton->OnClick().Subscribe(this, &ConsentPage::TryShowConsent);
    _showAttButton->OnClick().Subscribe(this, &ConsentPage::TryShowAtt);
    _forceAttButton->OnClick().Subscribe(this, &ConsentPage::ForceShowAtt);
}

void ConsentPage::OnPageOpened() {
    // Without a consent service the label keeps the text it had.
    if (const auto* consent = AppService<ConsentService>())
        _consentDescriptionLabel->SetText(Format("Consent: {0}", consent->Status()));
    _attDescriptionLabel->SetText(Format("Can show ATT: {0}", CanShowAtt()));
    DebugMenuPage::OnPageOpened();
}

}  // namespace Veskar::Framework::Consent

namespace Veskar::Core::ConsentManagement {
namespace {

/// Null while it shows a dialog, too.
ConsentManagementService* IdleService() {
    auto* service = Services::ServiceManager::Get<ConsentManagementService>();
    return service && !service->IsAnyConsentDialogVisible() ? service : nullptr;
}

}  // namespace

void ConsentManagementServiceDebug::OnShowNotice() {
    if (auto* service = IdleService()) service->ShowNoticeIfNeededAsync();
}

void ConsentManagementServiceDebug::OnShowPreferences() {
    if (auto* service = IdleService()) service->ShowPreferencesAsync();
}

void ConsentManagementServiceDebug::OnReset() {
    if (auto* service = IdleService()) service->Reset();
}

void ConsentManagementServiceDebug::OnGetStatus() {
    // Does not go through IdleService, because it must tell two cases apart: a missing service is
    // reported, while a visible dialog leaves the old text in place.
    const auto* service = Services::ServiceManager::Get<ConsentManagementService>();
    if (!service) return _statusText->SetText("Consent Management Service Not created\n");
    if (service->IsAnyConsentDialogVisible()) return;

    _statusText->SetText(
        Format("Consent Management Service Status:\n"
               "Is Ready: {0}\n"
               "Has Consent: {1}\n"
               "User Id: {2}\n"
               "Consent Required: {3}",
               service->IsReady(), service->HasConsent(), service->GetUserId(), service->ConsentRequired()));
}

void ConsentManagementServiceDebug::OnWake() {
    _noticeButton->OnClick().Subscribe(this, &ConsentManagementServiceDebug::OnShowNotice);
    _preferencesButton->OnClick().Subscribe(this, &ConsentManagementServiceDebug::OnShowPreferences);
    _resetButton->OnClick().Subscribe(this, &ConsentManagementServiceDebug::OnReset);
    _statusButton->OnClick().Subscribe(this, &ConsentManagementServiceDebug::OnGetStatus);
}

}  // namespace Veskar::Core::ConsentManagement
