
/*
 * Checks the ways in which autoplay tasks and settings are read from text: task lists from strings
 * and files, maps from numbers to task names, and arguments on the command line. Lists are
 * forgiving about how members are written but strict about types, and one bad entry refuses the
 * whole list. Reading a bad file logs the reason and gives nothing, while parsing broken text
 * directly throws.
 */
#include <fstream>

#include "engine/base/Casts.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/TemporaryFolder.h"
#include "engine/json/Json.h"
#include "framework/debug/DebugManager.h"
#include "qa/autoplay/AutoplayArguments.h"
#include "qa/autoplay/AutoplayTaskListSerialisation.h"
#include "qa/autoplay/GeneralTasks.h"
#include "qa/autoplay/Types.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Veskar::AutoplayFramework {
namespace {

namespace Lists = AutoplayTaskListSerialisation;

class TaskList : public testing::Test {
protected:
    /// "@" stands for the framework's namespace and module.
    static std::string InFull(const std::string& text) { return Replace(text, "@", "Veskar.AutoplayFramework"); }

    TestWorld world{{.Registrations = {RegisterTypes}}};
    TemporaryFolder folder;
};

TEST_F(TaskList, IsReadLenientlyAndWrittenWrapped) {
    // Spaces around the type, the case of member names, an unknown member and a null text are all
    // accepted. Writing then gives the exact names, fills in defaults such as a timeout of 0 and
    // puts the bare array under "$values".
    const AutoplayTaskList tasks = Lists::DeserializeTextToTasks(InFull(R"([
        {"$type": " @.DelayTask ,@", "delay": 2.5, "TIMEOUT": 4, "Colour": "red"},
        {"$type": "@.LogAutoplayTask, @", "Message": null}])"));

    ASSERT_TRUE(Lists::TrySaveTasksToFile(folder / "list", tasks));
    EXPECT_EQ(JsonValue::Parse(ContentOf(folder / "list"))["$values"],
              JsonValue::Parse(InFull(R"([{"$type": "@.DelayTask, @", "Delay": 2.5, "Timeout": 4.0},
                                          {"$type": "@.LogAutoplayTask, @", "Message": "", "Timeout": 0.0}])")));
    EXPECT_TRUE(Lists::IsTaskListFile(folder / "list"));
    EXPECT_EQ(Lists::LoadTasksFromFile(folder / "list").value().at(0)->Timeout(), 4);

    world.ExpectError("cannot be written");
    // Saving does not create missing folders; it logs an error and returns false.
    EXPECT_FALSE(Lists::TrySaveTasksToFile(folder / "no/folder", tasks));
}

TEST_F(TaskList, IsRefusedWholeAndSaysWhy) {
    // Each text goes with a part of the error it must cause. The first starts with a valid task,
    // so a reader that kept the good entries would be noticed.
    const std::pair<std::string, std::string> cases[] = {
        {R"([{"$type": "@.DelayTask, @"}, {"$type": "@.AutoplayData, @"}])", "AutoplayData"},
        {R"([{"$type": "@.DelayTask, Game.Scripts"}])", "DelayTask, Game.Scripts"},
        {R"([{"Delay": 1, "$type": "@.DelayTask, @"}])", "first, not \"Delay\""},
        {R"([{"$type": "@.DelayTask, @", "Delay": "long"}])", "Delay"},
        {R"([null])", "expected an object"},
        {R"({"$type": "List"})", "$values"},
        {R"([{"$type": "@.DelayTask, @"}], {"$type": "@.DelayTask, @"}])", "cannot be read"},
        {"", "cannot be read"},
    };
    for (const auto& [text, reason] : cases) {
        // The temporary stream closes at the end of this statement, so the text is in the file
        // before it is loaded.
        std::ofstream(folder / "list") << InFull(text);
        world.ExpectError(reason);
        EXPECT_FALSE(Lists::LoadTasksFromFile(folder / "list")) << text;
        EXPECT_FALSE(Lists::IsTaskListFile(folder / "list")) << text;
    }
    EXPECT_THROW(Lists::DeserializeTextToTasks("[{"), JsonError);
    EXPECT_FALSE(Lists::LoadTasksFromResources("Autoplay/Tests/Missing"));
}

TEST_F(TaskList, AMapLeavesOutWhatItDoesNotKnow) {
    Core::Debug::DebugManager::Initialise();
    const JsonSettings settings{.Converters = {JsonConverter::For(AutoPlayTaskConverter::Read)}};
    world.ExpectError("Invalid IAutoplayTask: Dance");

    // Key 1 comes twice and the later task wins; the unknown name under 2 is logged and left out,
    // so one entry remains.
    auto tasks = *FromJson<AutoplayTaskMap>(R"({"1": "LogAutoplayTask", "2": "Dance", "1": "DelayTask"})", settings);
    EXPECT_EQ(tasks.size(), 1u);
    EXPECT_TRUE(IsExactly<DelayTask>(tasks[1]));
    // A key that is not a number is an error for the whole map, unlike an unknown task name.
    EXPECT_THROW(static_cast<void>(FromJson<AutoplayTaskMap>(R"({"one": "DelayTask"})", settings)), JsonError);
}

TEST_F(TaskList, IsNamedOnTheCommandLine) {
    const auto read = [](const std::string& line) {
        Device::Settings().Arguments = Split(line, ' ');
        return AutoplayArgumentProvider::TryGetAutoplayArguments();
    };
    // Names are matched by case, so no test path is found here, and without one there are no
    // arguments at all.
    EXPECT_FALSE(read("autoplay_test_path_in_resources A ENABLE_AUTOPLAY_DEBUG_VIEW true"));
    // Of two paths the last one counts, "TRUE" is read in any case, "yes" is not true, and a name
    // at the end of the line without a value gives an empty text.
    EXPECT_EQ(ToText(read("AUTOPLAY_TEST_PATH_IN_RESOURCES A ENABLE_AUTOPLAY_DEBUG_VIEW yes "
                          "EXIT_APPLICATION_ON_AUTOPLAY_COMPLETE TRUE AUTOPLAY_TEST_PATH_IN_RESOURCES B "
                          "AUTOPLAY_REPORT_OUTPUT_FILEPATH")),
              "InputPathInResources: B,\n OutputFilePath: ,\n ExitOnComplete: True,\n EnableDebugView: False,\n");
}

}  // namespace
}  // namespace Veskar::AutoplayFramework
