#include "game/combat/weapons/data/WeaponData.h"
#include "tests/game/economy/gear/GearWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using testing::ElementsAre;

struct OwnedGear : testing::Test, GearWorld, Referable {
    float Health() const { return HeroData.MaxHealth.GetValue(); }
    std::string WeaponName() const { return HeroData.GetEquippedPrimaryWeapon()->Name; }
};

TEST_F(OwnedGear, APieceTakesTheSlotAndTheBonusOfTheOneBefore) {
    const GearPiece coat = Wear("oilskin", Blue, 5);
    EXPECT_FLOAT_EQ(Health(), (100 + 60 + 4 * 10) * 1.05f);
    EXPECT_FLOAT_EQ(HeroData.HealthRegen.GetValue(), 0.002f);

    int changes = 0;
    Gear->OnGearInventoryChanged.Subscribe(this, [&] { ++changes; });
    const GearPiece jersey = Wear("striped_jersey");
    EXPECT_EQ(changes, 2);
    EXPECT_FLOAT_EQ(Health(), 110);
    EXPECT_EQ(HeroData.HealthRegen.GetValue(), 0);
    EXPECT_EQ(Gear->GetEquippedGear(GearPieceType::Chest), jersey);
    EXPECT_THAT(Gear->GetAllUnEquippedGear(), ElementsAre(coat));
    EXPECT_THAT(Stored(), ElementsAre("oilskin Blue 5", "striped_jersey Grey 1 worn"));

    Gear->EquipGear(*jersey.State, true);
    EXPECT_FLOAT_EQ(Health(), 110);

    Gear->UnEquipGear(GearPieceType::Chest);
    EXPECT_FLOAT_EQ(Health(), 100);
    EXPECT_FALSE(Gear->GetEquippedGear(GearPieceType::Chest));
    EXPECT_THAT(Stored(), ElementsAre("oilskin Blue 5", "striped_jersey Grey 1"));
    EXPECT_EQ(Accounts->Saves, 0);
}

TEST_F(OwnedGear, ALookAlikeOfAnOwnedPieceCannotBeWorn) {
    const GearPieceState copy = *Give("oilskin").State;
    ExpectError("[GearSystem] Unable to find Gear for oilskin");
    Gear->EquipGear(copy, true);
    EXPECT_EQ(Health(), 100);
}

TEST_F(OwnedGear, WithoutAWeaponPieceTheHeroHasHisDefaultWeapon) {
    Wear("harpoon");
    EXPECT_EQ(WeaponName(), "Harpoon");
    Gear->UnEquipGear(GearPieceType::Weapon);
    EXPECT_EQ(WeaponName(), "Repeater");

    Wear("harpoon");
    Account().GearAccountInventory.ModifyAccountGear({});
    StartGear();
    EXPECT_EQ(WeaponName(), "Repeater");
}

TEST_F(OwnedGear, LoadingHidesWhatItDoesNotKnowAndSettlesADisputedSlotWithoutWriting) {
    const std::string saved = R"([{"gear_id": "oilskin", "level": 3, "equipped": true},
                                  {"gear_id": "Oilskin", "level": 7, "equipped": true},
                                  {"gear_id": "striped_jersey", "level": 2, "equipped": true},
                                  {"gear_id": "waders", "level": 1},
                                  {"gear_id": "waders", "quality": "Golden", "level": 2, "equipped": true},
                                  {"gear_id": "waders", "quality": 9, "level": 2, "equipped": true}])";
    Account().Strings().Set("gear_inventory", saved);
    ExpectError("[Gear] Failed to find data file for Oilskin");
    ExpectError("[Gear] Failed to find data file for waders");
    ExpectWarning("The stored \"gear_inventory\" cannot be read in full");
    for (int load = 0; load < 2; ++load) {
        Stats::StatModifierSystem::GetInstance().ClearAllStatModifiers();
        Gear->LoadExistingGear();
        EXPECT_FLOAT_EQ(Health(), 120);
        EXPECT_EQ(Gear->GetAllUnEquippedGear().size(), 2);
        EXPECT_EQ(Account().Strings().GetValueOrDefault("gear_inventory"), saved);
    }
    Gear->SaveExistingGear();
    EXPECT_THAT(Stored(), ElementsAre("Oilskin Grey 7 worn", "waders 9 2 worn", "oilskin Grey 3",
                                      "striped_jersey Grey 2 worn", "waders Grey 1"));
    EXPECT_THAT(Account().Strings().GetValueOrDefault("gear_inventory"), testing::HasSubstr("\"Golden\""));
}

TEST_F(OwnedGear, OfTwoKindsWithOneIdTheFirstCounts) {
    GearPieceData* first = Gear->GetGearPieceDataById("oilskin");
    auto& twin = Assets::Make<GearPieceData>("Twin");
    twin.GearId = "oilskin";
    Rules.AllGearPieces->GearPieceData.push_back(&twin);
    ExpectWarning("Failed to add Twin. Possible Duplicate");
    StartGear();
    EXPECT_EQ(Gear->GetGearPieceDataById("oilskin"), first);
    EXPECT_EQ(Gear->GetIconById("oilskin"), first->GearIcon);
    EXPECT_EQ(Gear->GetIconById("cutlass"), nullptr);
}

TEST_F(OwnedGear, ALevelIsPaidForReportedAndToldWhenItIsThere) {
    const GearPiece coat = Wear("oilskin", Grey, 2);
    Set(CurrencyType::Gold, 350);
    Set(CurrencyType::ChestBluePrint, 1);
    std::vector<std::string> heard;
    Account().Inventory.AddDelegate(
        this, [&](CurrencyType currency, std::int64_t, std::int64_t change, const CurrencyTransactionInfo& why) {
            const auto& spend = dynamic_cast<const CurrencySpentTransactionInfo<>&>(why);
            heard.push_back(Format("{0} {1}, {2}, {3}, {4}", currency, change, spend.Context, spend.PurchasedItem,
                                   spend.Parameters["blueprints_spent"].Text()));
        });
    Gear->OnGearInventoryChanged.Subscribe(this, [&] { heard.push_back(Format("level {0}", coat.State->Level)); });

    EXPECT_TRUE(Gear->TryLevelUpGearPiece(*coat.State, *coat.Data));
    EXPECT_THAT(heard, ElementsAre("Gold -300, gear_upgraded, oilskin Level:3, ChestBluePrint:-1",
                                   "ChestBluePrint -1, gear_upgraded, oilskin Level:3, ChestBluePrint:-1", "level 3"));
    EXPECT_FLOAT_EQ(Health(), 130);
    EXPECT_THAT(Stored(), ElementsAre("oilskin Grey 3 worn"));
}

TEST_F(OwnedGear, LevellingStopsAtTheCapOrAtTheFirstPriceThatIsNotThere) {
    struct Case {
        int Gold, BluePrints, Level, GoldLeft, BluePrintsLeft;
    };
    ExpectWarning("[GearSystem] Unable to Levelup Gear");
    for (const Case& it :
         {Case{199, 9, 1, 199, 9}, {899, 9, 3, 399, 8}, {9000, 3, 4, 8100, 1}, {9000, 9, 6, 7000, 3}}) {
        SCOPED_TRACE(it.Level);
        const GearPiece boots = Give("sea_boots");
        Set(CurrencyType::Gold, it.Gold);
        Set(CurrencyType::ShoesBluePrint, it.BluePrints);

        Gear->MaxLevelUpGear(*boots.State, *boots.Data);
        EXPECT_EQ(Stored().back(), Format("sea_boots Grey {0}", it.Level));
        EXPECT_FALSE(Gear->TryLevelUpGearPiece(*boots.State, *boots.Data));
        EXPECT_EQ(Quantity(CurrencyType::Gold), it.GoldLeft);
        EXPECT_EQ(Quantity(CurrencyType::ShoesBluePrint), it.BluePrintsLeft);
        EXPECT_EQ(Health(), 100);  // they are not worn
    }
}

TEST_F(OwnedGear, GearIsNewByItsKindAndUnseenByThePiece) {
    for (int copy = 0; copy < 2; ++copy) Give("repeater").State->HasSeenDisplay = true;
    EXPECT_FALSE(Gear->HasNewGearItem());
    EXPECT_FALSE(Gear->HasNewGearItemDisplay());

    const GearPiece coat = Give("oilskin");
    EXPECT_TRUE(Gear->HasNewGearItemDisplay());
    coat.State->HasSeenDisplay = true;
    EXPECT_TRUE(Gear->HasNewGearItem());
    EXPECT_FALSE(Gear->HasNewGearItemDisplay());
}

}  // namespace
}  // namespace Veskar::Mirel::Game
