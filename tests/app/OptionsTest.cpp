#include "app/Options.h"
#include "engine/base/Text.h"
#include "tests/support/TestWorld.h"

namespace Veskar::App {
namespace {

Options Parse(std::string_view line) {
    return ParseOptions(Split(line, ' '));
}

TEST(Options, LeaveOtherWordsToTheGame) {
    const Options options = Parse("-replay --headless one.json --size 300x200 --set timezone=-90 two");
    EXPECT_THAT(options.StandIns.Arguments, testing::ElementsAre("-replay", "one.json", "two"));
    EXPECT_EQ(options.Size, Vector2Int(300, 200));
    EXPECT_EQ(options.ZoneOffset, TimeSpan::FromMinutes(-90));
}

TEST(Options, KnowHelpByItsShortNameToo) {
    EXPECT_TRUE(Parse("--headless -h").WantsHelp);
}

TEST(Options, FillTheTableOfHosts) {
    if (!IsDevelopmentBuild) GTEST_SKIP() << "Builds for players have no table of hosts.";
    const Options options = Parse("--set host=API.example.com=127.0.0.1:8080 --set host=ws.example.com=[::1]:80");
    EXPECT_THAT(options.Net.Hosts.at("api.example.com"), testing::FieldsAre("127.0.0.1", 8080, false));
    EXPECT_THAT(options.Net.Hosts.at("ws.example.com"), testing::FieldsAre("::1", 80, false));
}

TEST(Options, GiveADebugMenuOnlyToDevelopmentBuildsThatAskForIt) {
    EXPECT_FALSE(Parse("--headless").HasDebugMenu);
    EXPECT_FALSE(Parse("--set debugmenu=off").HasDebugMenu);
    if (IsDevelopmentBuild)
        EXPECT_TRUE(Parse("--set debugmenu=on").HasDebugMenu);
    else
        EXPECT_THROW(Parse("--set debugmenu=on"), OptionError);
}

TEST(Options, RefuseWhatIsWrongInOneLineThatNamesIt) {
    const std::pair<const char*, const char*> cases[] = {
        {"--headles", "\"--headles\""},
        {"--scene", "--scene needs a value"},
        {"--data --headless", "--data needs a value"},
        {"--seed 1.5", "--seed: expected a whole number"},
        {"--seconds -1", "--seconds: expected"},
        {"--seconds NaN", "--seconds: expected"},
        {"--size 720", "720x1280"},
        {"--size 0x10", "720x1280"},
        {"--size 99999x10", "720x1280"},
        {"--every 2", "--pictures"},
        {"--pictures here --every 0", "--every: expected"},
        {"--input /no/such/file", "/no/such/file"},
        {"--input /", "--input: expected"},
        {"--set", "NAME=VALUE"},
        {"--set colour=red", "\"colour\""},
        {"--set date", "--set date needs a value"},
        {"--set date=2025-02-30", "--set date: expected"},
        {"--set timezone=900", "--set timezone: expected"},
        {"--set domain=https://example.com", "--set domain: expected"},
        {"--set frame=0", "--set frame: expected"},
        {"--set language=en,12", "--set language: expected"},
        {"--set debugmenu=yes", "on, off"},
        {"--set reachability=wifi", "none, carrier, local"},
        {"--set host=a.example.com=127.0.0.1", "--set host: "},
        {"--set host=a.example.com/x=127.0.0.1:80", "--set host: "},
    };
    for (const auto& test : cases) {
        const auto isClear = testing::AllOf(testing::HasSubstr(test.second), testing::Not(testing::HasSubstr("\n")));
        EXPECT_THAT([&] { Parse(test.first); }, testing::ThrowsMessage<OptionError>(isClear)) << test.first;
    }
}

}  // namespace
}  // namespace Veskar::App
