/*
 * Shows the crash provider's name and ties each button to one way of failing: four go to
 * ForceCrash with a category, the last throws an exception that nothing here catches.
 */
#include "qa/pages/CrashLoggingServiceDebugPage.h"

#include "analytics/diagnostics/CrashLoggingService.h"
#include "engine/base/Errors.h"

namespace Veskar::Core {

void CrashLoggingServiceDebug::ForceUnhandledException() {
    throw Error("An unhandled error, forced from the debug menu");
}

void CrashLoggingServiceDebug::OnStart() {
    const auto* service = Services::ServiceManager::Get<CrashLoggingService>();
    // With no service the label keeps the text it already has.
    if (service && _crashLoggingProviderName)
        _crashLoggingProviderName->SetText("Crash provider name: " + service->GetCrashProviderName());

    using enum CrashLoggingService::ForcedCrashCategory;
    const auto crashOn = [this](const Ref<Button>& button, CrashLoggingService::ForcedCrashCategory category) {
        // The click comes after OnStart has returned, so the handler holds its own copy of the
        // category.
        if (button) button->OnClick().Subscribe(this, [category] { CrashLoggingService::ForceCrash(category); });
    };
    crashOn(_forceFatalErrorCrashButton, FatalErrorCrash);
    crashOn(_forceAccessViolationCrashButton, AccessViolation);
    crashOn(_forceAbortCrashButton, Abort);
    crashOn(_forcePureVirtualFunctionCrashButton, PureVirtualFunction);
    if (_forceUnhandledExceptionButton)
        _forceUnhandledExceptionButton->OnClick().Subscribe(this, &CrashLoggingServiceDebug::ForceUnhandledException);
}

}  // namespace Veskar::Core
