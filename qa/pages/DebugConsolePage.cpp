/*
 * Lets a tester show or hide the log console and send, copy or save its logs. The buttons act on
 * the console's current instance, which may not exist yet. Opening the page asks the debug menu
 * service whether the console is disabled and shows the matching content.
 */
#include "qa/pages/DebugConsolePage.h"

#include "engine/base/Format.h"
#include "engine/reflect/TypeInfo.h"
#include "qa/debugmenu/DebugMenuService.h"

namespace Veskar::DebugConsolePage {
namespace {

using DebugMenuFramework::LogConsole;
using DebugMenuFramework::Service::DebugMenuService;

// Without an instance it logs the name of the operation and returns null, so the callers need only
// test the result.
LogConsole* ConsoleFor(std::string_view operation) {
    LogConsole* console = LogConsole::Instance();
    if (!console)
        Log::Error(Format("[DebugConsolePage] Cannot do {0} as the LogConsole does not have an instance", operation));
    return console;
}

}  // namespace

void DebugConsolePage::ToggleConsole() {
    // With an instance, a press flips the object's own active flag; without one, it creates the
    // console from the prefab in the service's settings.
    if (const LogConsole* console = LogConsole::Instance())
        console->GetObject().SetActive(!console->GetObject().IsActiveSelf());
    else if (const DebugMenuService* service = DebugMenuService::Find())
        Instantiate(*service->Settings().DebugConsolePrefab());
    else
        Log::Error("Cannot toggle Console as Debug Menu Service is null");
}

void DebugConsolePage::SendLogs() {
    if (const LogConsole* console = ConsoleFor("SendLogs")) console->SendLogs();
}

void DebugConsolePage::CopyLogs() {
    if (const LogConsole* console = ConsoleFor("CopyLogs")) console->CopyLogs();
}

void DebugConsolePage::SaveLogs() {
    if (const LogConsole* console = ConsoleFor("SaveLogs")) console->SaveLogs();
}

void DebugConsolePage::OnWake() {
    _toggleButton->OnClick().Subscribe(this, &DebugConsolePage::ToggleConsole);
    _sendButton->OnClick().Subscribe(this, &DebugConsolePage::SendLogs);
    _copyButton->OnClick().Subscribe(this, &DebugConsolePage::CopyLogs);
    _saveButton->OnClick().Subscribe(this, &DebugConsolePage::SaveLogs);
}

void DebugConsolePage::OnPageOpened() {
    if (const DebugMenuService* service = DebugMenuService::Find()) {
        // Both are set from the same flag, so one is shown and the other hidden; without the
        // service both stay as they were.
        _enabledContent->SetActive(!service->ConsoleDisabled());
        _disabledContent->SetActive(service->ConsoleDisabled());
    } else {
        Log::Error(Format("Cannot find {0} service", DottedName(typeid(DebugMenuService))));
    }
    DebugMenuPage::OnPageOpened();
}

}  // namespace Veskar::DebugConsolePage
