/*
 * Makes a panel with an add and a subtract button for each step, and turns their clicks into
 * changes to the time service's offset handler, which holds the offsets and the multiplier. OnWake
 * has to find the service first, since Offsets() goes through it; without one nothing is
 * subscribed and OnFrame returns at once. A change redraws the offsets straight away, while
 * OnFrame reads the clocks anew and redraws them with the offsets.
 */
#include "qa/pages/TimeServicePage.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"

namespace Veskar::Core::TimeService::Debug {
namespace {

struct Step {
    const char* Label;
    int Amount;
};

// In seconds, as AddOffset takes them.
constexpr Step k_offsetSteps[] = {{"Seconds", 1}, {"10 Seconds", 10}, {"Minute", 60},   {"10 Minutes", 600},
                                  {"Hour", 3600}, {"Day", 86'400},    {"Week", 604'800}};
// These are added to the factor, not multiplied with it: from 0, x2 and then x10 give 12.
constexpr Step k_multiplierSteps[] = {{"x1", 1}, {"x2", 2}, {"x10", 10}};

std::string Shown(DateTime time) {
    return time.ToString("yyyy-MM-dd HH:mm:ss");
}

}  // namespace

void TimeOffsetUnitPanel::Init(std::string_view unitText, std::function<void()> addOffset,
                               std::function<void()> subtractOffset) {
    _label->SetText(unitText);
    _addButton->OnClick().Subscribe(this, std::move(addOffset));
    _subtractButton->OnClick().Subscribe(this, std::move(subtractOffset));
}

std::string TimeServiceDebug::FormatOffsetAsHumanReadableString(std::int64_t seconds) {
    const TimeSpan span = TimeSpan::FromSeconds(seconds);
    const auto part = [](int count, char unit) { return count == 0 ? "" : Format("{0}{1} ", count, unit); };
    // 90061 seconds give "1D 1H 1M 1S ", and 0 gives an empty string, so a caller who wants a word
    // for 0 must supply it.
    return part(span.Days(), 'D') + part(span.Hours(), 'H') + part(span.Minutes(), 'M') + part(span.Seconds(), 'S');
}

void TimeServiceDebug::AddOffset(std::int64_t seconds) {
    Offsets().UptimeDebugOffset += seconds;
    ShowOffsets();
}

void TimeServiceDebug::ClearOffset() {
    Offsets().UptimeDebugOffset = 0;
    ShowOffsets();
}

void TimeServiceDebug::UpdateMultiplierFactor(int amount) {
    Offsets().TimeMultiplierFactor += amount;
    ShowOffsets();
}

void TimeServiceDebug::ClearMultiplier() {
    Offsets().TimeMultiplierFactor = 0;
    // The multiplier's offset is kept apart from UptimeDebugOffset, so it has to be cleared here;
    // resetting the factor alone would leave it in place.
    Offsets().TimeMultiplierOffset = 0;
    ShowOffsets();
}

void TimeServiceDebug::OnWake() {
    _timeService = Services::ServiceManager::Get<TimeService>();
    if (!_timeService) return;

    AddPanels();
    ShowOffsets();
    _clearOffsetButton->OnClick().Subscribe(this, &TimeServiceDebug::ClearOffset);
    _clearMultiplierButton->OnClick().Subscribe(this, &TimeServiceDebug::ClearMultiplier);

    _saveModeDropdown->SetOptions({ToText(OffsetSaveMode::None), ToText(OffsetSaveMode::Datastore)});
    // The indexes follow the order in SetOptions, and a mode other than None shows as Datastore.
    // The value is set silently and before the subscription, so that showing the stored mode does
    // not write it back.
    _saveModeDropdown->SetValueSilently(Offsets().GetSaveMode() == ToText(OffsetSaveMode::None) ? 0 : 1);
    _saveModeDropdown->OnValueChanged().Subscribe(this,
                                                  [this] { Offsets().SetSaveMode(_saveModeDropdown->SelectedText()); });
}

void TimeServiceDebug::OnFrame() {
    if (!_timeService) return;

    _remoteUtcTimeText->SetText(Shown(_timeService->UtcNow()));
    _systemUtcTimeText->SetText(Shown(Clock::UtcNow()));
    _systemNowTimeText->SetText(Shown(Clock::LocalNow()));
    _timeAtLastSyncText->SetText(Format("Time At Last Sync: {0}", Shown(_timeService->TimeAtLastSync())));
    _uptimeAtLastSyncText->SetText(Format("Uptime At Last Sync: {0}", _timeService->UptimeAtLastSync()));
    _timeTypeText->SetText(Format("Time Type: {0}", _timeService->GetTimeType()));
    _currentUptimeText->SetText(Format("Current Uptime: {0}", _timeService->CurrentUptime()));
    ShowOffsets();
}

void TimeServiceDebug::AddPanels() {
    // Both callbacks bind the same method with opposite signs: "Minute" calls AddOffset(60) on one
    // side and AddOffset(-60) on the other.
    const auto add = [this](const Step& step, SceneObject& parent, auto change) {
        Instantiate(*_panelTemplate, &parent)
            .Init(step.Label, std::bind_front(change, this, step.Amount), std::bind_front(change, this, -step.Amount));
    };
    for (const Step& step : k_offsetSteps) add(step, *_timeOffsetParent, &TimeServiceDebug::AddOffset);
    for (const Step& step : k_multiplierSteps)
        add(step, *_timeMultiplierParent, &TimeServiceDebug::UpdateMultiplierFactor);
}

void TimeServiceDebug::ShowOffsets() {
    const TimeOffsetHandler& offsets = Offsets();
    const std::int64_t shift = offsets.UptimeDebugOffset;
    _currentOffset->SetText(shift == 0 ? "No Offset" : FormatOffsetAsHumanReadableString(shift));
    _timeMultiplierFactorLabel->SetText(Format("Multiplier Factor: {0}", offsets.TimeMultiplierFactor));
    _timeMultiplierFactorOffset->SetText("Offset: " + FormatOffsetAsHumanReadableString(offsets.TimeMultiplierOffset));
}

}  // namespace Veskar::Core::TimeService::Debug
