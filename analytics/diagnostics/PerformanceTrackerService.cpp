/*
 * Feeds each frame to two windows, one for the session and one for gameplay, and stores a summary
 * of each. A window restores its last summary from the preferences and seeds its buffer from it.
 * The mail uses the summaries as last saved, so current figures need a `Save` first.
 */
#include "analytics/diagnostics/PerformanceTrackerService.h"

#include "analytics/diagnostics/Mail.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/Preferences.h"
#include "engine/json/Json.h"

namespace Veskar::Performance {
namespace {

struct DiagnosticReportFormat {
    double loadTime = 0;
    PerformanceDiagnostic session;
    PerformanceDiagnostic gameplay;

    ORVANE_MEMBERS(DiagnosticReportFormat, (), loadTime, session, gameplay)
};

PerformanceDiagnostic RestoreDiagnostic(const char* key) {
    try {
        // A missing entry reads as an empty object and gives the defaults without a warning.
        return FromJson<PerformanceDiagnostic>(Preferences::GetText(key, "{}")).value_or(PerformanceDiagnostic{});
    } catch (const Error& error) {
        Log::Warning(Format("The stored \"{0}\" cannot be read: {1}", key, error.what()));
        return {};
    }
}

}  // namespace

// `Buffer` reads `Diagnostics`, so it must stay declared after it: members are initialised in the
// order of declaration.
PerformanceTrackerService::Window::Window(const char* key, std::size_t seconds)
    : Key(key), Diagnostics(RestoreDiagnostic(key)), Buffer(seconds, Diagnostics.trackedFrames) {}

void PerformanceTrackerService::Window::Save() {
    const bool wasRunning = Buffer.IsRunning();
    Buffer.Stop();
    // Without any frames the earlier summary stays and is written again.
    Buffer.UpdateDiagnostics(Diagnostics);
    Preferences::SetText(Key, ToJson(Diagnostics));
    if (wasRunning) Buffer.Start();
}

PerformanceTrackerService::PerformanceTrackerService() {
    _session.Buffer.Start();
}

void PerformanceTrackerService::HandleUpdate(float) {
    // A window that is not running ignores this, so gameplay needs no check here.
    _session.Buffer.Update();
    _gameplay.Buffer.Update();
}

void PerformanceTrackerService::Save() {
    _session.Save();
    _gameplay.Save();
}

void PerformanceTrackerService::SendReportEmail() const {
    const DiagnosticReportFormat report{_loadTime, _session.Diagnostics, _gameplay.Diagnostics};
    Core::OpenMail("Performance Report", ToJson(report, {.Indented = true}));
}

}  // namespace Veskar::Performance
