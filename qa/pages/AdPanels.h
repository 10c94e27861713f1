/*
 * Shows what comes of adverts as lamps and text on two panels, and puts the rewarded one on a page
 * of the debug menu. Each panel is a scene component and also the view of a presenter that it
 * owns. Presses go from panel to presenter to service, and results come back through the
 * overridden view methods. A panel's buttons do nothing until its OnAdServiceCreated has run,
 * since that makes the presenter and wires them. Lamps hold their colour until reset, so several
 * can be lit at once, each for a different event.
 */
#pragma once

// Two panels that ask for adverts by hand, and light a lamp for each thing that comes of it. The rewarded one drives
// the game's own service. The interstitial one is in no menu: the game shows no interstitials.

#include "engine/audio/AudioSource.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"
#include "player/adverts/EditorAdProvider.h"
#include "qa/debugmenu/DebugMenuPage.h"
#include "qa/pages/AdPresenters.h"

namespace Veskar::Core::AdService {

/// A lamp: white until it is lit, and again when it is pressed.
class ButtonImageToWhite : public Component {
public:
    // The picture's colour is the lamp's whole state: a second call replaces the first, and
    // repeated events look the same as one.
    void Light(Colour colour) { _image->SetColour(colour); }
    void Reset() { Light(Colour::White()); }

    // A press clears this lamp alone; the presenter clears a group of them through
    // ResetCallbackButtons.
    void OnWake() override { _button->OnClick().Subscribe(this, &ButtonImageToWhite::Reset); }

private:
    Ref<Picture> _image;
    Ref<Button> _button;

    ORVANE_MEMBERS(ButtonImageToWhite, (), _image, _button)
};

// Green stands for an expected event and red for a failure, a missing connection, an unmapped
// placement or a completion without reward. The unavailable lamp is the exception: it lights green
// too, as it only tells that the event came.
class AdServiceDebug : public Component, public RewardedAdsPresenter::IRewardedAdsView {
public:
    /// Sets the panel up over the service of the locator, if there is one.
    void OnAdServiceCreated();

    void ShowNoInternetConnection() override { _noInternetLamp->Light(Colour::Red()); }
    // Replaces the text, so only the latest entry can be read: a show followed by a click leaves
    // just the line about the click. The interstitial panel appends instead.
    void AddLogEntry(const std::string& text) override { _logText->SetText(text); }
    // Asked for by the presenter at each request, so the dropdown's choice at that moment is the
    // one used.
    std::string RewardedPlacementId() const override { return _placementDropdown->SelectedText(); }
    void ShowUnmapped() override { _unmappedLamp->Light(Colour::Red()); }
    void ShowImpressionData(const std::string& text) override { _impressionText->SetText(text); }
    void DisplaySuccessfulAd() override { _showLamp->Light(Colour::Green()); }
    void ResetCallbackButtons() override;
    void DisplayFailedAd() override { _showFailureLamp->Light(Colour::Red()); }
    void DisplayOnClicked() override { _clickLamp->Light(Colour::Green()); }
    void DisplayOnCompletedWithReward() override { _completionLamp->Light(Colour::Green()); }
    // Shares its lamp with the rewarded case, so the colour alone tells the two apart and the
    // later completion wins.
    void DisplayOnCompletedWithNoReward() override { _completionLamp->Light(Colour::Red()); }

    void OnFrame() override;

private:
    void WatchAvailability();
    void ShowAvailable(bool isAvailable);
    void ShowAdvertisingId();
    void WireButtons();

    Ref<Label> _providerText;
    Ref<Label> _requestingText;
    Ref<Label> _availableText;
    Ref<Label> _showingText;
    Ref<Label> _impressionText;
    Ref<Label> _idSupportedText;
    Ref<Label> _idText;
    Ref<Label> _logText;
    Ref<ButtonImageToWhite> _showLamp;
    Ref<ButtonImageToWhite> _showFailureLamp;
    Ref<ButtonImageToWhite> _availableLamp;
    Ref<ButtonImageToWhite> _unavailableLamp;
    Ref<ButtonImageToWhite> _completionLamp;
    Ref<ButtonImageToWhite> _clickLamp;
    Ref<ButtonImageToWhite> _noInternetLamp;
    Ref<ButtonImageToWhite> _unmappedLamp;
    Ref<Dropdown> _placementDropdown;
    Ref<Button> _requestAndShowButton;
    Ref<Button> _testSuiteButton;
    Ref<Button> _grantConsentButton;
    Ref<Button> _revokeConsentButton;
    Ref<Button> _playAudioButton;
    Ref<Button> _stopAudioButton;
    Ref<AudioSource> _audioSource;  // to hear what an advert does to the game's sound
    // Found at set-up and not listed among the members below, unlike the widgets.
    Ref<AdService> _adService;
    // Empty until set-up, and also the mark that set-up is done. It holds a reference to this
    // panel as its view, so it must not outlive the panel; owning it here ensures that.
    std::unique_ptr<RewardedAdsPresenter> _presenter;

    ORVANE_MEMBERS(AdServiceDebug, (), _providerText, _requestingText, _availableText, _showingText, _impressionText,
                   _idSupportedText, _idText, _logText, _showLamp, _showFailureLamp, _availableLamp, _unavailableLamp,
                   _completionLamp, _clickLamp, _noInternetLamp, _unmappedLamp, _placementDropdown,
                   _requestAndShowButton, _testSuiteButton, _grantConsentButton, _revokeConsentButton, _playAudioButton,
                   _stopAudioButton, _audioSource)
};

// Takes its service as an argument, where the rewarded panel looks it up. The presenter passes
// callbacks with each request or show, so this panel hears only of adverts asked for through it.
class InterstitialAdsUI : public Component, public InterstitialAdsPresenter::IView {
public:
    /// Once. What steers the fake provider is shown only when the service has that one.
    void OnAdServiceCreated(AdService& service);
    void ClearLogEntry() { _logText->SetText(""); }

    void SetImpressionDataText(const std::string& text) override { _impressionText->SetText(text); }
    void OnShow() override { _showLamp->Light(Colour::Green()); }
    void OnShowFailure() override { _showFailureLamp->Light(Colour::Red()); }
    void OnClosed() override { _closedLamp->Light(Colour::Green()); }
    void OnClick() override { _clickLamp->Light(Colour::Green()); }
    void OnInterstitialAvailable() override { _availableLamp->Light(Colour::Green()); }
    // Puts the line break before each entry, so after a clear the entries A and B give an empty
    // line, then A, then B. The log grows until it is cleared.
    void AddLogEntry(const std::string& text) override { _logText->SetText(_logText->Text() + '\n' + text); }
    void OnRequestFailure() override { _requestFailureLamp->Light(Colour::Red()); }

private:
    void SteerProvider();

    Ref<Dropdown> _placementDropdown;
    Ref<ButtonImageToWhite> _showLamp;
    Ref<ButtonImageToWhite> _showFailureLamp;
    Ref<ButtonImageToWhite> _clickLamp;
    Ref<ButtonImageToWhite> _availableLamp;
    Ref<ButtonImageToWhite> _closedLamp;
    Ref<ButtonImageToWhite> _requestFailureLamp;
    Ref<Label> _impressionText;
    Ref<Label> _logText;
    Ref<Button> _requestButton;
    Ref<Button> _showButton;
    Ref<Button> _clearLogButton;
    // Hidden as a whole when the service has another provider, as those widgets would then have
    // nothing to act on.
    Ref<SceneObject> _fakeProviderGroup;  // holds the five that follow
    Ref<Button> _closeButton;
    Ref<Toggle> _availableToLoadToggle;
    Ref<Toggle> _mockPlayerClickToggle;
    Ref<Toggle> _forceShowFailureToggle;
    Ref<TextInput> _providerNameInput;
    std::unique_ptr<InterstitialAdsPresenter> _presenter;
    // Null unless the service's provider is an EditorAdProvider. SteerProvider tests it at each
    // call, because the widgets can change after the provider has gone.
    Ref<EditorAdProvider> _provider;

    // Leaves out the presenter and the provider, which OnAdServiceCreated fills in at run time.
    ORVANE_MEMBERS(InterstitialAdsUI, (), _placementDropdown, _showLamp, _showFailureLamp, _clickLamp, _availableLamp,
                   _closedLamp, _requestFailureLamp, _impressionText, _logText, _requestButton, _showButton,
                   _clearLogButton, _fakeProviderGroup, _closeButton, _availableToLoadToggle, _mockPlayerClickToggle,
                   _forceShowFailureToggle, _providerNameInput)
};

}  // namespace Veskar::Core::AdService

namespace Veskar::DebugPages {

class AdDebugPage : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    // The page does no more than start its panel. If the locator has no service at this moment,
    // the panel stays unwired, as nothing here tries again.
    void OnWake() override { _adServiceDebug->OnAdServiceCreated(); }

private:
    Ref<Core::AdService::AdServiceDebug> _adServiceDebug;

    ORVANE_MEMBERS(AdDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage), _adServiceDebug)
};

}  // namespace Veskar::DebugPages
