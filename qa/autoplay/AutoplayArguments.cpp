/*
 * Reads the settings of a recorded run from the command line. The provider first looks for the
 * task list switch and gives nothing without it; otherwise each of the four values is looked up by
 * name, and an absent switch yields an empty string or false.
 */
#include "qa/autoplay/AutoplayArguments.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace Veskar::AutoplayFramework {
namespace {

std::string ValueOf(std::string_view name) {
    const std::vector<std::string>& words = Device::Arguments();
    // Searching from the back lets the last of a repeated switch win. The index stops at 1, so the
    // word before it exists, and a switch that ends the line has no value there.
    for (std::size_t value = words.size(); value-- > 1;)
        if (words[value - 1] == name) return words[value];
    return {};
}

bool IsOn(std::string_view name) {
    // Only "true" turns a switch on, in any case and with blanks around it; "1" or "yes" leaves it
    // off.
    return EqualsIgnoringCase(Trim(ValueOf(name)), "true");
}

}  // namespace

std::string AutoplayArguments::ToString() const {
    return Format("InputPathInResources: {0},\n OutputFilePath: {1},\n ExitOnComplete: {2},\n EnableDebugView: {3},\n",
                  InputPathInResources, OutputFilePath, ExitOnComplete, EnableDebugView);
}

bool AutoplayCommandLineUtilities::IsAutomaticAutoplayEnabled() {
    // The bare word is enough, even with no value after it; the path may then be empty.
    return std::ranges::count(Device::Arguments(), AutoplayConsts::AUTOPLAY_TEST_PATH_IN_RESOURCES) > 0;
}

AutoplayArguments AutoplayCommandLineUtilities::GetAutoplayArguments() {
    const AutoplayArguments arguments{
        .InputPathInResources = ValueOf(AutoplayConsts::AUTOPLAY_TEST_PATH_IN_RESOURCES),
        .OutputFilePath = ValueOf(AutoplayConsts::AUTOPLAY_REPORT_OUTPUT_FILEPATH),
        .ExitOnComplete = IsOn(AutoplayConsts::EXIT_APPLICATION_ON_AUTOPLAY_COMPLETE),
        .EnableDebugView = IsOn(AutoplayConsts::ENABLE_AUTOPLAY_DEBUG_VIEW),
    };
    Log::Info(Format("AutoplayCommandLineUtilities Found Arguments: {0} in command line arguments", arguments));
    return arguments;
}

std::optional<AutoplayArguments> AutoplayArgumentProvider::TryGetAutoplayArguments() {
    if (!AutoplayCommandLineUtilities::IsAutomaticAutoplayEnabled()) return std::nullopt;
    return AutoplayCommandLineUtilities::GetAutoplayArguments();
}

}  // namespace Veskar::AutoplayFramework
