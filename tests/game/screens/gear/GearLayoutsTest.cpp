#include "game/screens/gear/GearMergeTargetDisplay.h"
#include "tests/game/screens/gear/GearMenu.h"
#include "tests/support/Languages.h"
#include "tests/support/Screens.h"

namespace Veskar::Mirel::Game {
namespace {

using enum GearQualityType;

const std::vector<Owned> k_usualGear = {{"harpoon", 1, Blue, 7},
                                        {"brass_compass", 1, Green, 6},
                                        {"oilskin", 1, Purple, 21},
                                        {"knife_belt", 1, Grey, 4},
                                        {"sea_boots", 1, Green, 9},
                                        {"striped_jersey", 3, Green, 3},
                                        {"waders", 4},
                                        {"powder_belt", 3, Grey, 2},
                                        {"gunners_mitts", 2}};

void HoldNineDigits(GearMenu& game) {
    using enum CurrencyType;
    for (const CurrencyType currency : {Gold, Gem, WeaponBluePrint, NecklaceBluePrint, GlovesBluePrint, ChestBluePrint,
                                        BeltBluePrint, ShoesBluePrint})
        game.Hold(currency, 888'888'888);
}

class GearLayouts : public testing::TestWithParam<std::string> {
protected:
    void Open(const std::vector<Owned>& pieces) { _game.emplace(_phone, pieces, GetParam()); }
    void ExpectTidyAfter(const std::string& script, const std::string& name) {
        ASSERT_TRUE(Follows(*_game, script));
        _game->Run(1);
        ExpectTidyAtEverySize(*_game, name + "-" + GetParam());
    }

    const Phone _phone;
    std::optional<GearMenu> _game;
};

TEST_P(GearLayouts, Empty) {
    Open({});
    GearMenu::Gear().UnEquipGear(GearPieceType::Weapon);
    ExpectTidyAfter("tap Gear", "gear-bare");
    ExpectTidyAfter("tap equip0 \n tap equip", "gear-empty");
    ExpectTidyAfter("tap Merge", "merge-empty");
}

TEST_P(GearLayouts, Usual) {
    Open(k_usualGear);
    _game->Hold(CurrencyType::WeaponBluePrint, 14);
    const std::vector<GearPiece> pieces = GearMenu::Gear().GetAllUnEquippedGear();
    for (int i = 1; i < 5; ++i) GearMenu::Gear().EquipGear(*pieces[i].State, true);

    ExpectTidyAfter("tap Gear", "gear");
    ExpectTidyAfter("tap equip0", "gear-item");
    ExpectTidyAfter("tap equip", "gear-harpoon");
    ExpectTidyAfter("tap Merge", "merge");
    ExpectTidyAfter("tap selectGear0 \n tap selectGear1 \n tap selectGear2", "merge-picked");
    ExpectTidyAfter("tap mergeSelected \n wait FSRewardPopup", "merge-reward");
}

TEST_P(GearLayouts, Crowded) {
    Open(CrowdedGear());
    HoldNineDigits(*_game);
    ExpectTidyAfter("tap Gear", "gear-crowded");
    ExpectTidyAfter("tap equip0 \n tap disableMerge", "gear-item-crowded");
    ExpectTidyAfter("tap close \n tap Merge \n tap selectGear0", "merge-crowded");
    ExpectTidyAfter("tap mergeAll \n wait FSRewardPopup", "merge-reward-crowded");
}

TEST_P(GearLayouts, EveryKindFitsItsPopup) {
    std::vector<Owned> pieces;
    for (const char* id : k_everyKind) pieces.push_back({id, 1, Purple, 29});
    Open(pieces);
    ASSERT_TRUE(Follows(*_game, "tap Gear \n wait FSGearScreen"));
    for (std::size_t place = 0; place < pieces.size(); ++place) {
        _game->Send(Format("equip{0}", place));  // some are out of view
        ExpectTidyAfter("wait FSGearItemPopup", "gear-item-" + pieces[place].Id);
        ASSERT_TRUE(Follows(*_game, "tap close \n wait FSGearScreen"));
    }
}

TEST_P(GearLayouts, EveryMergeFitsTheHatchWhereItIsNarrowest) {
    std::vector<Owned> triples;
    for (const char* id : k_everyKind) triples.insert(triples.end(), {{id, 3, Grey}, {id, 3, Green}, {id, 3, Blue}});
    Open(triples);
    Screen::SetSize({1280, 720});
    ASSERT_TRUE(Follows(*_game, "tap Gear \n tap Merge \n tap selectGear0 \n wait 0.5"));
    auto& preview = *Scenes::FindComponent<GearMergeTargetDisplay>();
    for (const GearPiece& piece : GearMenu::Gear().GetGearMergeProvider().GetMergeableGear(GearPieceType::None)) {
        preview.SetMergeTargetItem(piece);
        for (Label* label : preview.GetObject().GetComponentsInChildren<Label>())
            EXPECT_FALSE(label->IsCut()) << label->Text();
    }
}

INSTANTIATE_TEST_SUITE_P(Languages, GearLayouts, testing::ValuesIn(DemandingLanguages()));

}  // namespace
}  // namespace Veskar::Mirel::Game
