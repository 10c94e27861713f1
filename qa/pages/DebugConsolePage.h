/*
 * Declares a debug menu page that offers toggling, sending, copying and saving the log console as
 * four separate public actions, each with a button reference beside it, and that holds one content
 * object for the enabled state and another for the disabled one.
 */
#pragma once

// Shows and hides the log console, and hands on what it holds.

#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::DebugConsolePage {

class DebugConsolePage : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    void ToggleConsole();
    void SendLogs();
    void CopyLogs();
    void SaveLogs();

    void OnWake() override;
    void OnPageOpened() override;

private:
    Ref<SceneObject> _enabledContent;
    Ref<SceneObject> _disabledContent;
    Ref<Button> _toggleButton;
    Ref<Button> _sendButton;
    Ref<Button> _copyButton;
    Ref<Button> _saveButton;

    ORVANE_MEMBERS(DebugConsolePage, (DebugMenuFramework::Implementation::DebugMenuPage), _enabledContent,
                   _disabledContent, _toggleButton, _sendButton, _copyButton, _saveButton)
};

}  // namespace Veskar::DebugConsolePage
