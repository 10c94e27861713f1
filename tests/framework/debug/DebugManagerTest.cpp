/*
 * Follows log calls from a typed logger to the places where they end up: the world's entries,
 * standard output and breadcrumb listeners. Each test has its own TestWorld, and the logging
 * configuration lasts as long as that world unless Initialise replaces it. The logger itself is
 * shared by the tests, so it has to obey whichever configuration is in force.
 */
#include <thread>

#include "engine/base/Text.h"
#include "framework/debug/Appenders.h"
#include "framework/debug/ConfigurationBuilder.h"
#include "framework/debug/DebugManager.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Core::Debug {
namespace {

using testing::ElementsAre;

struct Downloader {};
struct Uploader {};

// Fetched during static initialisation, before a test has built its world, and kept through each
// change of configuration.
const auto k_debug = DebugManager::GetDebug<Downloader>();

std::vector<LogLevel> LevelsIn(const TestWorld& world) {
    std::vector<LogLevel> levels;
    for (const LogEntry& entry : world.Entries()) levels.push_back(entry.Level);
    return levels;
}

TEST(DebugManager, InfoAndAboveReachTheEnginesLog) {
    TestWorld world;
    world.AllowAnyLog();
    SceneObject& label = SceneObject::Create("Label");

    // There is no argument to put in place of {wrong}; with Verbose off the text is not formatted
    // at all.
    k_debug->VerboseFormat("never filled, so never {wrong}");
    k_debug->Debug("hidden");
    k_debug->InfoFormat("{0} of {1}", 1, "two");
    k_debug->Warn(Platform::Orvane::OrvaneObjectPair{"no key", &label});
    // Gives two entries, an Error for the message and an Exception for the cause, so the three
    // visible calls make four entries.
    k_debug->Fatal("lost", std::make_exception_ptr(Error("why")));

    EXPECT_EQ(world.LogText(), "1 of two\nno key\nlost\nwhy\n");
    EXPECT_THAT(LevelsIn(world), ElementsAre(LogLevel::Log, LogLevel::Warning, LogLevel::Error, LogLevel::Exception));
    EXPECT_EQ(world.Entries()[1].Context.Get(), &label);
    EXPECT_THAT(world.Entries()[0].Trace, testing::HasSubstr("DebugManagerTest.cpp"));
}

TEST(DebugManager, OtherThreadsMayLogWhileItIsConfiguredAgain) {
    TestWorld world;
    std::thread worker([] {
        for (int line = 0; line < 200; ++line) k_debug->Info("busy");
    });
    for (int round = 0; round < 20; ++round) DebugManager::Initialise();
    // All 200 calls must be over before the frames run and the lines are counted; the exact count
    // means that none was lost or doubled during the 20 changes.
    worker.join();
    world.RunFrames();
    EXPECT_EQ(world.CountLogged("busy"), 200);
}

TEST(DebugManager, TheConfigurationEndsWithTheWorld) {
    { TestWorld world; }
    EXPECT_FALSE(k_debug->IsFatalEnabled());
}

TEST(DebugManager, ABuiltConfigurationSetsLevelsLayoutAndThreshold) {
    TestWorld world;
    Logging::ConsoleAppenderDefinition console;
    // The level is padded to five characters, so INFO gains a space before the one in the pattern.
    console.SetLayoutPattern("[%thread] %-5level %logger <%message>%newline");
    console.SetLogThreshold(Logging::LogLevel::Info);
    DebugManager::Initialise(Logging::ConfigurationBuilder()
                                 .AddAppender("Console", console)
                                 .AttachAppenderToRoot("Console")
                                 .SetLogLevelForType<Uploader>(Logging::LogLevel::Error)
                                 .BuildXml());

    testing::internal::CaptureStdout();
    k_debug->Verbose("below the threshold");
    // The message contains a pattern word to show that the layout does not expand it.
    k_debug->Info("100%level");
    DebugManager::GetDebug<Uploader>()->Warn("below its own level");
    EXPECT_EQ(testing::internal::GetCapturedStdout(), "[main] INFO  Veskar.Core.Debug.Downloader <100%level>\n");
    // The threshold belongs to the appender: the logger itself still reports Verbose as enabled.
    EXPECT_TRUE(k_debug->IsVerboseEnabled());
}

TEST(DebugManager, AFaultyConfigurationIsToldAndTheRestIsTaken) {
    TestWorld world;
    const std::string sound = Logging::DefaultConfigurations::GetDevelopmentDefault().BuildXml();
    DebugManager::Initialise(Replace(sound, "<root>", R"(<root><level value="LOUD"/><appender-ref ref="Pigeon"/>)"));
    k_debug->Info("still heard");
    DebugManager::Initialise(std::string("<logging"));

    world.ExpectError("no appender named \"Pigeon\"");
    world.ExpectError("unknown level \"LOUD\"");
    world.ExpectError("at byte");
    EXPECT_EQ(world.CountLogged("still heard"), 1);
}

TEST(DebugManager, AFailedAssertionLogsAndReturnsUnlessSilenced) {
    TestWorld world;
    k_debug->Assert().AreApproximatelyEqual(1, 1.000001f, "close enough");
    k_debug->Assert().IsNotNull(std::shared_ptr<int>(), "no file system");
    DebugManager::SetAssertProvider(true);
    k_debug->Assert().AreEqual(1, 2, "unheard");
    // Other builds expect no error here.
    if (IsDevelopmentBuild) world.ExpectError("no file system");
}

TEST(DebugManager, TheFirstTenBreadcrumbsWaitForAListener) {
    TestWorld world;
    for (int number = 0; number < 12; ++number) k_debug->LeaveBreadcrumb("{0}", number);

    Referable reporter;
    std::string trail;
    // Crumbs 0 to 9 go to the first listener as it subscribes, 10 and 11 are gone, and the second
    // listener hears just the later "x", which it adds as "X".
    DebugManager::SubscribeToBreadcrumbs(&reporter, [&](const std::string& crumb) { trail += crumb; });
    DebugManager::SubscribeToBreadcrumbs(&reporter, [&](const std::string& crumb) { trail += ToUpper(crumb); });
    k_debug->LeaveBreadcrumb("x");
    EXPECT_EQ(trail, "0123456789xX");
}

}  // namespace
}  // namespace Veskar::Core::Debug
