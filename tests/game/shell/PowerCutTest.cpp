// The plug is pulled at a step of the disk, and the game is started on each thing that this may leave. Some steps are
// tried as a rule; `SOAK=1 ./test PowerCut` tries them all.

#include <filesystem>
#include <set>

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/device/Lifecycle.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/energy/EnergyService.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/shop/ShopData.h"
#include "game/economy/shop/ShopOffer.h"
#include "game/economy/shop/ShopService.h"
#include "game/progress/rewards/ArenaRewardsService.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "tests/game/shell/Launch.h"
#include "tests/support/FaultyDisk.h"

namespace Veskar::Mirel::Game {
namespace {

int StrideOf(int usual) {
    return std::getenv("SOAK") ? 1 : usual;
}

struct PhoneDisk : FaultyDisk {
    /// The system makes this folder, not the game.
    PhoneDisk() {
        EXPECT_FALSE(MakeFolder(Folder() + "/saves"));
        EXPECT_FALSE(Flush(Folder()));
    }

    LaunchSettings Use() { return {.Folder = Folder(), .Disk = this}; }
};

std::string HoldingsOf(GameAccount& account) {
    std::string text = Format("arena {0}, leader {1}", account.ArenaAccountProgression.GetMaxUnlockedArena(),
                              account.SquadUpgradeState.GetSquadIdLevelOrDefault("leader"));
    for (const CurrencyType type : EnumValues<CurrencyType>())
        text += Format(", {0}", account.Inventory.GetQuantity(type));
    for (const auto& piece : account.GearAccountInventory.LoadAccountGear())
        text += Format(", {0} {1} {2}", piece->GearId, piece->Quality, piece->Level);
    return text;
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
    for (int step = 0; uncut.empty(); step += StrideOf(11)) {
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
    Shop::ShopService& shop = *AppService<Shop::ShopService>();
    const auto* packs = As<Shop::PackSectionModel>(shop.GetShopDataModel().Sections->front());
    for (const auto& offer : shop.GetValidPackOffers(packs->Packs)) {
        if (offer->ItemId() == "prize_1") offer->ProcessShopOfferPurchaseAttempt();
    }
}

void RefillEnergy(Launch&) {
    auto& energy = *AppService<Energy::EnergyService>();
    energy.GetCurrencySpendOffer()->AttemptPurchase(
        [&](int amount) { energy.AddEnergy(amount, CurrencyChangeReason::Award); }, [](auto&&...) { ADD_FAILURE(); },
        {CurrencyChangeReason::Spend, "Test"});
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
    for (int step = 0; after.empty(); step += StrideOf(5)) {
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

const CutAction k_cutActions[] = {{"APurchase", ClaimPrize},      {"ARefill", RefillEnergy},
                                  {"AGearLevel", LevelUpGear},    {"AMerge", MergeGear},
                                  {"ASquadLevel", LevelUpLeader}, {"AReward", WinARun}};

INSTANTIATE_TEST_SUITE_P(, PowerCutDuring, testing::ValuesIn(k_cutActions),
                         [](const auto& action) { return action.param.Name; });

}  // namespace
}  // namespace Veskar::Mirel::Game
