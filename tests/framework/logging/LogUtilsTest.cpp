#include <map>

#include "engine/base/Tasks.h"
#include "engine/device/Device.h"
#include "framework/logging/LogUtils.h"
#include "framework/logging/RichTextUtils.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Logging {
namespace {

/// Named like this file, as classes are.
struct LogUtilsTest {
    template <class Key, class Value>
    struct Box {
        const std::map<Key, Value>* Open(void (*)(int) = nullptr) const {
            LogUtils::DebugLog("nested");
            return nullptr;
        }
    };

    LogUtilsTest() { LogUtils::DebugLog("constructor"); }
    void operator<<(int) { LogUtils::DebugLog("operator"); }
    static void Later() {
        [] { LogUtils::DebugLog("lambda"); }();
    }
    static Task<> LoadAsync() {
        co_await NextFrame();
        LogUtils::DebugLog("task");
    }
    static void Demand(bool condition) { LogUtils::Assert(condition, "too {few}"); }
};

TEST(Logging, EachLineNamesWhoWroteIt) {
    TestWorld world;
    LogUtilsTest() << 1;
    LogUtilsTest::Box<int, bool>().Open();
    LogUtilsTest::Later();
    const Task<> loading = LogUtilsTest::LoadAsync();
    world.RunFrames();

    EXPECT_EQ(world.LogText(),
              "Framework.Logging.LogUtilsTest::LogUtilsTest - constructor\n"
              "Framework.Logging.LogUtilsTest::operator<< - operator\n"
              "Framework.Logging.LogUtilsTest+Box::Open - nested\n"
              "Framework.Logging.LogUtilsTest::Later - lambda\n"
              "Framework.Logging.LogUtilsTest::LoadAsync - task\n");
}

TEST(Logging, AFailedAssertionThrowsItsLineAndLogsNothing) {
    TestWorld world;
    EXPECT_THROW(LogUtilsTest::Demand(false), Error);
    LogUtilsTest::Demand(true);
    EXPECT_EQ(LogUtils::LastError(), "Framework.Logging.LogUtilsTest::Demand - too {few}");
    EXPECT_EQ(world.LogText(), "");
}

TEST(Logging, TheLogFileGrowsLineByLine) {
    TestWorld world;
    LogUtils::LogToFile("one");
    LogUtils::LogToFile("two");
    EXPECT_EQ(ContentOf(Device::SaveFolder() + "/QuorLog.txt"), "one\ntwo\n");
}

TEST(Logging, WritesMapsAndColours) {
    const std::map<std::string, int> map{{"a", 1}, {"b", 2}};
    EXPECT_EQ(LogUtils::DictionaryToLog(map, "; ", "="), "; a=1; b=2");
    EXPECT_EQ(LogUtils::DictionaryToLog(decltype (&map)()), "null");
    EXPECT_EQ(Veskar::Logging::RichTextUtils::AddRichTextColorToString("Hi", {2, 0, 0}), "<color=#FF0000FF>Hi</color>");
}

}  // namespace
}  // namespace Veskar::Framework::Logging
