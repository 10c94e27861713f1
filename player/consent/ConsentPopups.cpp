/*
 * Runs the three popup states of the consent flow. The consent and benefits popups wait for button
 * messages, matched by name, while the tracking popup polls a request on each update. The consent
 * popup fills its labels once its view is provided, from the downloader and the stored status, and
 * writes the player's acceptance back to the consent service.
 */
#include "player/consent/ConsentPopups.h"

#include "content/catalogue/DataQuantity.h"
#include "engine/device/Device.h"
#include "framework/flow/views/ViewProviders.h"
#include "player/consent/AttProvider.h"
#include "player/consent/ConsentService.h"

namespace Veskar::Framework::Consent {
namespace {

// These must equal the names that the popups' buttons send; a message that a state does not know
// goes to its base class.
constexpr const char* k_privacyButtonMessage = "Privacy";
constexpr const char* k_tosButtonMessage = "ToS";
constexpr const char* k_acceptButtonMessage = "Accept";
constexpr const char* k_continueButton = "Continue";

}  // namespace

std::shared_ptr<Flow::IFlowView> FMConsentPopup::GetFlowView() {
    return GetOrMakeView<FVConsentPopup>(*this);
}

void FMConsentPopup::ShowExpiredVariant() {
    _descriptionText->LocaliseWithKey(_expiredVariantDescriptionLocKey);
}

void FMConsentPopup::SetDownloadText(const std::string& size) {
    _downloadSizeText->GetObject().SetActive(true);
    _downloadSizeText->Localise({size});
}

void FMConsentPopup::HideDownloadText() {
    _downloadSizeText->GetObject().SetActive(false);
}

FSConsentPopup::FSConsentPopup(IConsentService& consentService, IRemainingDownload* contentDownloader)
    : _consentService(consentService), _contentDownloader(contentDownloader) {
    _viewProvider = std::make_shared<Flow::FindMonoInSceneViewProvider<FMConsentPopup>>();
}

void FSConsentPopup::OnViewProvided() {
    SetupPopupMono(*ViewAs<FVConsentPopup>()->FlowMono);
    FSBase::OnViewProvided();
}

void FSConsentPopup::SetupPopupMono(FMConsentPopup& popup) {
    const bool asksForSize = _contentDownloader && !popup.IgnoreDownloadSize;
    // No size hides the line, but a known size of zero still shows it, as the optional then holds
    // a value.
    if (const auto size = asksForSize ? _contentDownloader->TryGetRemainingDownloadSize() : std::nullopt) {
        popup.SetDownloadText(Content::DataQuantity(*size).AsFloatString("F"));
    } else {
        popup.HideDownloadText();
    }
    if (_consentService.Status() == ConsentStatus::Expired) popup.ShowExpiredVariant();
}

FSConsentPopup::ProcessResult FSConsentPopup::ProcessMessage(const Flow::IFlowMessage& message) {
    const std::string name(message.AsString());
    if (name == k_privacyButtonMessage) {
        Device::OpenLink(_consentService.PrivacyUrl());
    } else if (name == k_tosButtonMessage) {
        Device::OpenLink(_consentService.TosUrl());
    } else if (name == k_acceptButtonMessage) {
        // Stored before the pop, so the status is up to date when the flow takes over again. The
        // two links above leave the popup open.
        _consentService.SetConsentStatus(ConsentStatus::Accepted);
        if (_stack) _stack->Pop();
    } else {
        return FSBase::ProcessMessage(message);
    }
    return ProcessResult::OK_ActionedExclusive;
}

FSAttBenefitsPopup::FSAttBenefitsPopup() {
    _viewProvider = std::make_shared<Flow::FindMonoInSceneViewProvider<FMAttBenefitsPopup>>();
}

FSAttBenefitsPopup::ProcessResult FSAttBenefitsPopup::ProcessMessage(const Flow::IFlowMessage& message) {
    if (message.AsString() != k_continueButton) return FSBase::ProcessMessage(message);

    _stack->Pop();
    return ProcessResult::OK_ActionedExclusive;
}

void FSAttPopup::StateEntry_Active() {
    FSBase::StateEntry_Active();
    // Entry can happen more than once, and a request already running must not be started twice.
    if (!_request) _request = _attProvider->TryRequestAttAsync();
}

// A request that failed ends the state too: the game must start either way.
void FSAttPopup::StateUpdate_Active() {
    FSBase::StateUpdate_Active();
    if (!_request || !_request->HasEnded()) return;

    // Emptied before the pop, so a further update would stop at the check above. The answer itself
    // is not read.
    _request.reset();
    _stack->Pop();
}

}  // namespace Veskar::Framework::Consent
