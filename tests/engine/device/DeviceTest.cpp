/*
 * Checks what the engine learns from the device: folders, languages, uptime, links, memory, and
 * the pause and quit states. A TestWorld starts headless, and some tests change Device::Settings()
 * to see the behaviour with a window or with a handler of their own.
 */
#include <filesystem>

#include "engine/device/Device.h"
#include "engine/device/Hardware.h"
#include "engine/device/Lifecycle.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

TEST(Device, WithoutADataFolderSavesGoWithTheWorld) {
    std::string saves;
    {
        TestWorld world;
        saves = Device::SaveFolder();
        EXPECT_TRUE(std::filesystem::is_directory(saves));
        EXPECT_NE(Device::CacheFolder(), saves);
    }
    EXPECT_FALSE(std::filesystem::exists(saves));
}

TEST(Device, ReadsLanguageTagsOfEveryForm) {
    // Case is brought to one form, language low, script capitalised and region high, and the
    // encoding or modifier is cut off. C and POSIX name no language.
    const std::pair<const char*, std::optional<Locale>> cases[] = {
        {"de", Locale{"de"}},
        {"pt_BR.UTF-8", Locale{"pt", "", "BR"}},
        {"ZH-hant-tw", Locale{"zh", "Hant", "TW"}},
        {"es-419", Locale{"es", "", "419"}},
        {"de_DE@euro", Locale{"de", "", "DE"}},
        {"C.UTF-8", std::nullopt},
        {"POSIX", std::nullopt},
        {"", std::nullopt},
    };
    for (const auto& [tag, expected] : cases) EXPECT_EQ(Locale::Parse(tag), expected) << tag;
}

TEST(Device, OnlyAWindowAsksTheSystemForLanguages) {
    TestWorld world;
    // Headless, these variables are ignored. With a window LANGUAGE is read, and the second fr_CA
    // is dropped as a duplicate.
    setenv("LANGUAGE", "fr_CA:ja:fr_CA", 1);
    setenv("LC_ALL", "C", 1);
    EXPECT_THAT(Device::PreferredLocales(), testing::ElementsAre(Locale{"en", "", "US"}));

    Device::Settings().IsHeadless = false;
    EXPECT_THAT(Device::PreferredLocales(), testing::ElementsAre(Locale{"fr", "", "CA"}, Locale{"ja"}));

    Device::Settings().Languages = {"ko"};
    EXPECT_THAT(Device::PreferredLocales(), testing::ElementsAre(Locale{"ko"}));
}

TEST(Device, HeadlessUptimeFollowsTheVirtualClockThroughPausesAndChangesOfDate) {
    TestWorld world;
    const std::int64_t before = Device::UptimeSeconds().value();
    world.Run(2.1);
    Clock::SetUtcNow(Clock::UtcNow().AddDays(3));
    Lifecycle::SetPaused(true);
    world.Run(3);
    // 2.1 and 3 seconds make 5 whole ones; the three days come from setting the date and do not
    // count, the paused time does.
    EXPECT_EQ(Device::UptimeSeconds(), before + 5);
}

TEST(Device, OpensOnlyWebAndMailLinksAndLogsNoQuery) {
    TestWorld world;
    Device::OpenLink("https://example.com/help?token=secret");
    EXPECT_EQ(world.LogText(), "Opening https://example.com/help\n");

    std::vector<std::string> opened;
    Device::Settings().OpenLink = [&](const std::string& address) { opened.push_back(address); };
    // The scheme decides, in either case of letters, and an accepted address is handed on
    // unchanged, spaces and semicolon included.
    for (const char* link : {"mailto:?subject=a; rm b", "file:///bin/sh", "/bin/sh", "--help", "HTTP://example.com"})
        Device::OpenLink(link);
    EXPECT_THAT(opened, testing::ElementsAre("mailto:?subject=a; rm b", "HTTP://example.com"));
    world.ExpectWarning("Not a link that may be opened");
}

TEST(Device, MeasuresMemoryAndProcessors) {
    const MemoryUse memory = MemoryUse::Measure();
    EXPECT_GT(memory.Resident, 1 << 20);
    EXPECT_GE(memory.PeakResident, memory.Resident);
    EXPECT_GT(Hardware::Measure().ProcessorCount, 0);
}

TEST(Lifecycle, TellsOnlyChangesAndKeepsTheFirstExitCode) {
    TestWorld world;
    std::vector<bool> told;
    Lifecycle::OnPause().Subscribe([&](bool isPaused) { told.push_back(isPaused); });
    // The first false changes nothing, as the world is not paused at the start, and neither does
    // the second true.
    for (const bool isPaused : {false, true, true, false}) Lifecycle::SetPaused(isPaused);
    EXPECT_THAT(told, testing::ElementsAre(true, false));

    Lifecycle::Quit(3);
    Lifecycle::Quit();
    EXPECT_EQ(Lifecycle::ExitCode(), 3);
}

}  // namespace
}  // namespace Orvane
