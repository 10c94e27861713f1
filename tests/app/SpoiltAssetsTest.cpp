// Plays the game with one slip in one of its files, each in a process of its own. A few are tried as a rule;
// `SOAK=1 ./test SpoiltAssets` tries them all.

#include <iostream>
#include <map>

#include <unistd.h>

#include "app/AllTypes.h"
#include "engine/assets/Require.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "game/combat/hero/PlayerData.h"
#include "game/shell/StartupSettings.h"
#include "qa/autoplayer/AutobotService.h"
#include "tests/app/Slips.h"
#include "tests/support/Soak.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr int k_shares = 48;
constexpr int k_flood = 100;                // equal complaints
constexpr unsigned k_longestProcess = 120;  // real seconds
constexpr double k_longestRun = 1500;       // with all its popups
constexpr double k_lookAtTheStart = 15;
constexpr double k_lookAtAScene = 60;

bool IsScene(const Slip& slip) {
    return slip.File.starts_with("Scenes/");
}

/// What is wrong with how the game plays; empty if nothing is.
std::string FaultOf(const Slip& slip, const LaunchSettings& run, std::string& log) {
    const Phone phone;
    Launch game(phone, run);
    game.AllowAnyLog();

    std::string flood;
    std::map<std::string, int> complaints;
    Log::OnWritten().Subscribe([&](const LogEntry& entry) {
        if (entry.Level != LogLevel::Log && ++complaints[entry.Message] == k_flood) flood = entry.Trace;
    });
    const auto comesTo = [&](std::initializer_list<std::string_view> states, double seconds) {
        const auto hasCome = [&] { return std::ranges::find_first_of(game.Path, states) != game.Path.end(); };
        return game.PlaysUntil([&] { return !flood.empty() || hasCome(); }, seconds);
    };

    bool ends = true;
    if (run.Arena.empty()) {
        comesTo({}, run.Scene == StartupSceneName ? k_lookAtTheStart : k_lookAtAScene);
    } else {
        auto& hero = Assets::Require<PlayerData>(PlayerData::DefaultPath);
        hero.MaxHealth = Stat(1e5f);
        hero.ExperienceMultiplier = Stat(10);  // so that he is soon offered whatever there is
        Autobot::AutobotService::Launch(/*autoPickRandomSkills=*/true).CallsTroopers = true;
        comesTo({"FSTransitionScreen", "FSMainMenu"}, k_lookAtTheStart);
        Global<StartupSettings>().ArenaPath.clear();  // no other run after this one
        ends = comesTo({"FSMainMenu"}, k_longestRun);
    }
    log = game.LogText();
    if (!flood.empty()) return "flooded by " + flood;
    // A scene cannot go on without what its root needs.
    return ends || IsScene(slip) ? "" : "it stands still on \"" + game.TopState() + '"';
}

enum class Loader { MustTell, MayTell };

/// Ends the process: with 0 if the game stood it.
[[noreturn]] void PlayWith(const Slip& slip, const LaunchSettings& run, Loader loader) {
    alarm(k_longestProcess);
    std::string log;
    std::string fault = FaultOf(slip, run, log);

    // A run does not meet everything: a template also has to stand being shown on its own.
    TestWorld world({.Registrations = {RegisterAllTypes}});
    world.AllowAnyLog();
    Assets::AddFile(slip.File + ".json", slip.Content);
    const auto* file = Assets::Load<Template>(slip.File);
    if (file && !IsScene(slip)) {
        file->Instantiate({.Active = true});
        world.RunFrames(3);
    }
    log += world.LogText();
    if (loader == Loader::MustTell && !Contains(log, Format("assets/{0}.json:{1}: ", slip.File, slip.Line)))
        fault += "nothing was told of it";

    std::cerr << fault;
    std::_Exit(fault.empty() ? 0 : 1);
}

class SpoiltAssets : public testing::TestWithParam<int> {
protected:
    /// Takes those of this share, and one in so many unless soaking.
    Slips::Filter Share(int oneInAsARule) const {
        const int oneIn = SoakSize(oneInAsARule, 1);
        return [=, count = 0, first = GetParam() * oneIn]() mutable { return count++ % (k_shares * oneIn) == first; };
    }
    void ExpectSoundPlay(const std::vector<Slip>& slips, Loader loader) const {
        EXPECT_FALSE(slips.empty());
        for (const Slip& slip : slips) {
            EXPECT_EXIT(PlayWith(slip, All.RunWith(slip), loader), testing::ExitedWithCode(0), "")
                << slip.File << ':' << slip.Line << ": " << slip.What;
        }
    }

    const Slips All;
};

TEST_P(SpoiltAssets, AreToldWithFileAndLineWhenMisspelt) {
    ExpectSoundPlay(All.Misspelt(Share(131)), Loader::MustTell);
}

TEST_P(SpoiltAssets, LetTheRunEndInTheMenuWithoutAMemberOrItsSense) {
    ExpectSoundPlay(All.WithoutSense(Share(45)), Loader::MayTell);
}

INSTANTIATE_TEST_SUITE_P(Share, SpoiltAssets, testing::Range(0, k_shares));

}  // namespace
}  // namespace Veskar::Mirel::Game
