/*
 * Gathers task results and logged errors into one report and saves it as indented JSON. The
 * verdict can only get worse here: a failing result or an error that is not ignored clears Passed,
 * and nothing sets it again.
 */
#include "qa/autoplay/AutoplayReporter.h"

#include <algorithm>
#include <filesystem>

#include "engine/base/Disk.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Lifecycle.h"
#include "engine/json/Json.h"
#include "qa/autoplay/AutoplayArguments.h"

namespace Veskar::AutoplayFramework {

// The report is named after the last part of the path, less any extension:
// "Autoplay/Tests/ShortArena" gives "ShortArena".
AutoplayReporter::AutoplayReporter(const std::string& taskListPath, std::vector<std::string> errorsToIgnore)
    : _report{.Name = std::filesystem::path(taskListPath).stem()}, _errorsToIgnore(std::move(errorsToIgnore)) {}

void AutoplayReporter::AddTaskReport(AutoplayTaskReportItem item, AutoplayTaskResult result) {
    _report.Tasks.push_back(std::move(item));
    if (result != AutoplayTaskResult::Complete && result != AutoplayTaskResult::Skipped) _report.Passed = false;
}

void AutoplayReporter::AddErrorLog(const std::string& text) {
    // An ignored error is still listed, but apart from the others and without touching the
    // verdict.
    if (std::ranges::any_of(_errorsToIgnore, [&](const std::string& part) { return Contains(text, part); }))
        return _report.IgnoredErrors.push_back(text);

    _report.Errors.push_back(text);
    _report.Passed = false;
}

void AutoplayReporter::SaveToFile(const std::string& path) const {
    const std::error_code failure = SystemDisk().Write(path, ToJson(_report, {.Indented = true}), FileAccess::Usual);
    if (!failure) return Log::Info("Report saved to " + path);

    Log::Error(Format("Failed to write report to {0} with exception {1}, Exiting", path, failure.message()));
    // Ends the application even if the run was not meant to exit on completion.
    Lifecycle::Quit(AutoplayConsts::EXIT_CODE_FAILED);
}

}  // namespace Veskar::AutoplayFramework
