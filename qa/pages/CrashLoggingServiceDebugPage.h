#pragma once

#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::Core {

class CrashLoggingServiceDebugPage : public DebugMenuFramework::Implementation::DebugMenuPage {
    ORVANE_MEMBERS(CrashLoggingServiceDebugPage, (DebugMenuFramework::Implementation::DebugMenuPage))
};

/// Names who collects crash reports, and causes what they should report. Any of its widgets may be left out.
class CrashLoggingServiceDebug : public Component {
public:
    [[noreturn]] static void ForceUnhandledException();

    void OnStart() override;

private:
    Ref<Label> _crashLoggingProviderName;
    Ref<Button> _forceFatalErrorCrashButton;
    Ref<Button> _forceAccessViolationCrashButton;
    Ref<Button> _forceAbortCrashButton;
    Ref<Button> _forcePureVirtualFunctionCrashButton;
    Ref<Button> _forceUnhandledExceptionButton;

    ORVANE_MEMBERS(CrashLoggingServiceDebug, (), _crashLoggingProviderName, _forceFatalErrorCrashButton,
                   _forceAccessViolationCrashButton, _forceAbortCrashButton, _forcePureVirtualFunctionCrashButton,
                   _forceUnhandledExceptionButton)
};

}  // namespace Veskar::Core
