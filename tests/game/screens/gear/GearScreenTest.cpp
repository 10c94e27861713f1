#include "game/screens/gear/FMGearItemPopup.h"
#include "tests/game/screens/gear/GearMenu.h"

namespace Veskar::Mirel::Game {
namespace {

using testing::ElementsAre;

const std::string k_stage = "GearScreen/Body/Halves/Stage/";
const std::string k_card = "GearItemPopup/Popup/Card/Content/";

TEST(GearScreen, APieceIsLevelledWornAndStillThereAfterARestart) {
    const Phone phone;
    {
        GearMenu game(phone, {{"oilskin"}, {"waders"}});
        ASSERT_TRUE(Follows(game, "tap Gear \n wait FSGearScreen"));
        const int health = std::stoi(game.TextOf(k_stage + "Numbers/Health/Text"));
        EXPECT_FALSE(game.Shows(k_stage + "Right/Chest/GearTile"));

        ASSERT_TRUE(Follows(game, "tap equip0 \n tap upgrade \n tap equip \n wait FSGearScreen"));
        const GearPiece worn = game.Gear().GetEquippedGear(GearPieceType::Chest);
        const float bonus = worn.Data->GetTotalStatModifierForLevel(GearQualityType::Grey, 2).Value.GetValue();
        EXPECT_EQ(game.TextOf(k_stage + "Numbers/Health/Text"), std::to_string(health + RoundToInt(bonus)));
        EXPECT_EQ(game.TextOf(k_stage + "Right/Chest/GearTile/Level"), "Lvl. 2");
        EXPECT_EQ(game.TextOf("GearScreen/Top/CurrencyBar/Gold/Text"), "4.8K");

        // The list has moved up. The game is closed with the gear screen open.
        ASSERT_TRUE(
            Follows(game, "tap equip0 \n tap disableMerge \n wait enableMerge \n tap close \n wait FSGearScreen"));
    }
    EXPECT_THAT(GearAfterRestart(phone),
                ElementsAre("repeater Grey 1 worn", "oilskin Grey 2 worn", "waders Grey 1 kept"));
}

TEST(GearScreen, TheHeroHoldsWhatHeWears) {
    const Phone phone;
    GearMenu game(phone, {{"harpoon"}});
    const auto held = [] {
        std::vector<std::string> names;
        for (const SceneObject* weapon : Scenes::FindObject(k_stage + "Set/Hero/Body/Hand")->Children())
            if (weapon->IsActive()) names.push_back(weapon->Name());
        return names;
    };
    ASSERT_TRUE(Follows(game, "tap Gear \n tap equip0 \n tap equip \n wait FSGearScreen"));
    EXPECT_THAT(held(), ElementsAre("HeldHarpoon"));

    ASSERT_TRUE(Follows(game, "tap Arena \n tap Gear \n tap unequipWeapon \n tap unequip \n wait FSGearScreen"));
    EXPECT_THAT(held(), ElementsAre("Default"));
    EXPECT_FALSE(game.Shows(k_stage + "Left/Weapon/GearTile"));
}

TEST(GearScreen, MarksFollowWhatWasDoneInAPopup) {
    const Phone phone;
    GearMenu game(phone, {{"waders"}});
    game.Hold(CurrencyType::Gold, 200);
    const std::string tabBadge = "GearScreen/Bottom/TabBar/Tabs/Gear/Badge", weapon = k_stage + "Left/Weapon/GearTile/";
    ASSERT_TRUE(Follows(game, "tap Gear \n wait FSGearScreen"));
    EXPECT_TRUE(game.Shows(tabBadge));
    EXPECT_TRUE(game.Shows(weapon + "CanUpgrade"));

    // Nothing that is worn changes, so the service tells the slots nothing.
    ASSERT_TRUE(
        Follows(game, "tap unequipWeapon \n tap close \n tap equip0 \n tap upgrade \n tap close \n wait FSGearScreen"));
    EXPECT_FALSE(game.Shows(weapon + "CanUpgrade"));
    EXPECT_FALSE(game.Shows(weapon + "Badge"));
    EXPECT_FALSE(game.Shows(tabBadge));
}

TEST(GearScreen, OfTwoPressesInOneFrameOnlyTheFirstCounts) {
    const Phone phone;
    GearMenu game(phone, {{"waders", 2}});
    ASSERT_TRUE(Follows(game, "tap Gear \n wait FSGearScreen"));
    for (const char* first : {"equip0", "unequipWeapon", "Energy"}) {
        for (const char* second : {"equip1", "Energy", "Merge", "Arena"}) {
            SCOPED_TRACE(Format("{0}, {1}", first, second));
            game.Send(first);
            game.Send(second);
            game.Run(1);
            game.Send(game.TopState() == "FSGearItemPopup" ? "close" : "Close");
            game.Run(1);
            ASSERT_EQ(game.TopState(), "FSGearScreen");
        }
    }
}

TEST(GearItemPopup, LevelsAsFarAsBlueprintsAndCapAllow) {
    const Phone phone;
    GearMenu game(phone, {{"oilskin"}});
    game.Hold(CurrencyType::ChestBluePrint, 3);
    ASSERT_TRUE(Follows(game, "tap Gear \n tap equip0 \n wait FSGearItemPopup"));
    EXPECT_EQ(game.TextOf(k_card + "Buttons/LevelToMax/Text"), "<sprite name=Gold> 900 <sprite name=ChestBluePrint> 2");
    ASSERT_TRUE(Follows(game, "tap maxUpgrade \n expect upgrade grey \n expect maxUpgrade grey"));
    EXPECT_EQ(game.TextOf(k_card + "Buttons/LevelToMax/Text"), "");
    EXPECT_EQ(game.TextOf(k_card + "Head/Facts/Level"), "Lvl. 4/6");
    EXPECT_EQ(game.TextOf(k_card + "Costs/Gold/Text"), "<color=green>4100</color>/500");
    EXPECT_EQ(game.TextOf(k_card + "Costs/Blueprints/Text"), "<color=red>1</color>/2");

    game.Hold(CurrencyType::ChestBluePrint, 50);
    ASSERT_TRUE(
        Follows(game, "tap close \n tap equip0 \n tap maxUpgrade \n expect upgrade grey \n expect maxUpgrade grey"));
    EXPECT_EQ(game.TextOf(k_card + "Head/Facts/Level"), "Lvl. 6/6");
    EXPECT_FALSE(game.Shows(k_card + "Costs"));
}

TEST(GearItemPopup, ALevelIsSavedWhileItIsStillOpen) {
    const Phone phone;
    std::optional<Phone> crashed;
    {
        GearMenu game(phone, {{"oilskin"}});
        ASSERT_TRUE(Follows(game, "tap Gear \n tap equip0 \n tap upgrade"));
        crashed.emplace(phone);
    }
    EXPECT_THAT(GearAfterRestart(*crashed), ElementsAre("repeater Grey 1 worn", "oilskin Grey 2"));
}

TEST(GearItemPopup, EffectsAboveItsQualityAreLocked) {
    const Phone phone;
    GearMenu game(phone, {{"harpoon", 1, GearQualityType::Green}});
    ASSERT_TRUE(Follows(game, "tap Gear \n tap equip0 \n wait FSGearItemPopup"));
    EXPECT_EQ(game.TextOf(k_card + "Effects/Second/Text"),
              "Harpoon damage +15% </color>(<color=#0E6B33>Uncommon</color>)");
    EXPECT_EQ(game.TextOf(k_card + "Effects/Third/Text"),
              "<color=#3B5794>Pierce +2 </color>(<color=#08627D>Rare</color>)");
    EXPECT_TRUE(game.Shows(k_card + "Effects/Second/Unlocked"));
    EXPECT_TRUE(game.Shows(k_card + "Effects/Third/Locked"));

    EXPECT_EQ(FVGearItemPopup::ModifierTypeString(GearModifierType::Damage, 46.5f), "ATK  +46");
    EXPECT_EQ(FVGearItemPopup::ModifierTypeString(GearModifierType::Health, 47.5f), "HP  +48");
    EXPECT_EQ(FVGearItemPopup::ModifierTypeString(GearModifierType::Unassigned, 1), "");
}

}  // namespace
}  // namespace Veskar::Mirel::Game
