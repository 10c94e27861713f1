#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "game/arena/troopers/TrooperData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "tests/support/AccountWorld.h"
#include "tests/support/game/KeptEvents.h"

namespace Veskar::Mirel::Game::Squads::Upgrades {
namespace {

using enum CurrencyType;

/// The shipped squad, opened as the menu opens it.
struct SquadUpgrades : testing::Test {
    SquadUpgrades() { Open(); }

    void Open() {
        modifiers.ClearAllStatModifiers();
        service.emplace(squad, *world.Accounts, modifiers, events);
    }
    const SquadMember& Member(std::string_view id) const {
        return *std::ranges::find(service->GetAllAvailableSquads(), id, [](auto& it) { return it.Data->SquadId; });
    }
    bool CanBuy(std::string_view id) const {
        return service->CanUpgradeSquadMember(*Member(id).Data, *Member(id).State);
    }
    bool Buy(std::string_view id) { return service->TryUpgradeSquadMember(*Member(id).Data, *Member(id).State); }
    void BeRich() {
        for (const CurrencyType currency : EnumValues<CurrencyType>()) world.Set(currency, 1'000'000);
    }
    static SquadUpgradeLevel& BurnerLevel(int level) {
        return Assets::Load<SquadMemberUpgradeData>("Data/SquadUpgrades/Burner")->SquadLevels[level - 1];
    }

    AccountWorld world{{.Registrations = {RegisterAllTypes}}};
    SquadUpgradeGlobalData& squad = *Assets::Load<SquadUpgradeGlobalData>(SquadUpgradeGlobalData::ResourcePath);
    Stats::StatModifierSystem& modifiers = Stats::StatModifierSystem::GetInstance();
    KeptEvents events;
    std::optional<SquadUpgradeService> service;
};

TEST_F(SquadUpgrades, ALevelTakesGoldAndTokensAndGivesItsStatAndItsReward) {
    const auto& damage = Assets::Load<TrooperData>("Data/Squads/Burner")->Damage;
    damage.Initialise();
    world.Set(Gold, 800);
    world.Set(BurnerToken, 7);

    ASSERT_TRUE(Buy("burner"));
    EXPECT_EQ(world.Quantity(Gold), 500);
    EXPECT_EQ(Member("burner").State->TokenAmount, 2);
    EXPECT_EQ(Member("burner").State->Level, 1);
    EXPECT_EQ(Member("leader").State->TokenAmount, 1);
    EXPECT_FLOAT_EQ(damage.GetValue(), 12);
    ASSERT_TRUE(Buy("leader"));
    EXPECT_EQ(world.Accounts->Saves, 0);

    ASSERT_EQ(events.Properties.size(), 2u);
    EXPECT_EQ(events.Properties[0]["context"].Text(), "squad_upgrade");
    EXPECT_EQ(events.Properties[0]["purchase"].Text(), "upgraded: Burner");
    EXPECT_EQ(events.Properties[0]["currency_spent"].AsInteger(), -300);
    EXPECT_EQ(events.Properties[0]["squad_member_tokens_spent"].Text(), "BurnerToken:-5");
    EXPECT_EQ(events.Properties[1]["squad_member_tokens_spent"].Text(), "0");
    EXPECT_EQ(events.Properties[1]["squad_leader_tokens_spent"].AsInteger(), -1);
}

TEST_F(SquadUpgrades, ARefusalChangesNothing) {
    const std::pair<const char*, std::function<void(SquadUpgradeLevel&)>> obstacles[] = {
        {"gold", [](auto& level) { level.UpgradeCurrencyCost = 301; }},
        {"tokens", [](auto& level) { level.RequiredSquadTokens = 6; }},
        {"price and tokens from one purse", [](auto& level) { level.UpgradeCurrencyType = BurnerToken; }},
        {"no condition", [](auto& level) { level.UpgradeCondition.reset(); }},
        {"no arena yet", [](auto& level) { level.UpgradeCondition = std::make_unique<RequiredArenaIndexCondition>(); }},
        {"no provider", [](auto& level) { level.SquadUpgrade.reset(); }},
        {"no weapon", [](auto& level) { level.SquadUpgrade = std::make_unique<WeaponUpgradeProvider>(); }},
    };
    world.Set(Gold, 300);
    world.Set(BurnerToken, 5);
    for (const auto& [name, spoil] : obstacles) {
        SCOPED_TRACE(name);
        BurnerLevel(1) = {.RequiredSquadTokens = 5,
                          .UpgradeCondition = std::make_unique<NoCondition>(),
                          .UpgradeCurrencyType = Gold,
                          .UpgradeCurrencyCost = 5,
                          .SquadUpgrade = std::make_unique<StatUpgradeProvider>()};
        ASSERT_TRUE(CanBuy("burner"));
        spoil(BurnerLevel(1));

        world.ExpectWarning("[Squad] Unable to Level up Squad Member");
        EXPECT_FALSE(Buy("burner"));
        EXPECT_EQ(world.Quantity(Gold) + world.Quantity(BurnerToken), 305);
        EXPECT_EQ(Member("burner").State->Level, 0);
    }
    EXPECT_TRUE(events.Properties.empty());
}

TEST_F(SquadUpgrades, ArenasUnlockTroopersAndTheLeaderTheirThirdLevel) {
    BeRich();
    EXPECT_TRUE(Member("burner").State->IsUnlocked);
    EXPECT_FALSE(Member("leader").State->IsUnlocked);
    EXPECT_FALSE(Member("medic").State->IsUnlocked);

    world.Account().ArenaAccountProgression.CompleteArena(0);
    ASSERT_TRUE(Buy("burner") && Buy("burner") && Buy("leader"));
    EXPECT_TRUE(Member("medic").State->IsUnlocked);
    EXPECT_FALSE(Member("shotgunner").State->IsUnlocked);
    EXPECT_FALSE(CanBuy("burner"));
    ASSERT_TRUE(Buy("leader"));
    EXPECT_TRUE(CanBuy("burner"));
}

TEST_F(SquadUpgrades, EveryShippedLevelCanBeBoughtAndAfterARestartARunGetsThemAll) {
    BeRich();
    world.Account().ArenaAccountProgression.CompleteArena(5);
    for (const auto& [data, state] : service->GetAllAvailableSquads()) {
        while (CanBuy(data->SquadId)) ASSERT_TRUE(Buy(data->SquadId));
        EXPECT_EQ(state->Level, data->GetMaxLevel()) << data->SquadId;
    }
    const Stat& health = Assets::Load<TrooperData>("Data/Squads/Burner")->MaxHealth;
    EXPECT_FLOAT_EQ(health.GetValue(), 300);  // his own 30 %, and twice the leader's 10 %

    world.Save();
    world.Restart();
    Open();
    GameTransitionData run;
    service->FillTransitionData(run);
    service.reset();

    EXPECT_FLOAT_EQ(health.GetValue(), 300);
    EXPECT_EQ(run.MaxSquadSize.GetValue(), 6);
    ASSERT_GT(run.SquadMemberUpgrades.size(), 1u);
    EXPECT_EQ(run.SquadMemberUpgrades[1].Trooper->Name(), "Burner");
    EXPECT_EQ(run.SquadMemberUpgrades[1].State->Level, 6);
}

TEST_F(SquadUpgrades, LoadingGivesAbilitiesAndWeaponsAndPassesOverALevelThatHasLostItsProvider) {
    BeRich();
    ASSERT_TRUE(Buy("leader") && Buy("leader") && Buy("burner") && Buy("burner") && Buy("burner"));
    auto ability = std::make_unique<DefaultAbilityProvider>();
    ability->AbilityUnlock = 2;
    auto weapon = std::make_unique<WeaponUpgradeProvider>();
    WeaponData* flare = weapon->Weapon = Assets::Load<WeaponData>("Data/Weapons/Flare");
    BurnerLevel(1).SquadUpgrade.reset();
    BurnerLevel(2).SquadUpgrade = std::move(ability);
    BurnerLevel(3).SquadUpgrade = std::move(weapon);

    world.ExpectError("upgradeProvider");
    Open();
    EXPECT_THAT(Member("burner").State->UnlockedAbilities, testing::ElementsAre(2));
    EXPECT_EQ(Member("burner").State->WeaponUpgrade, flare);
}

TEST_F(SquadUpgrades, ALoadFollowsAReplacedAccountAndEarlierStatesBuyNothing) {
    const SquadMember earlier = Member("burner");
    world.SwapAccount();
    service->LoadExistingUpgrades(true);
    BeRich();
    EXPECT_EQ(Member("burner").State->TokenAmount, world.Quantity(BurnerToken));

    world.ExpectWarning("Unable to Level up");
    EXPECT_FALSE(service->TryUpgradeSquadMember(*earlier.Data, *earlier.State));
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Squads::Upgrades
