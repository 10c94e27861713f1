/*
 * Samples a list of trackers into histories that each tracker keeps, and writes these as JSON into
 * a mail. `HandleUpdate` samples at an interval and drops repeated values, while `CaptureEvent`
 * samples on demand and keeps each one. Both obey switches copied from the remote settings, once
 * at construction and again at each update of those.
 */
#include "analytics/diagnostics/MemoryGraphingService.h"

#include "analytics/diagnostics/LoadedCounts.h"
#include "analytics/diagnostics/Mail.h"
#include "engine/audio/SoundClip.h"
#include "engine/base/Clock.h"
#include "engine/device/Hardware.h"
#include "engine/json/Json.h"
#include "engine/render/GraphicsMemory.h"
#include "engine/render/Sprite.h"

namespace Veskar::MemoryGraphing {
namespace {

struct MemoryReportFormat {
    std::vector<Tracker> trackers;

    ORVANE_MEMBERS(MemoryReportFormat, (), trackers)
};

// Whole megabytes, the rest cut off: 1,572,864 bytes give 1. Smaller movements within a megabyte
// therefore add no interval sample.
std::int64_t BytesToMegaBytes(std::int64_t bytes) {
    return bytes / (1024 * 1024);
}

std::vector<Tracker> BuiltInTrackers() {
    // `bytesOf` may be a data member of `MemoryUse` or a function taking one; `std::invoke`
    // accepts both. Each tracker measures anew, so the figures of one round are not a single
    // snapshot.
    const auto memory = [](const char* description, auto bytesOf) {
        return Tracker([bytesOf] { return BytesToMegaBytes(std::invoke(bytesOf, MemoryUse::Measure())); }, description,
                       "MB");
    };
    return {
        Tracker([] { return ObjectCount::Measure().Objects; }, "SceneObjects", ""),
        Tracker(CountLoaded<SoundClip>, "AudioClips", ""),
        Tracker(CountLoaded<Sprite>, "Textures", ""),
        memory("Total Reserved memory by Orvane", &MemoryUse::HeapReserved),
        memory("Allocated memory by Orvane", &MemoryUse::HeapAllocated),
        memory("Reserved but not allocated", [](const MemoryUse& use) { return use.HeapReserved - use.HeapAllocated; }),
        memory("Orvane resident memory", &MemoryUse::Resident),
        memory("Orvane peak resident memory", &MemoryUse::PeakResident),
        Tracker([] { return BytesToMegaBytes(AllocatedGraphicsMemory()); }, "AllocatedGraphicsMemory", "MB"),
        memory("GC Total Memory", &MemoryUse::HeapAllocated),  // nothing waits to be collected: all of it is in use
    };
}

float SecondsSinceStart() {
    return static_cast<float>(Clock::RunningTime());
}

}  // namespace

void Tracker::CaptureValue(float time) {
    const std::int64_t value = _updateFunction();
    // Readings of 5, 5 and 7 leave samples of 5 and 7, so a gap in time means that the value held.
    // The comparison includes samples taken for events.
    if (_trackedValues.empty() || value != _trackedValues.back().value) Add({time, value, ""});
}

void Tracker::Describe(RulesOf<Tracker>& rules) {
    rules.Names(Naming::Bare);
}

void Tracker::Add(TrackedValue sample) {
    // The limits start at opposite extremes, so the first sample sets both. Before it, the minimum
    // is greater than the maximum.
    _minValue = std::min(_minValue, sample.value);
    _maxValue = std::max(_maxValue, sample.value);
    _trackedValues.push_back(std::move(sample));
}

MemoryGraphingService::MemoryGraphingService(Core::RemoteSettingsService::IRemoteSettingsService& remoteSettingsService,
                                             std::vector<Tracker> clientTrackers)
    : _remoteSettingsService(remoteSettingsService), _trackers(std::move(clientTrackers)) {
    std::ranges::move(BuiltInTrackers(), std::back_inserter(_trackers));
    // Takes over a model that is already there; the subscription below serves later updates.
    OnRemoteSettingsUpdated();
    remoteSettingsService.OnRemoteSettingsUpdated.Subscribe(this, &MemoryGraphingService::OnRemoteSettingsUpdated);
}

void MemoryGraphingService::HandleUpdate(float deltaTime) {
    // Time adds up even while capture is off, so the first sample may come on the first update
    // after switching on.
    _currentInterval += deltaTime;
    if (!_settings.intervalCaptureEnabled || _currentInterval < _settings.captureIntervalSeconds) return;

    // The excess is dropped, not carried over: at an interval of 5, a total of 5.3 starts again
    // from 0. A long frame thus yields one sample, not several.
    _currentInterval = 0;
    for (Tracker& tracker : _trackers) tracker.CaptureValue(SecondsSinceStart());
}

void MemoryGraphingService::CaptureEvent(const std::string& eventID) {
    // Has its own switch and leaves the interval's timer alone.
    if (!_settings.eventCaptureEnabled) return;
    for (Tracker& tracker : _trackers) tracker.CaptureValueWithEventID(eventID, SecondsSinceStart());
}

std::string MemoryGraphingService::ConvertTrackerToJSON(const Tracker& tracker) {
    return ToJson(tracker, {.Indented = true});
}

void MemoryGraphingService::SendTrackedLogs(const std::string& json) {
    Core::OpenMail("Tracker logs", json);
}

void MemoryGraphingService::SendMemoryReport() const {
    SendTrackedLogs(ToJson(MemoryReportFormat{_trackers}, {.Indented = true}));
}

void MemoryGraphingService::OnRemoteSettingsUpdated() {
    // Without a model the present settings stay, which at first means that both captures are off.
    if (const auto model = _remoteSettingsService.GetDataModelCopy<MemoryGraphingServiceOTASettings>())
        _settings = *model;
}

}  // namespace Veskar::MemoryGraphing
