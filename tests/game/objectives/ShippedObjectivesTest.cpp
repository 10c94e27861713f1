#include <cstdlib>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/render/Display.h"
#include "engine/render/FigureRenderer.h"
#include "tests/game/objectives/ObjectiveField.h"

namespace Veskar::Mirel::Game {
namespace {

class ShippedObjective : public testing::TestWithParam<std::string> {
protected:
    void SetUp() override {
        Assets::Load<Template>("Prefabs/ArenaCamera")->Instantiate();
        Field.Place("Data/Objectives/" + GetParam());
    }

    /// With GALLERY set to a folder, a picture is left there to be looked at.
    static void Show(const std::string& moment) {
        if (const char* folder = std::getenv("GALLERY"))
            EXPECT_TRUE(Display::TakePicture().SavePng(folder + ("/" + GetParam()) + "-" + moment + ".png"));
    }

    /// Figures that are in play, the hero's apart.
    int CountFigures() const {
        int count = 0;
        for (const SceneObject* root : Scenes::Roots())
            if (root->IsActive() && root != &Field.Hero.GetObject())
                count += static_cast<int>(root->GetComponentsInChildren<FigureRenderer>().size());
        return count;
    }

    void ExpectNothingLeft() {
        Field.Run(4);
        EXPECT_FALSE(Field.Goal);
        EXPECT_THAT(Field.Exposed(), testing::IsEmpty());
        EXPECT_EQ(CountFigures(), 0);
    }

    ObjectiveField Field;
};

TEST_P(ShippedObjective, FallsToTheRifleInGoodTime) {
    Field.ArmHero();
    Field.Hero.GetDamageReceiver().SetEnabled(false);  // he does not dodge
    SceneObject& area = Assets::Load<Template>(Field.Data->AreaIndicatorPath)
                            ->Instantiate({.Position = Field.Spot, .Rotation = Quaternion::Euler(90, 0, 0)});
    area.GetComponent<ObjectiveAreaIndicator>()->Initialise(Field.Data->ActivationDistance);
    Field.Run(1);
    Show("1-waiting");
    EXPECT_GT(CountFigures(), 0);
    EXPECT_THAT(Field.Exposed(), testing::IsEmpty());

    area.Destroy();
    Field.Start();
    Field.Fight(6);
    Show("2-fight");
    Field.Fight(Field.Data->Duration);
    ASSERT_TRUE(Field.Goal->IsCompleted());
    // Alone with it; the enemies that it calls draw some of his fire.
    EXPECT_THAT(Field.Timer, testing::AllOf(testing::Gt(14), testing::Lt(22)));

    for (const auto& reward : Field.Data->Drops) EXPECT_TRUE(Field.Goal->RewardSlotsDictionary().contains(reward.ID));
    Field.Goal->DoComplete();
    Field.Run(0.5);
    Show("3-won");
    ExpectNothingLeft();
    EXPECT_TRUE(Field.Panel.HasCompletedObjective());
}

TEST_P(ShippedObjective, LeavesWhenItFailsHalfWay) {
    Field.ArmHero();
    Field.Start();
    Field.Fight(6);

    Field.Goal->DoFail();
    EXPECT_THAT(Field.Exposed(), testing::IsEmpty());
    Field.Run(0.4);
    Show("4-failed");
    ExpectNothingLeft();
    EXPECT_TRUE(Field.Panel.HasCompletedObjective());
}

TEST_P(ShippedObjective, LeavesWhenNobodyComes) {
    Field.Goal->DoRemove();
    ExpectNothingLeft();
    EXPECT_FALSE(Field.Panel.HasPlayedAnyObjective());
}

INSTANTIATE_TEST_SUITE_P(, ShippedObjective, testing::Values("Nest", "EggCore", "HermitKing"),
                         [](const auto& it) { return it.param; });

}  // namespace
}  // namespace Veskar::Mirel::Game
