/*
 * Sets up the two advert panels and keeps their texts in step with the service. Each set-up makes
 * the presenter first and wires the buttons afterwards, because the request and show handlers use
 * the presenter unchecked. The rewarded panel learns of availability from events but polls the
 * requesting and showing states every frame. The interstitial panel also steers the editor's fake
 * provider, when the service has that one.
 */
#include "qa/pages/AdPanels.h"

#include "engine/base/Format.h"
#include "player/adverts/AdvertisingIdProviders.h"

namespace Veskar::Core::AdService {

void AdServiceDebug::OnAdServiceCreated() {
    _adService = Services::ServiceManager::Get<AdService>();
    // A presenter already made means the panel is set up; going on would subscribe everything a
    // second time.
    if (!_adService || _presenter) return;

    _presenter = std::make_unique<RewardedAdsPresenter>(*this, *_adService);
    _providerText->SetText(_adService->ProviderString());
    ShowImpressionData("");
    ShowAdvertisingId();
    WatchAvailability();
    WireButtons();
}

// The two lamps of availability tell of loading, which a request does not begin afresh.
void AdServiceDebug::ResetCallbackButtons() {
    for (const auto& lamp : {_showLamp, _showFailureLamp, _completionLamp, _clickLamp, _noInternetLamp, _unmappedLamp})
        lamp->Reset();
}

void AdServiceDebug::OnFrame() {
    // True before set-up, and again if the service goes while the panel stays.
    if (!_adService) return;
    _requestingText->SetText(Format("Is Requesting: {0}", _adService->IsRequesting()));
    _showingText->SetText(Format("Is Showing: {0}", _adService->IsShowing()));
}

void AdServiceDebug::WatchAvailability() {
    // Starts the text at false; from here on only the four events below change it. A failed show
    // or a completion changes the text but leaves both lamps alone.
    ShowAvailable(false);
    _adService->OnShowFailure.Subscribe(this, [this] { ShowAvailable(false); });
    _adService->OnCompletion.Subscribe(this, [this] { ShowAvailable(false); });
    _adService->OnAvailable.Subscribe(this, [this] {
        _availableLamp->Light(Colour::Green());
        ShowAvailable(true);
    });
    _adService->OnUnavailable.Subscribe(this, [this] {
        _unavailableLamp->Light(Colour::Green());
        ShowAvailable(false);
    });
}

void AdServiceDebug::ShowAvailable(bool isAvailable) {
    _availableText->SetText(Format("Is Available: {0}", isAvailable));
}

void AdServiceDebug::ShowAdvertisingId() {
    // Captures the label and not the panel, so a late answer has something it can test. The
    // tracking argument is generic because the provider's answer and the plain text used below
    // both pass through it.
    const auto show = [label = _idText](const std::string& id, const auto& isTracking, const std::string& error) {
        if (!label) return;  // the answer may come after the panel has gone
        label->SetText(Format("Ad Id: {0}\nTracking enabled: {1}\nError: {2}", id.empty() ? "N/A" : id, isTracking,
                              error.empty() ? "None" : error));
    };
    const bool isSupported = AdvertisingIdProviderFactory::GetProvider()->RequestAdvertisingIdentifier(show);
    _idSupportedText->SetText(Format("Supported: {0}", isSupported));
    // A refused request is reported through the same lambda, so the label gets the same three
    // lines either way.
    if (!isSupported) show("not supported", "not supported", "vendor not supported");
}

void AdServiceDebug::WireButtons() {
    _requestAndShowButton->OnClick().Subscribe(this, [this] {
        ShowImpressionData("");
        _presenter->RequestAndShowClicked();
    });
    // The service itself is the subscriber for these three, so no handler of the panel stands
    // between.
    _testSuiteButton->OnClick().Subscribe(_adService.Get(), &AdService::ShowTestSuite);
    _grantConsentButton->OnClick().Subscribe(_adService.Get(), &AdService::GrantGdprConsent);
    _revokeConsentButton->OnClick().Subscribe(_adService.Get(), &AdService::RevokeGdprConsent);
    // Leaves play and stop unwired when there is no audio source. Wiring that does not need the
    // source belongs above this return.
    if (!_audioSource) return;
    _playAudioButton->OnClick().Subscribe(_audioSource.Get(), &AudioSource::Play);
    _stopAudioButton->OnClick().Subscribe(_audioSource.Get(), &AudioSource::Stop);
}

void InterstitialAdsUI::OnAdServiceCreated(AdService& service) {
    _presenter = std::make_unique<InterstitialAdsPresenter>(*this, service);
    _requestButton->OnClick().Subscribe(_presenter.get(), &InterstitialAdsPresenter::Request);
    // The placement is read at the press, so a later choice in the dropdown counts.
    _showButton->OnClick().Subscribe(this, [this] { _presenter->Show(_placementDropdown->SelectedText()); });
    _clearLogButton->OnClick().Subscribe(this, &InterstitialAdsUI::ClearLogEntry);
    SetImpressionDataText("");

    // The cast gives null for any other kind of provider; the group is then hidden and its widgets
    // stay unwired.
    _provider = dynamic_cast<EditorAdProvider*>(&service.GetAdProvider());
    _fakeProviderGroup->SetActive(static_cast<bool>(_provider));
    if (!_provider) return;

    _closeButton->OnClick().Subscribe(_provider.Get(), &EditorAdProvider::CloseInterstitialAd);
    for (const auto& toggle : {_availableToLoadToggle, _mockPlayerClickToggle, _forceShowFailureToggle})
        toggle->OnValueChanged().Subscribe(this, &InterstitialAdsUI::SteerProvider);
    _providerNameInput->OnValueChanged().Subscribe(this, &InterstitialAdsUI::SteerProvider);
    // Hands over the widgets' starting values, which would otherwise reach the provider only after
    // the first change.
    SteerProvider();
}

// Copies all four values whichever widget changed, so one handler serves the toggles and the name
// field alike.
void InterstitialAdsUI::SteerProvider() {
    if (!_provider) return;
    _provider->AvailableAdForRequest = _availableToLoadToggle->IsOn();
    _provider->PlayerClickedOnInterstitial = _mockPlayerClickToggle->IsOn();
    _provider->WasProviderErrorOnInterstitialShow = _forceShowFailureToggle->IsOn();
    _provider->Name = _providerNameInput->Text();
}

}  // namespace Veskar::Core::AdService
