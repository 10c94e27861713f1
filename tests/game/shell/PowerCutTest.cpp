// The plug is pulled at a step of the disk, and the game is started on each thing that this may leave. Some steps are
// tried as a rule; `SOAK=1 ./test PowerCut` tries them all.

#include <filesystem>
#include <set>

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/device/Lifecycle.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/mono/SceneMono.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/energy/EnergyService.h"
#include "game/economy/gear/GearService.h"
#include "game/progress/rewards/ArenaRewardsService.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "game/screens/popups/CurrencySpendConfirmationService.h"
#include "tests/support/Follows.h"
#include "tests/support/ListedOffers.h"
#include "tests/support/Soak.h"
#include "tests/support/shell/Belongings.h"
#include "tests/support/shell/PhoneDisk.h"

namespace Veskar::Mirel::Game {
namespace {

std::string HoldingsOf(GameAccount& account) {
    return Format("{0}, {1} energy, {2} adverts, {3}", Join(BelongingsOf(account), ", "),
                  account.Inventory.GetQuantity(CurrencyType::Energy),
                  account.Ints().GetValueOrDefault("energy_ad_watches_today"),
                  account.Strings().GetValueOrDefault("shop_purchases"));
}

/// Starts on every outcome of the cut, first without a network and then with the cloud as it was left.
void CollectHoldings(const PhoneDisk& disk, const Phone& phone, const char* state, std::set<std::string>& found) {
    disk.ForEachOutcomeOfAPowerCut([&](const std::string& folder, IDisk& survivor) {
        const Phone afterwards;
        std::filesystem::copy(phone.Cloud->Path(), afterwards.Cloud->Path());
        for (const bool hasNetwork : {false, true}) {
            Launch game(
                afterwards,
                {.Later = TimeSpan::FromHours(1), .HasNetwork = hasNetwork, .Folder = folder, .Disk = &survivor});
            game.AllowAnyLog();
            ASSERT_TRUE(game.Reaches(state)) << game.LogText();
            found.insert(HoldingsOf(game.Account()));
        }
    });
}

TEST(PowerCut, InTheFirstLaunchLeavesAGameThatStartsWithAWholeNewAccount) {
    std::set<std::string> found;
    std::string uncut;
    for (int step = 0; uncut.empty(); step += SoakSize(11, 1)) {
        SCOPED_TRACE(step);
        const Phone phone;
        PhoneDisk disk;
        disk.GoWrongAt(step, DiskFault::Stops);
        {
            Launch game(phone, disk.Use());
            game.AllowAnyLog();
            const bool isIn = !Lifecycle::IsQuitRequested() && game.Reaches("FSFtueTransition", 5);
            if (isIn && !disk.HasGoneWrong()) uncut = HoldingsOf(game.Account());
        }
        CollectHoldings(disk, phone, "FSFtueTransition", found);
        ASSERT_LT(step, 1000);
    }
    EXPECT_THAT(found, testing::ElementsAre(uncut));
}

/// As the screen of an action on gear does.
void SaveGear(Launch& game) {
    AppService<GearService>()->SaveExistingGear();
    game.Account().RequestSave(true, true);
}

void ClaimPrize(Launch&) {
    Shop::FindOffer(*AppService<Shop::ShopService>(), "prize_1")->ProcessShopOfferPurchaseAttempt();
}

/// The run lends its stack to the popup that asks.
void BuyAndConfirm(Launch& game, const std::string& itemId, int gems) {
    ASSERT_TRUE(game.Reaches("FSGame"));
    game.Place(R"({"Template": "Prefabs/UI/CurrencyPurchaseConfirmationPopup"})");
    AppService<Shop::CurrencySpendConfirmationService>()->SetFlowStack(
        &Framework::Flow::Mono::SceneMono::Instance()->Stack());
    const int held = game.Account().Inventory.GetQuantity(CurrencyType::Gem);

    Shop::FindOffer(*AppService<Shop::ShopService>(), itemId)->ProcessShopOfferPurchaseAttempt();
    ASSERT_TRUE(Follows(game, "wait FSCurrencyPurchaseConfirmationPopup \n tap Purchase \n wait FSGame"));
    EXPECT_EQ(game.Account().Inventory.GetQuantity(CurrencyType::Gem), held - gems);
}

void BuyChest(Launch& game) {
    BuyAndConfirm(game, "pearl_chest", 120);
}

void BuyGoldWithBonus(Launch& game) {
    BuyAndConfirm(game, "gold_barrel", 20);
}

void AttemptRefill(const auto& offer) {
    offer->AttemptPurchase(
        [](int amount) { AppService<Energy::EnergyService>()->AddEnergy(amount, CurrencyChangeReason::Award); },
        [](auto&&...) { ADD_FAILURE(); }, {CurrencyChangeReason::Spend, "Test"});
}

void RefillEnergy(Launch&) {
    AttemptRefill(AppService<Energy::EnergyService>()->GetCurrencySpendOffer());
}

void WatchForEnergy(Launch& game) {
    ASSERT_TRUE(game.Reaches("FSGame"));
    auto& energy = *AppService<Energy::EnergyService>();
    AttemptRefill(energy.GetAdWatchOffer());
    ASSERT_TRUE(game.RunUntil([&] { return energy.GetCurrentEnergy() > energy.MaxEnergy(); }, 10));
}

void LevelUpGear(Launch& game) {
    const GearPiece weapon = AppService<GearService>()->GetEquippedGear(GearPieceType::Weapon);
    EXPECT_TRUE(AppService<GearService>()->TryLevelUpGearPiece(*weapon.State, *weapon.Data));
    SaveGear(game);
}

void MergeGear(Launch& game) {
    std::vector<GearPiece> used;
    AppService<GearService>()->GetGearMergeProvider().MergeAllGear(used);
    SaveGear(game);
}

void LevelUpLeader(Launch& game) {
    SquadUpgradeService& squad = *AppService<SquadUpgradeService>();
    for (const auto& [data, state] : squad.GetAllAvailableSquads()) {
        if (data->IsLeader()) EXPECT_TRUE(squad.TryUpgradeSquadMember(*data, *state));
    }
    game.Account().RequestSave(true, true);
}

void WinARun(Launch& game) {
    ASSERT_TRUE(game.Reaches("FSGame"));
    AppService<ArenaRewardsService>()->AddCurrencyReward(CurrencyType::Gold, 77);
    game.WinRun();
}

void SaveWithGems(const Phone& phone, const LaunchSettings& settings, int gems) {
    Launch game(phone, settings);
    game.AllowAnyLog();
    ASSERT_TRUE(game.Reaches(gems == 1 ? "FSFtueTransition" : "FSTransitionScreen"));
    game.Account().ArenaAccountProgression.CompleteArena(1);
    game.Account().Inventory.SetQuantity(CurrencyType::Gem, gems, CurrencyTransactionInfo(CurrencyChangeReason::Award));
    game.Await(game.Account().RequestSave(true, true));
}

TEST(PowerCut, WhileTheStartMergesTwoPhonesSavesLeavesOneOfThem) {
    std::set<std::string> found;
    std::string before;
    std::string after;
    for (int step = 3; after.empty(); step += SoakSize(10, 1)) {
        SCOPED_TRACE(step);
        const Phone phone;
        PhoneDisk disk;
        SaveWithGems(phone, disk.Use(), 1);
        const Phone other(phone);
        std::filesystem::copy(disk.Folder(), other.Data.Path(), std::filesystem::copy_options::recursive);
        SaveWithGems(phone, disk.Use({.Later = TimeSpan::FromMinutes(1), .HasNetwork = false}), 2);
        SaveWithGems(other, {.Later = TimeSpan::FromMinutes(2)}, 3);
        {
            Launch game(phone, disk.Use({.Later = TimeSpan::FromMinutes(3)}));
            game.AllowAnyLog();
            ASSERT_TRUE(game.Reaches("FSLoadSave"));
            before = HoldingsOf(game.Account());
            disk.GoWrongAt(step, DiskFault::Stops);
            ASSERT_TRUE(game.Reaches("FSTransitionScreen"));
            if (!disk.HasGoneWrong()) {
                EXPECT_TRUE(game.TimeOf.contains("FSConflictRecovery"));
                after = HoldingsOf(game.Account());
            }
        }
        CollectHoldings(disk, phone, "FSTransitionScreen", found);
    }
    EXPECT_NE(before, after);
    EXPECT_THAT(found, testing::UnorderedElementsAre(before, after));
}

struct CutAction {
    const char* Name;
    void (*Do)(Launch&);
};

/// Two arenas on, with some of everything and three pieces alike.
void BecomeWealthy(Launch& game) {
    ASSERT_TRUE(game.Reaches("FSFtueTransition"));
    game.Account().ArenaAccountProgression.CompleteArena(1);
    for (const CurrencyType type : {CurrencyType::WeaponBluePrint, CurrencyType::LeaderToken})
        game.Account().Inventory.SetQuantity(type, 9, CurrencyTransactionInfo(CurrencyChangeReason::Award));
    game.Account().Inventory.SetQuantity(CurrencyType::Gem, 200, CurrencyTransactionInfo(CurrencyChangeReason::Award));
    GearService& gear = *AppService<GearService>();
    for (int piece = 0; piece < 3; ++piece)
        gear.AddGear({GearPiece::Create(*gear.GetGearPieceDataById("waders"), GearQualityType::Grey, 1)});
    SaveGear(game);
    game.Run(1);
}

using PowerCutDuring = testing::TestWithParam<CutAction>;

TEST_P(PowerCutDuring, LeavesWhatWasThereBeforeOrAfter) {
    std::set<std::string> found;
    std::string before;
    std::string after;
    for (int step = 0; after.empty(); step += SoakSize(5, 1)) {
        SCOPED_TRACE(step);
        const Phone phone;
        PhoneDisk disk;
        {
            Launch game(phone, disk.Use());
            BecomeWealthy(game);
        }
        {
            Launch game(phone, disk.Use());
            game.AllowAnyLog();
            ASSERT_TRUE(game.Reaches("FSTransitionScreen"));
            before = HoldingsOf(game.Account());

            disk.GoWrongAt(step, DiskFault::Stops);
            GetParam().Do(game);
            game.RunFrames(5);  // for the cloud's answer
            if (!disk.HasGoneWrong()) after = HoldingsOf(game.Account());
        }
        CollectHoldings(disk, phone, "FSTransitionScreen", found);
    }
    EXPECT_THAT(found, testing::UnorderedElementsAre(before, after));
}

const CutAction k_cutActions[] = {
    {"APrize", ClaimPrize},    {"APaidChest", BuyChest},           {"APaidBonus", BuyGoldWithBonus},
    {"ARefill", RefillEnergy}, {"AWatchedRefill", WatchForEnergy}, {"AGearLevel", LevelUpGear},
    {"AMerge", MergeGear},     {"ASquadLevel", LevelUpLeader},     {"AReward", WinARun}};

INSTANTIATE_TEST_SUITE_P(, PowerCutDuring, testing::ValuesIn(k_cutActions),
                         [](const auto& action) { return action.param.Name; });

}  // namespace
}  // namespace Veskar::Mirel::Game
