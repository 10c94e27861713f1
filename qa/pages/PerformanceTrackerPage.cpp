/*
 * Puts the figures of the performance tracker service on labels and passes two button clicks back
 * to it. Each entry point looks the service up anew and copes with its absence, so no pointer to
 * it is kept between calls. Opening the page and flushing both lead to Refresh, which chooses one
 * of two states before it fills the labels.
 */
#include "qa/pages/PerformanceTrackerPage.h"

#include "analytics/diagnostics/PerformanceTrackerService.h"
#include "engine/base/Format.h"

namespace Veskar::Performance {
namespace {

PerformanceTrackerService* FindTracker() {
    return Core::Services::ServiceManager::Get<PerformanceTrackerService>();
}

}  // namespace

void DiagnosticReportUI::UpdateFromDiagnostic(const PerformanceDiagnostic& diagnostic) {
    _meanFPS->SetText(Format("Mean FPS: {0}", diagnostic.meanFPS));
    _percentile1FPS->SetText(Format("1st Percentile FPS: {0}", diagnostic.percentile1FPS));
    _percentile5FPS->SetText(Format("5th Percentile FPS: {0}", diagnostic.percentile5FPS));
    _percentile50FPS->SetText(Format("50th Percentile FPS: {0}", diagnostic.percentile50FPS));
}

// Saves first, so that the labels are read after the save. Without a tracker it still refreshes,
// which then shows the inactive state.
void PerformanceTrackerPage::FlushDiagnostics() {
    if (auto* tracker = FindTracker()) tracker->Save();
    Refresh();
}

void PerformanceTrackerPage::EmailDiagnosticReport() {
    if (const auto* tracker = FindTracker()) tracker->SendReportEmail();
}

void PerformanceTrackerPage::OnWake() {
    _flushButton->OnClick().Subscribe(this, &PerformanceTrackerPage::FlushDiagnostics);
    _emailButton->OnClick().Subscribe(this, &PerformanceTrackerPage::EmailDiagnosticReport);
}

void PerformanceTrackerPage::OnPageOpened() {
    Refresh();
    DebugMenuPage::OnPageOpened();
}

void PerformanceTrackerPage::Refresh() {
    const auto* tracker = FindTracker();
    _inactiveState->SetActive(!tracker);
    _activeState->SetActive(tracker);
    if (!tracker) return;

    // Two decimals: a load time of 3.14159 reads 3.14.
    _timeTakenToLoad->SetText(Format("Time Taken To Load {0:F2}", tracker->LoadTime()));
    _sessionReport->UpdateFromDiagnostic(tracker->SessionDiagnostics());
    _gameplayReport->UpdateFromDiagnostic(tracker->GamePlayDiagnostics());
}

}  // namespace Veskar::Performance
