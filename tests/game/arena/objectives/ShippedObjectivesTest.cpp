
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/render/FigureRenderer.h"
#include "engine/ui/Rectangle.h"
#include "game/arena/timeline/phases/ObjectivePhase.h"
#include "game/arena/timeline/phases/PhaseSetting.h"
#include "game/combat/drops/DroppableController.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/common/indicators/IndicatorService.h"
#include "game/common/stats/StatModifierSystem.h"
#include "tests/game/arena/objectives/ObjectiveField.h"
#include "tests/support/Files.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

/// Each is played by the arena's own phase, against a hero who has his rifle, stands still and cannot be hurt.
class ShippedObjective : public testing::TestWithParam<std::string> {
protected:
    static constexpr Vector3 k_place{-2, 0, 26};

    void SetUp() override {
        _camera = Assets::Load<Template>("Prefabs/ArenaCamera")->Instantiate().GetComponent<Camera>();
        _indicators.emplace(Field.Panel.GetObject().Parent()->AddChild("Pointers").AddComponent<Rectangle>(), *_camera,
                            Field.Hero.GetTransform());
        Field.Prepare("Data/Objectives/" + GetParam());
        Field.Hero.GetDamageReceiver().SetEnabled(false);
        for (const std::string enemy : {"Runner", "Flock", "Burrower"})
            _arena.Enemies.push_back({.Enemy = Assets::Load<EnemyData>("Data/Enemy/" + enemy)});

        _setting.Arena = &_arena;
        _setting.Pooling = Field.Pools.get();
        _setting.Spawner = &Field.Combat.GetEnemySpawner();
        _setting.Enemies = &Field.Combat.EnemiesContainer();
        _setting.Toasts = &_toasts;
        _setting.Indicators = &*_indicators;
        _placing.Offset = k_place;
        Phase.emplace(_placing, *Field.Data, _setting, nullptr);
        Field.Goal = Scenes::FindComponent<Objective>();
    }

    /// Seconds that it went on.
    float Play(float atMost) {
        float seconds = 0;
        for (; seconds < atMost && !Phase->IsCompleted(); seconds += Clock::StepLength) {
            Phase->OnUpdate(Clock::StepLength);
            _indicators->Update();
            Field.RunSteps();
        }
        return seconds;
    }

    void StandOff(float metres) {
        const Vector3 way = k_place - Vector3{0, 0, metres} - Field.Hero.GetTransform().Position();
        Field.Hero.GetTransform().Move(way);
        _camera->GetTransform().Move(way);
    }

    static void Show(const std::string& moment) { LeavePicture(GetParam() + "-" + moment); }

    /// Of those that are in play, the hero's apart.
    template <class T>
    std::size_t Count() const {
        std::size_t count = 0;
        for (const SceneObject* root : Scenes::Roots())
            if (root->IsActive() && root != &Field.Hero.GetObject()) count += root->GetComponentsInChildren<T>().size();
        return count;
    }

    void ExpectNothingLeft() {
        Field.Run(4);
        EXPECT_FALSE(Field.Goal);
        EXPECT_THAT(Field.Exposed(), testing::IsEmpty());
        EXPECT_EQ(Count<FigureRenderer>(), 0u);
    }

    ObjectiveField Field;

private:
    ArenaData _arena;
    ToastTrigger _toasts;
    Ref<Camera> _camera;
    std::optional<Indicator::IndicatorService> _indicators;
    ObjectivePhaseData _placing;
    PhaseSetting _setting{{}, Field.Hero.GetTransform(), Field, Field.Panel, Field.Combat.GetDropSpawner()};

protected:
    std::optional<ObjectivePhase> Phase;
};

TEST_P(ShippedObjective, FallsToAGrownRifleWithinItsTime) {
    Field.ArmHero();
    Stats::StatModifierSystem::GetInstance().ModifyStat(
        Assets::Load<Stats::GroupTag>("Data/Stats/Groups/Damage")->Number(),
        {Stats::StatValue::Mode::NormalizedPercent, 4});
    Play(3);
    Show("1-far");
    StandOff(8);
    Play(1);
    Show("2-near");
    EXPECT_GT(Count<FigureRenderer>(), 0u);
    EXPECT_THAT(Field.Exposed(), testing::IsEmpty());

    StandOff(4);
    Play(2);
    Show("3-fight");
    EXPECT_FALSE(Field.Goal->IsCompleted());
    Play(60);
    ASSERT_TRUE(Field.Goal->IsCompleted());
    EXPECT_EQ(Count<DroppableController>(), Field.Data->Drops.size());

    Field.Run(1.2);
    Show("4-won");
    ExpectNothingLeft();
    EXPECT_TRUE(Field.Panel.HasCompletedObjective());
}

TEST_P(ShippedObjective, CallsEnemiesAndLeavesWhenItsTimeIsUp) {
    StandOff(4);
    EXPECT_NEAR(Play(60), Field.Data->Duration, 0.1);
    EXPECT_GT(Field.Combat.EnemiesContainer().Count(), 5);
    EXPECT_THAT(Field.Exposed(), testing::IsEmpty());
    ExpectNothingLeft();
    EXPECT_EQ(Count<DroppableController>(), 0u);
    EXPECT_TRUE(Field.Panel.HasCompletedObjective());
}

TEST_P(ShippedObjective, LeavesWhenItFailsHalfBroken) {
    Field.ArmHero();
    StandOff(4);
    Play(6);
    StandOff(Field.Data->FailureDistance + 1);
    EXPECT_LT(Play(1), 0.1);
    ExpectNothingLeft();
}

TEST_P(ShippedObjective, LeavesWhenNobodyComes) {
    EXPECT_NEAR(Play(60), Field.Data->ReachDuration, 0.1);
    ExpectNothingLeft();
    EXPECT_FALSE(Field.Panel.HasPlayedAnyObjective());
}

INSTANTIATE_TEST_SUITE_P(, ShippedObjective, testing::Values("Nest", "EggCore", "HermitKing"),
                         [](const auto& it) { return it.param; });

}  // namespace
}  // namespace Veskar::Mirel::Game::GameplaySequencing
