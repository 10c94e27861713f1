#pragma once

// Shows the trusted clock beside the device's, and lets a tester shift it or speed it up.

#include "engine/ui/controls/Dropdown.h"
#include "qa/debugmenu/DebugMenuPage.h"
#include "services/timeservice/TimeService.h"

namespace Veskar::Core::TimeService::Debug {

class TimeServicePage : public DebugMenuFramework::Implementation::DebugMenuPage {
    ORVANE_MEMBERS(TimeServicePage, (DebugMenuFramework::Implementation::DebugMenuPage))
};

/// A step, with a button to either side.
class TimeOffsetUnitPanel : public Component {
public:
    void Init(std::string_view unitText, std::function<void()> addOffset, std::function<void()> subtractOffset);

private:
    Ref<Label> _label;
    Ref<Button> _addButton;
    Ref<Button> _subtractButton;

    ORVANE_MEMBERS(TimeOffsetUnitPanel, (), _label, _addButton, _subtractButton)
};

/// Sets up nothing when the locator has no time service.
class TimeServiceDebug : public Component {
public:
    /// "1D 1H 1M 1S ", without the parts that are 0.
    static std::string FormatOffsetAsHumanReadableString(std::int64_t seconds);

    void AddOffset(std::int64_t seconds);
    void ClearOffset();
    void UpdateMultiplierFactor(int amount);
    void ClearMultiplier();

    void OnWake() override;
    void OnFrame() override;

private:
    TimeOffsetHandler& Offsets() const { return _timeService->GetTimeOffsetHandler(); }
    void AddPanels();
    void ShowOffsets();

    Ref<Label> _remoteUtcTimeText;
    Ref<Label> _systemUtcTimeText;
    Ref<Label> _systemNowTimeText;
    Ref<Label> _timeAtLastSyncText;
    Ref<Label> _uptimeAtLastSyncText;
    Ref<Label> _timeTypeText;
    Ref<Label> _currentUptimeText;
    Ref<Label> _currentOffset;
    Ref<Label> _timeMultiplierFactorLabel;
    Ref<Label> _timeMultiplierFactorOffset;
    TimeOffsetUnitPanel* _panelTemplate = nullptr;
    Ref<SceneObject> _timeOffsetParent;
    Ref<SceneObject> _timeMultiplierParent;
    Ref<Button> _clearOffsetButton;
    Ref<Button> _clearMultiplierButton;
    Ref<Dropdown> _saveModeDropdown;
    Ref<TimeService> _timeService;

    ORVANE_MEMBERS(TimeServiceDebug, (), _remoteUtcTimeText, _systemUtcTimeText, _systemNowTimeText,
                   _timeAtLastSyncText, _uptimeAtLastSyncText, _timeTypeText, _currentUptimeText, _currentOffset,
                   _timeMultiplierFactorLabel, _timeMultiplierFactorOffset, _panelTemplate, _timeOffsetParent,
                   _timeMultiplierParent, _clearOffsetButton, _clearMultiplierButton, _saveModeDropdown)
};

}  // namespace Veskar::Core::TimeService::Debug
