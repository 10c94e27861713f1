/*
 * Loads the shipped squad upgrades and checks that level lookups, display texts and the token
 * economy agree with one another. The fixture sets up a world with registered types and then loads
 * the medic, so the order of its two members matters. The last test goes through the whole list of
 * squad members instead.
 */
#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "engine/base/Casts.h"
#include "game/arena/troopers/SquadUpgradeData.h"
#include "game/arena/troopers/TrooperData.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

struct SquadUpgradeData : testing::Test {
    TestWorld world{{.Registrations = {RegisterAllTypes}}};
    const SquadMemberUpgradeData& medic = *Assets::Load<SquadMemberUpgradeData>("Data/SquadUpgrades/Medic");
};

TEST_F(SquadUpgradeData, LevelsCountFromOneAndStopAtTheEndsOfTheTrack) {
    // Levels off the track take the nearest cost, but below it no upgrades: level 0 costs 300 like
    // level 1 yet brings none, while level 10 gives the 6000 and the six upgrades of level 6.
    const struct {
        int Level, Gold;
        std::size_t Upgrades;
    } cases[] = {{-1, 300, 0}, {0, 300, 0}, {1, 300, 1}, {2, 800, 2}, {6, 6000, 6}, {10, 6000, 6}};
    for (const auto& [level, gold, upgrades] : cases) {
        EXPECT_EQ(medic.GetUpgradeCostForLevel(level), (UpgradeAmount{CurrencyType::Gold, gold})) << level;
        EXPECT_EQ(medic.GetAllUpgradesForLevel(level).size(), upgrades) << level;
    }
    // Data without levels must still give back a level that can be read.
    EXPECT_EQ(SquadMemberUpgradeData().GetUpgradeLevel(1).SquadUpgrade, nullptr);
}

TEST_F(SquadUpgradeData, TextsCountArenasAndLevelsAsThePlayerDoes) {
    EXPECT_EQ(medic.UnlockCondition->GetConditionText(), "Unlock Arena #2");
    EXPECT_EQ(medic.GetUpgradeLevel(3).UpgradeCondition->GetConditionText(),
              "Requires Lamp-bearer <color=#FFCE38>LVL 3</color>");
    EXPECT_THAT(medic.GetUpgradeLevel(1).SquadUpgrade->GetDisplayText(), testing::StartsWith("Damage +20"));
}

TEST_F(SquadUpgradeData, EveryTrooperEarnsTheTokenThatHisLevelsCostAndAllTogetherPayForTheLeader) {
    const auto& members =
        Assets::Load<SquadUpgradeGlobalData>(SquadUpgradeGlobalData::ResourcePath)->SquadMemberUpgrades;
    EXPECT_EQ(members.size(), Assets::LoadAll<TrooperData>("Data/Squads").size() + 1);

    int given = 0;
    int needed = 0;
    for (const SquadMemberUpgradeData* member : members) {
        // A member with another kind of target has no trooper to compare with, but his levels
        // still count below.
        if (const auto* target = As<TrooperDataUpgradeableTarget>(member->UpgradeTarget))
            EXPECT_EQ(target->TrooperData->TokenRewardType, member->GetTokenType()) << member->SquadId;
        for (const SquadUpgradeLevel& level : member->SquadLevels) {
            // What is given is summed over every member, the leader too; what is needed, over the
            // leader alone.
            given += level.UnlockRewardCurrencyAmount;
            if (member->IsLeader()) needed += level.RequiredSquadTokens;
        }
    }
    EXPECT_GE(given, needed);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Squads
