/*
 * Fills and drives four debug pages: two lists of text lines, a screenshot page and a time scale
 * page. The list pages share a base that clones a template label for every line at opening and
 * destroys the clones at closing, so a derived page supplies just its AddLabels. The screenshot
 * page hides the menu, then waits in a coroutine before it takes the picture. The time scale page
 * writes to the engine clock and reads the value back for display, so it keeps no copy of its own.
 */
#include "qa/pages/DevicePages.h"

#include "analytics/diagnostics/LoadedCounts.h"
#include "engine/audio/SoundClip.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Tasks.h"
#include "engine/device/Device.h"
#include "engine/device/Hardware.h"
#include "engine/render/Display.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/render/figures/Figure.h"
#include "qa/debugmenu/DebugMenuService.h"

namespace Veskar::DebugMenuFramework::Pages {
namespace {

constexpr double k_secondsBeforeScreenshot = 1;

}  // namespace

void LabelListPage::OnPageOpened() {
    DestroyLabels();  // it may have been open already
    AddLabels();
    _templateLabel->GetObject().SetActive(false);
    DebugMenuPage::OnPageOpened();
}

void LabelListPage::OnPageClosed() {
    DestroyLabels();
    DebugMenuPage::OnPageClosed();
}

Label& LabelListPage::AddLabel(std::string_view text) {
    // The copy is made active explicitly, because the template is hidden from the first opening
    // on. It goes under the template's own parent, so the lines appear where the template was laid
    // out.
    Label& label = Instantiate(*_templateLabel, {.Parent = _templateLabel->GetObject().Parent(), .Active = true});
    label.SetText(text);
    _activeLabels.emplace_back(label);
    return label;
}

void LabelListPage::AddLine(std::string_view name, const auto& value) {
    AddLabel(Format("{0}: {1}", name, value));
}

void LabelListPage::DestroyLabels() {
    // The list is emptied before the labels are destroyed, so a second call, as when a page is
    // closed and then opened, finds nothing left to destroy.
    for (const Ref<Label>& label : std::exchange(_activeLabels, {})) label->GetObject().Destroy();
}

void DeviceInfoPage::AddLabels() {
    const Hardware hardware = Hardware::Measure();

    AddLabel("App").SetUnderlined(true);
    AddLine("Product Name", Device::AppIdentifier());
    AddLine("Platform", Device::PlatformName());
    AddLine("Version", Device::AppVersion());
    AddLine("Install Mode", Device::NameOf(Device::GetInstallMode()));
    AddLine("Orvane Version", Device::EngineVersion());

    AddLabel("Device Hardware").SetUnderlined(true);
    AddLine("VRam", hardware.GraphicsMemoryMegabytes);
    AddLine("Ram", hardware.MemoryMegabytes);
    AddLine("CPU Clock Speed", hardware.ProcessorMegahertz);
    AddLine("CPU Core Count", hardware.ProcessorCount);

    AddLabel("Device Software").SetUnderlined(true);
    AddLine("System Lanugage", Device::PreferredLocales().front().Language);
    AddLine("OS", hardware.OperatingSystem);
    AddLine("Device Name", hardware.DeviceName);
    AddLine("Model", hardware.Model);
}

std::string ResourcePage::FormatMemory(std::int64_t bytes) {
    static constexpr const char* units[] = {"B", "KB", "MB", "GB", "TB"};
    std::size_t unit = 0;
    // The comparison is strict and the division drops the remainder: 1024 bytes stay "1024 B",
    // 1025 become "1 KB". The second condition stops at the last unit, so huge values are given in
    // TB.
    for (; bytes > 1024 && unit + 1 < std::size(units); ++unit) bytes /= 1024;
    return Format("{0} {1}", bytes, units[unit]);
}

void ResourcePage::AddLabels() {
    using MemoryGraphing::CountLoaded;
    const auto count = MemoryGraphing::ObjectCount::Measure();

    AddLine("Textures", CountLoaded<Sprite>());
    AddLine("AudioClips", CountLoaded<SoundClip>());
    AddLine("Meshes", CountLoaded<Figure>());
    AddLine("Materials", CountLoaded<Material>());
    AddLine("SceneObjects", count.Objects);
    AddLine("Components", count.Components);
    AddLine("Approximate Allocated Memory", FormatMemory(MemoryUse::Measure().HeapAllocated));
}

void MiscPage::TakeSuperScreenshot(int scale) {
    if (auto* service = Service::DebugMenuService::Find()) service->OnHideDebug();
    _pendingScreenShotScale = scale;
    CaptureSoon();
}

void MiscPage::OnWake() {
    int scale = 1;
    for (const Ref<Button>& button : _screenshotButtons) {
        if (button) button->OnClick().Subscribe(this, [this, scale] { TakeSuperScreenshot(scale); });
        // The scale doubles for an empty slot too, so a button's place alone decides its scale:
        // the third gets 4 even if the second is missing.
        scale *= 2;
    }
}

// No routine: that would end as the page is hidden.
Task<> MiscPage::CaptureSoon() {
    // The page may be destroyed during the wait, so this reference is tested before a member is
    // read again.
    const Ref<MiscPage> self = this;
    const double moment = Clock::GameTime() + k_secondsBeforeScreenshot;
    while (!Clock::HasReached(Clock::GameTime(), moment)) co_await NextFrame();
    if (!self) co_return;

    const std::string path = Format("{0}/_Screenshot_{1}.png", Device::SaveFolder(), Clock::UtcNow().Ticks());
    if (Display::TakePicture(_pendingScreenShotScale).SavePng(path))
        Log::Info(Format("Saved {0}X screen to {1}", _pendingScreenShotScale, path));
    else
        Log::Error("The screenshot cannot be written to " + path);
}

void TimeScalePage::OnWake() {
    _slider->OnValueChanged().Subscribe(this, &TimeScalePage::SetTimeScale);
    _resetButton->OnClick().Subscribe(this, &TimeScalePage::ResetTimeScale);
}

void TimeScalePage::OnPageOpened() {
    ShowTimeScale();
    DebugMenuPage::OnPageOpened();
}

void TimeScalePage::SetTimeScale(float scale) {
    Clock::SetTimeScale(scale);
    ShowTimeScale();
}

void TimeScalePage::ShowTimeScale() {
    // Set silently, since a change event would lead back into SetTimeScale. The label shows the
    // same value as a percentage: 0.5 gives "TimeScale: 50%".
    _slider->SetValueSilently(Clock::TimeScale());
    _timeScaleLabel->SetText(Format("TimeScale: {0:F0}%", Clock::TimeScale() * 100));
}

}  // namespace Veskar::DebugMenuFramework::Pages
