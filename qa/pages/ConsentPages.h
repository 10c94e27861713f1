#pragma once

// The popups of the start-up's consent on demand, and the dialogs of a consent-management platform.

#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::Framework::Consent {

/// Only the start-up scene holds the popups. Anywhere else, and while the popup is up already, a button logs that.
class ConsentPage : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    static void TryShowConsent();
    static void TryShowAtt();
    static void ForceShowAtt();

    void OnWake() override;
    void OnPageOpened() override;

private:
    Ref<Label> _consentDescriptionLabel;
    Ref<Label> _attDescriptionLabel;
    Ref<Button> _showConsentButton;
    Ref<Button> _showAttButton;
    Ref<Button> _forceAttButton;

    ORVANE_MEMBERS(ConsentPage, (DebugMenuFramework::Implementation::DebugMenuPage), _consentDescriptionLabel,
                   _attDescriptionLabel, _showConsentButton, _showAttButton, _forceAttButton)
};

}  // namespace Veskar::Framework::Consent

namespace Veskar::Core::ConsentManagement {

class ConsentManagementPage : public DebugMenuFramework::Implementation::DebugMenuPage {
    ORVANE_MEMBERS(ConsentManagementPage, (DebugMenuFramework::Implementation::DebugMenuPage))
};

/// No button does anything while the platform shows a dialog.
class ConsentManagementServiceDebug : public Component {
public:
    static void OnShowNotice();
    static void OnShowPreferences();
    static void OnReset();
    void OnGetStatus();

    void OnWake() override;

private:
    Ref<Label> _statusText;
    Ref<Button> _noticeButton;
    Ref<Button> _preferencesButton;
    Ref<Button> _resetButton;
    Ref<Button> _statusButton;

    ORVANE_MEMBERS(ConsentManagementServiceDebug, (), _statusText, _noticeButton, _preferencesButton, _resetButton,
                   _statusButton)
};

}  // namespace Veskar::Core::ConsentManagement
