/*
 * Turns JSON text into lists of live tasks and back. The functions that read a list all end in
 * ReadList, which hands each element to ReadTask; that asks the registry for the type, creates the
 * task and fills its settings from the same object. Saving runs the other way, through ListText
 * and WriteTask. The inner helpers report trouble by throwing, and the public functions decide
 * whether it becomes a log line, an empty result, false or a rethrow. AutoPlayTaskConverter stands
 * apart: it reads a map of numbers to short names and takes no settings.
 */
#include "qa/autoplay/AutoplayTaskListSerialisation.h"

#include "engine/assets/Require.h"
#include "engine/base/Disk.h"
#include "engine/base/Log.h"
#include "engine/base/ReadFile.h"
#include "engine/base/Text.h"
#include "engine/json/Json.h"
#include "framework/debug/DebugManager.h"
#include "qa/autoplay/AutoplayTaskRegistry.h"

namespace Veskar::AutoplayFramework {
namespace {

constexpr const char* k_type = "$type";
constexpr const char* k_values = "$values";
constexpr const char* k_listType = "AutoplayTaskList";

const auto k_taskListLog = Core::Debug::DebugManager::GetDebug<AutoPlayTaskConverter>();

/// Of the object on whose beginning the reader stands.
std::string LeadingType(JsonReader reader) {
    // The reader is taken by value, so stepping through it leaves the caller's where it stands.
    // ReadTask can then read the same object as a whole, and ReadList can search it for "$values".
    if (reader.Token() != JsonToken::StartObject) reader.Fail("expected an object that begins with \"$type\"");
    reader.Next();
    // Only the first member is looked at, so an object with "$type" further on is refused.
    if (reader.Token() != JsonToken::PropertyName || reader.Text() != k_type)
        reader.Fail(Format("expected \"$type\" first, not \"{0}\"", reader.Text()));
    reader.Next();
    return std::string(reader.AsText());
}

// "Veskar.AutoplayFramework.DelayTask, Veskar.AutoplayFramework" splits at the comma into the full
// name and the module, and trimming drops the space between them. Both have to match one registry
// entry.
void ReadTask(JsonReader& reader, std::shared_ptr<IAutoplayTask>& task) {
    const std::string type = LeadingType(reader);
    const auto [fullName, module] = SplitOnce(type, ',');
    const auto* entry = AutoplayTaskRegistry::Find(Trim(fullName), Trim(module));
    if (!entry) reader.Fail(Format("there is no task \"{0}\"", type));

    // The task has to exist first, because its members are filled in place. A setting that the
    // object does not mention keeps the default it was created with.
    task = entry->Create();
    reader.ReadValue(*entry->Type, AnyObject::Of(task.get()).Address, k_type);
}

// A null task takes the same way out as an unregistered one, and both throw before anything of the
// task is written.
void WriteTask(JsonWriter& writer, const std::shared_ptr<IAutoplayTask>& task) {
    const auto* entry = task ? AutoplayTaskRegistry::Find(*task) : nullptr;
    if (!entry) throw InvalidOperationError("A task that is not registered could not be read back.");

    writer.StartObject();
    // This is the form that ReadTask splits again: full name, comma, module.
    writer.Name(k_type).Text(entry->Type->FullName + ", " + entry->Module);
    writer.WriteMembers(*entry->Type, AnyObject::Of(task.get()).Address);
    writer.EndObject();
}

AutoplayTaskList ReadList(std::string_view text) {
    JsonReader reader(text, AutoplayTaskListSerialisation::GetSerializerSettings());
    reader.Next();
    if (reader.Token() == JsonToken::StartObject) {
        // Called only for its check that the object begins with "$type"; which type is named there
        // makes no difference.
        LeadingType(reader);
        const std::optional<JsonReader> values = reader.FindMember(k_values);
        if (!values) reader.Fail("expected \"$values\"");
        // From here on both forms look alike: the reader stands on the value that has to be the
        // array.
        reader = *values;
    }
    if (reader.Token() != JsonToken::StartArray) reader.Fail("expected a list of tasks");

    AutoplayTaskList tasks;
    // Each element first appends a null pointer, and ReadTask fills it through the reference
    // before the next one is appended. If one task throws, the list is dropped with those already
    // read.
    reader.ForEachElement([&] { ReadTask(reader, tasks.emplace_back()); });
    while (reader.Next()) {
    }  // what follows the list has to be sound too
    return tasks;
}

std::string ListText(const AutoplayTaskList& tasks) {
    JsonWriter writer(AutoplayTaskListSerialisation::GetSerializerSettings());
    writer.StartObject();
    writer.Name(k_type).Text(k_listType);
    // The converter in the settings brings each element of the list to WriteTask.
    writer.Name(k_values).Write(tasks);
    writer.EndObject();
    return writer.Finish();
}

// A missing file throws instead of giving empty text, so that Load can log it as such and
// IsTaskListFile can answer false.
std::string FileText(const std::string& path) {
    if (std::optional<std::string> text = ReadFile(path)) return std::move(*text);
    throw FileNotFoundError(path);
}

// Copies the text into a string so that assets and files fit the one function pointer that Load
// takes.
std::string ResourceText(const std::string& path) {
    return std::string(Assets::Require<TextAsset>(path).Text());
}

// The text is fetched inside the try, so a missing source and malformed JSON are logged alike,
// with the path. An empty array is a success and gives an empty list, not nullopt.
std::optional<AutoplayTaskList> Load(const std::string& path, std::string (*textAt)(const std::string&)) {
    try {
        return ReadList(textAt(path));
    } catch (const std::exception& failure) {
        Log::Error(Format("The task list \"{0}\" cannot be read: {1}", path, failure.what()));
        return std::nullopt;
    }
}

}  // namespace

// Both directions have to use the same settings, or names would not match. The naming rule is what
// lets the member `_timeout` stand in a list as "Timeout".
JsonSettings AutoplayTaskListSerialisation::GetSerializerSettings() {
    return {.Indented = true, .Names = Naming::Capitalised, .Converters = {JsonConverter::For(ReadTask, WriteTask)}};
}

AutoplayTaskList AutoplayTaskListSerialisation::DeserializeTextToTasks(std::string_view text) {
    try {
        // Only a JsonError is logged on its way out; any other exception passes through without a
        // line here.
        return ReadList(text);
    } catch (const JsonError& failure) {
        Log::Error(Format("The task list cannot be read: {0}", failure.what()));
        throw;
    }
}

std::optional<AutoplayTaskList> AutoplayTaskListSerialisation::LoadTasksFromResources(const std::string& path) {
    return Load(path, ResourceText);
}

std::optional<AutoplayTaskList> AutoplayTaskListSerialisation::LoadTasksFromFile(const std::string& path) {
    return Load(path, FileText);
}

// Reads the list in full and throws the tasks away. A missing file, a task that is not registered
// and a sound but empty list all give false.
bool AutoplayTaskListSerialisation::IsTaskListFile(const std::string& path) {
    try {
        return !ReadList(FileText(path)).empty();
    } catch (const std::exception&) {
        return false;
    }
}

bool AutoplayTaskListSerialisation::TrySaveTasksToFile(const std::string& path, const AutoplayTaskList& tasks) {
    return Guarded([&] {
        // The text is complete before the disk is asked to write, so a task that cannot be written
        // throws while the file is still untouched. A disk error is turned into an exception so
        // that both failures reach Guarded the same way.
        if (const std::error_code failure = SystemDisk().Write(path, ListText(tasks), FileAccess::Usual))
            throw Error(Format("The task list \"{0}\" cannot be written: {1}", path, failure.message()));
    });
}

void AutoPlayTaskConverter::Read(JsonReader& reader, AutoplayTaskMap& tasks) {
    reader.ForEachMember([&](std::string_view key) {
        const std::optional<int> number = ParseInt(key);
        // A key that is no number fails the whole read, whereas an unknown task name below costs
        // only its own entry.
        if (!number) reader.Fail("expected a whole number as the key of a task");

        if (const auto* entry = AutoplayTaskRegistry::FindByShortName(reader.AsText()))
            tasks[*number] = entry->Create();
        else
            k_taskListLog->ErrorFormat("Invalid IAutoplayTask: {0}", reader.Text());
    });
}

}  // namespace Veskar::AutoplayFramework
