#pragma once

// A task list is a JSON array, either bare or as the "$values" of an object. Each task begins with its full name and
// its module, and goes on with any of its settings. One task that is not registered fails the whole list.
//
//     [ { "$type": "Veskar.AutoplayFramework.DelayTask, Veskar.AutoplayFramework", "Delay": 2, "Timeout": 5 } ]

#include <optional>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "qa/autoplay/AutoplayTask.h"

namespace Orvane {
class JsonReader;
struct JsonSettings;
}  // namespace Orvane

namespace Veskar::AutoplayFramework {

namespace AutoplayTaskListSerialisation {

/// With these, tasks are read and written wherever they stand.
JsonSettings GetSerializerSettings();

/// Logs its failure and throws it on.
AutoplayTaskList DeserializeTextToTasks(std::string_view text);
/// Both log why when they give none.
std::optional<AutoplayTaskList> LoadTasksFromResources(const std::string& path);
std::optional<AutoplayTaskList> LoadTasksFromFile(const std::string& path);
/// Whether it reads as a list of at least one task. Logs nothing.
bool IsTaskListFile(const std::string& path);
[[nodiscard]] bool TrySaveTasksToFile(const std::string& path, const AutoplayTaskList& tasks);

}  // namespace AutoplayTaskListSerialisation

using AutoplayTaskMap = OrderedMap<int, std::shared_ptr<IAutoplayTask>>;

/// Reads `{"1": "DelayTask"}` as tasks with their default settings. An unknown name is logged and left out.
struct AutoPlayTaskConverter {
    static void Read(JsonReader& reader, AutoplayTaskMap& tasks);
};

}  // namespace Veskar::AutoplayFramework
