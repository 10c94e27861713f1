#include "engine/render/Sprite.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "framework/flow/FlowMessages.h"
#include "game/screens/choices/FMSkillLotteryPopup.h"
#include "game/screens/choices/FMSkillUpgradePopup.h"
#include "game/screens/choices/FSSkillLotteryPopup.h"
#include "game/screens/choices/FSSkillUpgradePopup.h"
#include "game/screens/choices/FSSquadSelectPopup.h"
#include "tests/game/screens/choices/ChoiceWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

class Choices : public testing::Test, public ChoiceWorld {
protected:
    using ChoiceWorld::Run;

    void OpenLevelUp() { Open(std::make_shared<FSSkillUpgradePopup>(*Skills, 5, TimeScale)); }
    void OpenChest(int prizes) {
        SkillLottery lottery{.Title = "Sea chest", .PossibleSkills = Skills->GetUpgradableSkills(), .Gold = 350};
        lottery.UpgradedSkills = Skills->UpgradeRandomExistingSkills(prizes, 5);
        Open(std::make_shared<FSSkillLotteryPopup>(lottery, TimeScale));
    }
    void Send(const std::string& input) {
        Stack.Top()->ReceiveMessage(std::make_shared<Framework::Flow::StringFlowMessage>(input));
        RunFrames(2);
    }
};

TEST_F(Choices, ALevelUpStopsTheGameUntilItHasGoneAndGrantsOneStar) {
    KeepOnly({"Blades", "Foghorn"});
    Give("Blades", 2);
    Config.MaxActiveSkills = 3;
    OpenLevelUp();
    EXPECT_EQ(Clock::TimeScale(), 0);
    EXPECT_THAT(Offered(), testing::UnorderedElementsAre("Blades", "Foghorn"));
    for (const char* shown : {"Weapons/Slot1/Filled", "Weapons/Slot3/Empty", "Weapons/Slot4/Locked", "Star2/Full",
                              "Star3/Offered", "SkillCard_Button"})
        EXPECT_TRUE(Shows(shown)) << shown;

    for (const char* input : {"Harpoon", "Blades"}) Send(input);
    EXPECT_TRUE(TimeScale.IsPaused());
    ASSERT_TRUE(Closes());
    EXPECT_EQ(Skills->StarLevelOf("Blades"), 3);
    EXPECT_THAT(Carried(), SizeIs(1));
    EXPECT_EQ(Scenes::FindObject("SkillCard_Button", Include::Inactive), nullptr);
}

TEST_F(Choices, ReRollsAreSoldWhileThePlayerCanPayAndTheirCardsAnswer) {
    Purse.Held[CurrencyType::Gold] = 45;
    OpenLevelUp();
    ASSERT_TRUE(Follows(*this,
                        "expect Remaining REMAINING: 5 \n expect Cost/Text 45/20 \n tap RefreshSkills \n"
                        "expect Remaining REMAINING: 4 \n expect Cost/Text 25/20 \n tap RefreshSkills"));
    Run(0.5);
    EXPECT_FALSE(Shows("Refresh"));
    EXPECT_EQ(Purse.Held[CurrencyType::Gold], 5);

    const Ids offer = Offered();
    ASSERT_THAT(offer, SizeIs(3));
    ASSERT_TRUE(Follows(*this, "tap " + offer[2]));
    ASSERT_TRUE(Closes());
    EXPECT_EQ(Skills->StarLevelOf(offer[2]), 1);
}

TEST_F(Choices, AnEmptyOfferClosesItself) {
    KeepOnly({});
    Stack.Push(std::make_shared<FSSkillUpgradePopup>(*Skills, 5, TimeScale));
    ASSERT_TRUE(RunUntil([&] { return TimeScale.IsPaused(); }));
    EXPECT_TRUE(Closes());
}

TEST_F(Choices, EachRowOfAChestStopsOnItsPrizeAndThenTheResultShows) {
    Give("Blades");
    Give("Foghorn");
    OpenChest(2);
    Run(0.3);
    const auto& popup = *Scenes::FindComponent<FMSkillLotteryPopup>();
    EXPECT_GT(popup.SkillLotteryRowDisplays[0]->GetComponent<WidgetGroup>()->Alpha, 0);
    EXPECT_EQ(popup.SkillLotteryRowDisplays[1]->GetComponent<WidgetGroup>()->Alpha, 0);
    EXPECT_FALSE(Shows("Row3"));

    Run(1.9);
    for (const std::string row : {"Row1", "Row2"}) {
        auto& stopped = *Scenes::FindObject(row + "/Strip/Tile11/Icon")->GetComponent<Picture>();
        auto& prize = *Scenes::FindObject(row + "/Prize/Tile/Filled/Icon")->GetComponent<Picture>();
        EXPECT_EQ(stopped.GetSprite(), prize.GetSprite());
        EXPECT_NEAR(stopped.GetRectangle().ScreenArea().Centre().x, 360, 1);
    }

    ASSERT_TRUE(Follows(*this, "expect Gold/Text 350 \n tap Continue"));
    EXPECT_TRUE(Closes());
}

TEST_F(Choices, APrizeOffersNoFurtherStarAndLootLiesOnATileOfItsOwn) {
    SkillLottery lottery{.Title = "Sea chest"};
    for (const std::string id : {"Blades", "PowderKeg"})
        lottery.UpgradedSkills.push_back({&Skill(id), std::make_shared<SkillState>(id, false, 1)});
    Open(std::make_shared<FSSkillLotteryPopup>(lottery, TimeScale));
    Send("Skip");
    EXPECT_TRUE(Shows("Prize1/Rank/Stars/Star1/Full") && Shows("Prize1/Rank/Stars/Star2/Empty"));
    EXPECT_FALSE(Shows("Prize1/Rank/Stars/Star2/Offered"));
    EXPECT_EQ(Scenes::FindObject("Prize2/Tile/Filled")->GetComponent<Picture>()->GetSprite(),
              Assets::Load<Sprite>("Sprites/UI/TileLoot"));
}

TEST_F(Choices, AChestCanBeSkippedAndTheNextOneSpinsAgain) {
    Give("Blades");
    for (const int prizes : {3, 1}) {
        OpenChest(prizes);
        EXPECT_FALSE(Shows("Result"));
        Send("Skip");
        EXPECT_TRUE(Shows("Result"));
        Run(1);
        EXPECT_FALSE(Shows("Reveal") || Shows("Skip"));
        EXPECT_EQ(Shows("Prize3"), prizes == 3);
        ASSERT_TRUE(Follows(*this, "tap Continue"));
        ASSERT_TRUE(Closes());
    }
}

TEST_F(Choices, TheChosenTrooperJoinsAndShowsInTheNextChoice) {
    Squad.SetTroopersCapacity(5);
    const std::vector offer{Squad.GetTrooperData("Medic"), Squad.GetTrooperData("Burner")};
    Open(std::make_shared<Squads::FSSquadSelectPopup>(Squad, offer, TimeScale));
    EXPECT_THAT(Offered(), ElementsAre("Medic", "Burner"));
    Send("Fragger");
    ASSERT_TRUE(Follows(*this, "tap Burner"));
    ASSERT_TRUE(Closes());
    ASSERT_THAT(Squad.Troopers(), SizeIs(1));
    EXPECT_TRUE(Squad.Contains(*offer[1]));

    Open(std::make_shared<Squads::FSSquadSelectPopup>(Squad, offer, TimeScale));
    EXPECT_TRUE(Shows("Cell1/Backdrop") && Shows("Cell5"));
    EXPECT_FALSE(Shows("Cell2/Backdrop") || Shows("Cell6"));
}

TEST_F(Choices, APopupWhoseScreenIsLostTakesItsPauseAlong) {
    OpenLevelUp();
    Scenes::FindComponent<FMSkillUpgradePopup>()->GetObject().Destroy();
    RunFrames();
    Stack.Pop();
    EXPECT_TRUE(Closes());
}

TEST_F(Choices, OneThatFailsIsNamedAndTheGameGoesOn) {
    KeepOnly({"Foghorn"});
    As<WeaponSkillData>(&Skill("Foghorn"))->WeaponData->Behaviour.reset();
    OpenLevelUp();
    ASSERT_TRUE(Follows(*this, "tap Foghorn"));
    EXPECT_TRUE(Closes());
    ExpectError("Foghorn");

    TrooperData& medic = *Squad.GetTrooperData("Medic");
    medic.HasAbilities = true;
    medic.Abilities.at(medic.DefaultAbilitiesIndex.at(0)) = nullptr;
    Open(std::make_shared<Squads::FSSquadSelectPopup>(Squad, std::vector{&medic}, TimeScale));
    ASSERT_TRUE(Follows(*this, "tap Medic"));
    EXPECT_TRUE(Closes());
    ExpectError("Medic");
}

}  // namespace
}  // namespace Veskar::Mirel::Game
