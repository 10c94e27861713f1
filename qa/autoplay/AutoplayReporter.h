#pragma once

#include <string>
#include <vector>

#include "qa/autoplay/AutoplayTask.h"

namespace Veskar::AutoplayFramework {

struct AutoplayTaskReportItem {
    std::string name;
    std::string description;
    std::string result;

    ORVANE_MEMBERS(AutoplayTaskReportItem, (), name, description, result)
};

struct AutoplayReportData {
    std::string Name;
    float Time = 0;  // unscaled seconds since the application started
    bool Passed = true;
    std::vector<AutoplayTaskReportItem> Tasks;
    std::vector<std::string> Errors;
    std::vector<std::string> IgnoredErrors;

    ORVANE_MEMBERS(AutoplayReportData, (), Name, Time, Passed, Tasks, Errors, IgnoredErrors)
};

/// Gathers the report of a recorded run. One task that neither completed nor was skipped fails it, and so does one
/// error.
class AutoplayReporter {
public:
    AutoplayReporter(const std::string& taskListPath, std::vector<std::string> errorsToIgnore);

    void AddTaskReport(AutoplayTaskReportItem item, AutoplayTaskResult result);
    void AddErrorLog(const std::string& text);
    void SetExecutionTimeTotal(float seconds) { _report.Time = seconds; }
    bool Passed() const { return _report.Passed; }

    /// A report that cannot be written ends the application as failed.
    void SaveToFile(const std::string& path) const;

private:
    AutoplayReportData _report;
    std::vector<std::string> _errorsToIgnore;
};

}  // namespace Veskar::AutoplayFramework
