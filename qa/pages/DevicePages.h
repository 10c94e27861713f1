#pragma once

// The pages that would fit any game: what the device is, what is loaded, screenshots and the time scale.

#include <cstdint>

#include "engine/ui/controls/Slider.h"
#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::DebugMenuFramework::Pages {

/// Lines that are written at each opening, as copies of a hidden label.
class LabelListPage : public Implementation::DebugMenuPage {
public:
    void OnPageOpened() final;
    void OnPageClosed() final;

protected:
    virtual void AddLabels() = 0;
    Label& AddLabel(std::string_view text);
    void AddLine(std::string_view name, const auto& value);

private:
    void DestroyLabels();

    Ref<Label> _templateLabel;
    std::vector<Ref<Label>> _activeLabels;

    ORVANE_MEMBERS(LabelListPage, (Implementation::DebugMenuPage), _templateLabel)
};

class DeviceInfoPage : public LabelListPage {
    void AddLabels() override;

    ORVANE_MEMBERS(DeviceInfoPage, (LabelListPage))
};

class ResourcePage : public LabelListPage {
public:
    /// "1024 KB", "1 MB": whole units, rounded down.
    static std::string FormatMemory(std::int64_t bytes);

private:
    void AddLabels() override;

    ORVANE_MEMBERS(ResourcePage, (LabelListPage))
};

class MiscPage : public Implementation::DebugMenuPage {
public:
    /// Leaves debug mode. After a second of game time the picture goes into the data folder.
    void TakeSuperScreenshot(int scale);

    void OnWake() override;

private:
    Task<> CaptureSoon();

    std::vector<Ref<Button>> _screenshotButtons;  // for a scale of 1, 2, 4 and so on
    int _pendingScreenShotScale = 1;

    ORVANE_MEMBERS(MiscPage, (Implementation::DebugMenuPage), _screenshotButtons)
};

/// Sets the engine's time scale itself, which holds until the game is next paused or resumed.
class TimeScalePage : public Implementation::DebugMenuPage {
public:
    void ResetTimeScale() { SetTimeScale(1); }

    void OnWake() override;
    void OnPageOpened() override;

private:
    void SetTimeScale(float scale);
    void ShowTimeScale();

    Ref<Label> _timeScaleLabel;
    Ref<Slider> _slider;
    Ref<Button> _resetButton;

    ORVANE_MEMBERS(TimeScalePage, (Implementation::DebugMenuPage), _timeScaleLabel, _slider, _resetButton)
};

}  // namespace Veskar::DebugMenuFramework::Pages
