#pragma once

// Samples memory figures and counts of objects, for a tester to see as graphs or to mail. It is idle until a remote
// model switches it on; from then on its histories only grow. Main thread only.

#include <functional>
#include <limits>

#include "framework/locator/ServiceManager.h"
#include "gmsdk/remotesettings/IRemoteSettingsService.h"

namespace Veskar::MemoryGraphing {

struct MemoryGraphingServiceOTASettings : Core::RemoteSettingsService::SettingsModel<MemoryGraphingServiceOTASettings> {
    static constexpr const char* Key = "zelk.memory-graphing-settings-model.v1";

    bool intervalCaptureEnabled = false;
    bool eventCaptureEnabled = false;
    float captureIntervalSeconds = 5;  // of game time

    ORVANE_MEMBERS(MemoryGraphingServiceOTASettings, (Core::RemoteSettingsService::GameSettingsDataModel),
                   intervalCaptureEnabled, eventCaptureEnabled, captureIntervalSeconds)
};

/// The names are those of the report.
struct TrackedValue {
    float timeInSeconds = 0;  // real ones, since the start
    std::int64_t value = 0;
    std::string eventID;  // empty for a sample of the interval

    ORVANE_MEMBERS(TrackedValue, (), timeInSeconds, value, eventID)
};

/// One figure, and all its samples, oldest first.
class Tracker {
public:
    Tracker() = default;
    Tracker(std::function<std::int64_t()> updateFunction, std::string description, std::string measurementDenominator)
        : _updateFunction(std::move(updateFunction)),
          _description(std::move(description)),
          _measurementDenominator(std::move(measurementDenominator)) {}

    /// Adds nothing when the value is that of the last sample.
    void CaptureValue(float time);
    void CaptureValueWithEventID(const std::string& eventID, float time) { Add({time, _updateFunction(), eventID}); }

    const std::string& Description() const { return _description; }
    /// The unit: "MB", or empty for a count.
    const std::string& MeasurementDenominator() const { return _measurementDenominator; }
    const std::vector<TrackedValue>& TrackedValues() const { return _trackedValues; }
    std::int64_t MinValue() const { return _minValue; }
    std::int64_t MaxValue() const { return _maxValue; }

    static void Describe(RulesOf<Tracker>& rules);

private:
    void Add(TrackedValue sample);

    std::function<std::int64_t()> _updateFunction;
    std::string _description;
    std::string _measurementDenominator;
    std::vector<TrackedValue> _trackedValues;
    std::int64_t _minValue = std::numeric_limits<std::int64_t>::max();
    std::int64_t _maxValue = std::numeric_limits<std::int64_t>::min();

    ORVANE_MEMBERS(Tracker, (), _trackedValues, _description)
};

class MemoryGraphingService final : public Core::Services::IService, public Referable {
public:
    explicit MemoryGraphingService(Core::RemoteSettingsService::IRemoteSettingsService& remoteSettingsService,
                                   std::vector<Tracker> clientTrackers = {});

    /// The client's, then the built-in ones. They stay where they are for as long as the service lives.
    const std::vector<Tracker>& Trackers() const { return _trackers; }
    /// Only when both kinds of capture are on.
    bool IsCapturingAnything() const { return _settings.intervalCaptureEnabled && _settings.eventCaptureEnabled; }

    void HandleUpdate(float deltaTime) override;
    /// Every tracker takes a sample that bears this id, changed or not.
    void CaptureEvent(const std::string& eventID);

    static std::string ConvertTrackerToJSON(const Tracker& tracker);
    // Each opens a new mail.
    static void SendTrackerLogsAsJson(const Tracker& tracker) { SendTrackedLogs(ConvertTrackerToJSON(tracker)); }
    static void SendTrackedLogs(const std::string& json);
    void SendMemoryReport() const;

private:
    void OnRemoteSettingsUpdated();

    Core::RemoteSettingsService::IRemoteSettingsService& _remoteSettingsService;
    MemoryGraphingServiceOTASettings _settings;
    std::vector<Tracker> _trackers;
    float _currentInterval = 0;
};

}  // namespace Veskar::MemoryGraphing
