/*
 * Draws a bar graph for each memory tracker of the graphing service. Opening the page binds one
 * GraphUI to each tracker, and each GraphUI then redraws itself every frame while its toggle is on
 * and there are enough samples. Graphs and bars are pooled by ShowFirst: they are made when
 * needed, then hidden and reused, not destroyed.
 */
#include "qa/pages/MemoryGrapherDebugPage.h"

#include <algorithm>

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/ui/Rectangle.h"

namespace Veskar::MemoryGraphing {
namespace {

MemoryGraphingService* FindGrapher() {
    return Core::Services::ServiceManager::Get<MemoryGraphingService>();
}

/// Shows the first so many, making those that are missing, and hides the rest.
template <class Item>
void ShowFirst(int count, std::vector<Ref<Item>>& items, const Item& prefab, SceneObject& root) {
    while (std::ssize(items) < count) items.emplace_back(Instantiate(prefab, &root));
    for (int index = 0; index < std::ssize(items); ++index) items[index]->GetObject().SetActive(index < count);
}

}  // namespace

void GraphBar::Show(Vector2 min, Vector2 max, Colour colour, std::string_view text) {
    Rectangle::Of(GetObject()).SetAnchors(min, max);
    _image->SetColour(colour);
    _label->SetText(text);
}

std::string GraphUI::FormatOffsetAsHumanReadableString(float seconds) {
    const TimeSpan span = TimeSpan::FromSeconds(static_cast<std::int64_t>(seconds));
    std::string text = Format("{0}d{1:D2}h{2:D2}m{3:D2}s", span.Days(), span.Hours(), span.Minutes(), span.Seconds());
    // Cuts leading zeros and the units they belong to: 65 seconds are first "0d00h01m05s" and then
    // "1m05s". Zeros after the first other digit stay, so 3600 gives "1h00m00s".
    return text.erase(0, text.find_first_not_of("dhms0"));
}

void GraphUI::Init(const MemoryGraphingService& service, const Tracker& tracker) {
    // Addresses are kept, not copies, so both objects must outlive their use here. _service also
    // tells whether Init has run, and is tested before _tracker is touched.
    _service = &service;
    _tracker = &tracker;
    _description->SetText(tracker.Description());
    OnFrame();
}

void GraphUI::EmailTrackerLogs() const {
    if (_service) MemoryGraphingService::SendTrackerLogsAsJson(*_tracker);
}

void GraphUI::OnWake() {
    _emailButton->OnClick().Subscribe(this, &GraphUI::EmailTrackerLogs);
}

void GraphUI::OnFrame() {
    // With fewer than two samples the inactive state is shown instead.
    const bool hasGraph = _service && _tracker->TrackedValues().size() >= 2;
    const bool isOpen = _openToggle->IsOn();
    _inactiveState->SetActive(isOpen && !hasGraph);
    _activeState->SetActive(isOpen && hasGraph);
    if (!isOpen || !hasGraph) return;

    PopulateGraph();
    SetAxisLabels();
}

void GraphUI::PopulateGraph() {
    const std::vector<TrackedValue>& samples = _tracker->TrackedValues();
    const int count = static_cast<int>(samples.size());
    const int shown = std::min(count, _valuesPerPage);
    // The scrollbar's 0 to 1 is spread over the samples that do not fit. With 100 samples, 20 to a
    // page and the bar at 0.5, start is 40 and samples 40 to 59 are shown.
    const int start = static_cast<int>(_scrollbar->Value() * static_cast<float>(count - shown));
    const auto range = static_cast<float>(_tracker->MaxValue() - _tracker->MinValue());
    const auto columns = static_cast<float>(_valuesPerPage);

    _scrollbar->SetHandleShare(columns / static_cast<float>(count));
    ShowFirst(shown, _graphBars, *_graphBarPrefab, *_graphContentRoot);
    for (int bar = 0; bar < shown; ++bar) {
        const TrackedValue& sample = samples[start + bar];
        // Heights are relative to the tracker's own range: with 100 to 300, a value of 150 gives
        // 0.25. If all values are equal the bar is full, which avoids a division by zero.
        const float height = range > 0 ? static_cast<float>(sample.value - _tracker->MinValue()) / range : 1;
        // The colour follows the sample's index and not the bar's, so a sample keeps its colour
        // while the graph is scrolled.
        _graphBars[bar]->Show(
            {bar / columns, 0}, {(bar + 1) / columns, height},
            (start + bar) % 2 == 0 ? _evenColumnColour : _oddColumnColour,
            sample.eventID.empty() ? FormatOffsetAsHumanReadableString(sample.timeInSeconds) : sample.eventID);
    }
}

void GraphUI::SetAxisLabels() {
    const auto min = static_cast<float>(_tracker->MinValue());
    const auto max = static_cast<float>(_tracker->MaxValue());
    // There is one interval fewer than there are labels, and at least 1 so that a single label
    // does not divide by zero. Five labels over 100 to 300 read 100, 150, 200, 250 and 300.
    const float steps = std::max(static_cast<float>(_yLabels.size()) - 1, 1.f);
    for (int step = 0; step < std::ssize(_yLabels); ++step) {
        if (Label* label = _yLabels[step].Get())
            label->SetText(Format("{0:F0}{1}", Lerp(min, max, step / steps), _tracker->MeasurementDenominator()));
    }
}

void MemoryGrapherDebugPage::CaptureTestEvent() {
    if (auto* service = FindGrapher()) service->CaptureEvent("Test");
}

void MemoryGrapherDebugPage::SendFullMemoryReport() {
    if (const auto* service = FindGrapher()) service->SendMemoryReport();
}

void MemoryGrapherDebugPage::OnWake() {
    _testEventButton->OnClick().Subscribe(this, &MemoryGrapherDebugPage::CaptureTestEvent);
    _reportButton->OnClick().Subscribe(this, &MemoryGrapherDebugPage::SendFullMemoryReport);
}

void MemoryGrapherDebugPage::OnPageOpened() {
    const auto* service = FindGrapher();
    _inactiveState->SetActive(!service);
    _activeState->SetActive(service);

    // Without a service the count is 0, which hides the graphs left from an earlier opening.
    const int count = service ? static_cast<int>(service->Trackers().size()) : 0;
    ShowFirst(count, _itemUIs, *_graphUIPrefab, *_itemTrackerRoot);
    for (int index = 0; index < count; ++index) _itemUIs[index]->Init(*service, service->Trackers()[index]);
    DebugMenuPage::OnPageOpened();
}

}  // namespace Veskar::MemoryGraphing
