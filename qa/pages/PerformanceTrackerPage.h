/*
 * Declares a page for one load time and two sets of frame rates, and a small component that writes
 * out one such set. The page stores no figures of its own: it hands each diagnostic to a report
 * component, which turns it into text at once and keeps no reference to it.
 */
#pragma once

// The load time, and the frame rates as they stood at the last flush.

#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::Performance {

// Naming the type is enough for the reference taken below; only code that reads its fields needs
// the full definition.
struct PerformanceDiagnostic;

class DiagnosticReportUI : public Component {
public:
    void UpdateFromDiagnostic(const PerformanceDiagnostic& diagnostic);

private:
    Ref<Label> _meanFPS;
    Ref<Label> _percentile1FPS;
    Ref<Label> _percentile5FPS;
    Ref<Label> _percentile50FPS;

    ORVANE_MEMBERS(DiagnosticReportUI, (), _meanFPS, _percentile1FPS, _percentile5FPS, _percentile50FPS)
};

class PerformanceTrackerPage : public DebugMenuFramework::Implementation::DebugMenuPage {
public:
    void FlushDiagnostics();
    static void EmailDiagnosticReport();

    void OnWake() override;
    void OnPageOpened() override;

private:
    void Refresh();

    Ref<Label> _timeTakenToLoad;
    Ref<DiagnosticReportUI> _gameplayReport;
    Ref<DiagnosticReportUI> _sessionReport;
    Ref<SceneObject> _inactiveState;  // shown when there is no tracker
    Ref<SceneObject> _activeState;
    Ref<Button> _flushButton;
    Ref<Button> _emailButton;

    ORVANE_MEMBERS(PerformanceTrackerPage, (DebugMenuFramework::Implementation::DebugMenuPage), _timeTakenToLoad,
                   _gameplayReport, _sessionReport, _inactiveState, _activeState, _flushButton, _emailButton)
};

}  // namespace Veskar::Performance
