// The three popups with all that the game can put on them. `GALLERY=/tmp ./test ChoiceLayouts` leaves the pictures.

#include "game/screens/choices/FMSkillUpgradePopup.h"
#include "game/screens/choices/FSSkillLotteryPopup.h"
#include "game/screens/choices/FSSkillUpgradePopup.h"
#include "game/screens/choices/FSSquadSelectPopup.h"
#include "tests/game/screens/choices/ChoiceWorld.h"
#include "tests/support/Languages.h"
#include "tests/support/Screens.h"

namespace Veskar::Mirel::Game {
namespace {

class ChoiceLayouts : public testing::TestWithParam<std::string> {
protected:
    ChoiceLayouts() {
        Speak(GetParam());
        for (const char* skill : {"Repeater", "Blades", "Foghorn", "HotSoup", "SeaLegs"}) _world.Give(skill);
    }

    void ExpectTidy(const std::string& name) { ExpectTidyAtEverySize(_world, name + "-" + GetParam()); }

    ChoiceWorld _world;
};

TEST_P(ChoiceLayouts, EveryStarOfEverySkillFitsItsCard) {
    _world.Purse.Held[CurrencyType::Gold] = 100;
    _world.Open(std::make_shared<FSSkillUpgradePopup>(*_world.Skills, 18, _world.TimeScale));
    ExpectTidy("levelup");

    const auto view =
        std::static_pointer_cast<FVSkillUpgradePopup>(Scenes::FindComponent<FMSkillUpgradePopup>()->GetFlowView());
    SkillEntries cards;
    for (const SkillData* skill : _world.Config.Skills)
        for (int stars = 0; stars < std::max(1, skill->GetMaxStarsLevel()); ++stars)
            cards.push_back({skill, std::make_shared<SkillState>(SkillState{skill->Id(), true, stars})});
    for (std::size_t first = 0; first < cards.size(); first += 3) {
        view->SetupSkillSelection({cards.begin() + first, cards.begin() + std::min(first + 3, cards.size())});
        ExpectTidy(Format("cards{0}", first / 3));
    }
}

TEST_P(ChoiceLayouts, EveryChestFits) {
    for (const char* name : {"DittyBox", "SeaChest", "KingsHoard"}) {
        const auto& chest = Assets::Require<Drops::Data::SkillLotteryData>(Format("Data/Drops/{0}", name));
        SkillLottery lottery{chest.Title, _world.Skills->GetUpgradableSkills(),
                             _world.Skills->UpgradeRandomExistingSkills(chest.SkillAmount, 5), chest.MaxGold};
        _world.Open(std::make_shared<FSSkillLotteryPopup>(lottery, _world.TimeScale));
        _world.Run(1.7);
        ExpectTidy(Format("{0}-spinning", name));
        _world.Run(3);
        ExpectTidy(name);
        ASSERT_TRUE(Follows(_world, "tap Continue"));
        ASSERT_TRUE(_world.Closes());
    }
}

TEST_P(ChoiceLayouts, EveryTrooperFitsHisCard) {
    SquadService& squad = _world.Squad;
    squad.SetTroopersCapacity(6);
    for (const ChoiceWorld::Ids& kinds :
         {ChoiceWorld::Ids{"Sharpshooter", "Medic", "Burner"}, {"Fragger", "Shotgunner", "Scavenger"}}) {
        std::vector<TrooperData*> offer;
        for (const std::string& kind : kinds) offer.push_back(squad.GetTrooperData(kind));
        _world.Open(std::make_shared<Squads::FSSquadSelectPopup>(squad, offer, _world.TimeScale));
        ExpectTidy(kinds[0]);
        ASSERT_TRUE(Follows(_world, "tap " + kinds[0]));
        ASSERT_TRUE(_world.Closes());
    }
}

INSTANTIATE_TEST_SUITE_P(Languages, ChoiceLayouts, testing::ValuesIn(DemandingLanguages()));

}  // namespace
}  // namespace Veskar::Mirel::Game
