// How fast a career goes, by the curve in docs/balance.md. With SOAK=1 ten players come to the end of it, each with a
// chance of his own, and their table is printed; else one plays three runs.

#include <cstdio>

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/assets/Require.h"
#include "engine/base/Format.h"
#include "game/combat/hero/PlayerData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/GearAccountInventory.h"
#include "tests/career/Career.h"
#include "tests/support/Soak.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr int k_arenas = 8;
constexpr int k_players = 10;
constexpr int k_atOnce = 4;
constexpr int k_longestCareer = 200;

struct Milestone {
    float Runs = 0;  // after the first-time arena
    float Hours = 0;
    float Damage = 0;  // the hero's, once he has bought what he can
    float Health = 0;
};

/// What one player has to tell. All 0 where he has not come so far.
struct Story {
    Milestone Reached[k_arenas];  // the second arena first; the last is the end
    float FirstMerge = 0;         // this and the next three in runs
    float SixSlots = 0;
    float FirstRare = 0;
    float FirstEpic = 0;
    float ShareWon = 0;
    float MinutesWithoutEnergy = 0;
};

constexpr Story k_aim = {
    .Reached = {{1, 0.2f, 14, 180},
                {3, 0.3f, 21, 230},
                {7, 0.7f, 31, 350},
                {13, 1.3f, 44, 420},
                {21, 2.2f, 56, 570},
                {32, 3.5f, 72, 680},
                {49, 5.7f, 94, 840},
                {63, 7.8f, 107, 1070}},
    .FirstMerge = 1,
    .SixSlots = 7,
    .FirstRare = 10,
    .FirstEpic = 39,
    .ShareWon = 0.5f,
};

void NoteGear(GameAccount& account, float run, Story& story) {
    const auto note = [&](float& moment, bool isSo) {
        if (isSo && moment == 0) moment = run;
    };
    const auto gear = account.GearAccountInventory.LoadAccountGear();
    const auto owns = [&](GearQualityType quality) {
        return std::ranges::any_of(gear, [&](const auto& piece) { return piece->Quality >= quality; });
    };
    note(story.FirstMerge, owns(GearQualityType::Green));
    note(story.FirstRare, owns(GearQualityType::Blue));
    note(story.FirstEpic, owns(GearQualityType::Purple));
    note(story.SixSlots, std::ranges::count_if(gear, [](const auto& piece) { return piece->IsEquipped; }) == 6);
}

void Play(std::uint64_t seed, Story& story) {
    const Phone phone;
    Career career(phone, {.Seed = seed});
    float runs = 0, won = 0;
    career.PlayOneRun();
    career.SpendWhatItHas();
    for (int reached = 0; reached < k_arenas && runs < SoakSize(2, k_longestCareer);) {
        won += career.PlayOneRun().IsWon;
        career.SpendWhatItHas();
        NoteGear(career.Game().Account(), ++runs, story);

        if (career.Game().Account().ArenaAccountProgression.GetMaxUnlockedArena() == reached) continue;
        const auto& hero = *Assets::Require<GameTransitionData>(GameTransitionData::ResourcePath).PlayerData;
        story.Reached[reached++] = {runs, static_cast<float>(career.SecondsPlayed() / 3600), hero.BaseDamage.GetValue(),
                                    hero.MaxHealth.GetValue()};
    }
    story.ShareWon = won / runs;
    story.MinutesWithoutEnergy = static_cast<float>(career.SecondsWithoutEnergy() / 60);
}

/// A process holds one world, so the players sit in several, and write into memory that these share.
std::span<const Story> PlayTogether() {
    void* shared = mmap(nullptr, k_players * sizeof(Story), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    auto* stories = new (shared) Story[k_players];
    for (int first = 0; first < k_atOnce; ++first) {
        if (fork() != 0) continue;
        try {
            for (int player = first; player < k_players; player += k_atOnce) Play(player + 1, stories[player]);
        } catch (const std::exception& failure) {
            ADD_FAILURE() << failure.what();
        }
        std::fflush(stdout);
        _exit(testing::Test::HasFailure());
    }
    for (int status = 0; wait(&status) > 0;) EXPECT_EQ(status, 0) << "a career has failed";
    return {stories, k_players};
}

template <class Figure>
float Median(std::span<const Story> stories, Figure figure) {
    std::vector<float> values;
    for (const Story& story : stories) values.push_back(std::invoke(figure, story));
    std::ranges::sort(values);
    return (values[(values.size() - 1) / 2] + values[values.size() / 2]) / 2;
}

/// Prints a line of the table, and fails where the players are too far from the aim.
template <class Figure>
void Compare(const char* name, std::span<const Story> stories, Figure figure, float share, float margin = 0) {
    const float median = Median(stories, figure), aim = std::invoke(figure, k_aim);
    std::printf("| %-24s | %7.2f | %7.2f |\n", name, aim, median);
    EXPECT_NEAR(median, aim, std::max(margin, share * aim)) << name;
}

TEST(CareerCurve, IsMet) {
    if (!IsSoaking()) {
        Story story;
        Play(1, story);
        EXPECT_EQ(story.FirstMerge, 1);
        EXPECT_GT(story.Reached[0].Runs, 0);
        EXPECT_EQ(story.MinutesWithoutEnergy, 0);
        return;
    }
    const std::span<const Story> stories = PlayTogether();
    for (int arena = 0; arena < k_arenas; ++arena) {
        const auto compare = [&](const char* what, float Milestone::*figure, float share, float margin) {
            const std::string name =
                Format(arena + 1 < k_arenas ? "{0} at arena {1}" : "{0} at the end", what, arena + 2);
            const auto figureHere = [&](const Story& it) { return it.Reached[arena].*figure; };
            Compare(name.c_str(), stories, figureHere, share, margin);
        };
        compare("Runs", &Milestone::Runs, 0.5f, 3);
        compare("Hours", &Milestone::Hours, 0.5f, 0.3f);
        compare("Damage", &Milestone::Damage, 0.3f, 3);
        compare("Health", &Milestone::Health, 0.3f, 60);
    }
    Compare("First merge", stories, &Story::FirstMerge, 0, 1);
    Compare("Six slots", stories, &Story::SixSlots, 0, 4);
    Compare("First rare", stories, &Story::FirstRare, 0, 4);
    Compare("First epic", stories, &Story::FirstEpic, 0.4f);
    Compare("Share won", stories, &Story::ShareWon, 0.4f);
    Compare("Minutes without energy", stories, &Story::MinutesWithoutEnergy, 0);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
