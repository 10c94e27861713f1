#include <set>

#include "engine/physics/Physics.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Canvas.h"
#include "game/arena/actions/SquadActionsBuilder.h"
#include "game/arena/actions/SquadActionsService.h"
#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/ground/ChunkControllerBuilder.h"
#include "game/arena/objectives/ObjectiveBuilder.h"
#include "game/arena/timeline/data/DropSequenceData.h"
#include "game/arena/timeline/data/PhaseData.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/common/actors/Unit.h"
#include "game/common/toasts/ToastData.h"
#include "tests/support/ArenaNames.h"
#include "tests/support/arena/TestArena.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

/// With the ground, the objectives and the squad actions of the game.
class ShippedArenas : public testing::TestWithParam<std::string>, IToastParentProvider {
protected:
    void SetUp() override {
        _data = Assets::Load<ArenaData>("Data/Arena/" + GetParam());
        ASSERT_NE(_data, nullptr);

        CombatServices& combat = *_arena.Combat;
        const ObjectiveBuilder objectives({*Assets::Load<UnitsContainerData>(UnitsContainerData::ResourcePath),
                                           combat.Targets(), *_arena.View, combat.GetEnemySpawner()});
        const SquadActionsBuilder actions({*_arena.View, combat.GetDropSpawner()});
        combat.Items()->For<ObjectiveData>([objectives](ObjectiveData& data) { return objectives.Build(data); });
        combat.Items()->For<ActionData>([actions](ActionData& data) { return actions.Build(data); });
        _arena.MakePools(*_data);

        _arena.Setting.Actions = &_actions.emplace(&_data->DropSequence->Actions, *_arena.Pools);
        _arena.Setting.Chunks = &ChunkControllerBuilder(_arena.Hero->GetTransform(), &*_actions)
                                     .Build(_data->ArenaType->ChunkControllerData());
        _arena.Setting.ToastParent = this;
        _arena.Play(*_data);
    }

    SceneObject* GetToastParent() override { return &_screen; }

    /// Those that can be hit now, the king among them.
    static std::vector<const DamageReceiver*> PartsOfGoals() {
        std::vector<const DamageReceiver*> parts;
        for (const Ref<Unit>& unit : Assets::Load<UnitsContainerData>(UnitsContainerData::ResourcePath)->Find()) {
            const auto* enemy = unit->GetComponent<Enemy>();
            if (!enemy || enemy->Data().Tag == TargetTag::MiniBoss)
                parts.push_back(unit->GetComponent<DamageReceiver>());
        }
        EXPECT_FALSE(parts.empty());
        return parts;
    }

    TestArena _arena;
    SceneObject& _screen = _arena.Add<Canvas>("Screen").GetObject();
    ArenaData* _data = nullptr;
    std::optional<SquadActionsService> _actions;
};

TEST_P(ShippedArenas, PlaysToItsEndWithoutAComplaintAndBringsEveryKindOfEnemy) {
    bool isWon = false;
    GameplaySequencer::OnArenaOutro().Subscribe(&_arena, [&](bool) { isWon = true; });

    // One that is culled at birth is never seen here.
    std::set<const EnemyData*> seen;
    for (int second = 0; second < 500 && !isWon; ++second) {
        _arena.RunSeconds(1);
        for (const Ref<Enemy>& enemy : _arena.Horde()) {
            seen.insert(&enemy->Data());
            if (enemy->Position().Length() < 5) enemy->GetDamageReceiver().Destroy();
        }
    }

    EXPECT_TRUE(isWon);
    EXPECT_EQ(_arena.StartedItems.size(), _data->Sequence.size());
    for (const ArenaEnemyData& entry : _data->Enemies)
        EXPECT_TRUE(seen.contains(entry.Enemy) || entry.Enemy->Tag == TargetTag::MiniBoss) << entry.Enemy->Name();
}

TEST_P(ShippedArenas, EveryObjectiveCanBeReachedAndTellsWhatToDo) {
    for (const ObjectiveData* objective : _data->Objectives) {
        SCOPED_TRACE(objective->Name());
        _arena.MoveHero({6, 0, 0});  // where none rises
        ASSERT_TRUE(_arena.RunUntil([] { return Scenes::FindComponent<ObjectiveAreaIndicator>(); }, 200));
        _arena.MoveHero(Scenes::FindComponent<ObjectiveAreaIndicator>()->GetTransform().Position().Flat());
        _arena.RunSeconds(1);
        EXPECT_TRUE(_arena.Sequencer->IsObjectivePhaseActive());
        EXPECT_EQ(_screen.ChildCount(), 1);
        // Strength and ramp reach nests, eggs and kings as they reach a crab. Their lightest part has 80 of its own.
        const Stat& crab = _data->Enemies[0].Enemy->Health;
        for (const DamageReceiver* part : PartsOfGoals())
            EXPECT_GE(part->MaxHealth(), 79.9f * crab.GetValue() / 20) << part->Name();

        _arena.RunSeconds(objective->Duration + 5);
        EXPECT_FALSE(_arena.Sequencer->IsObjectivePhaseActive());
        EXPECT_EQ(_screen.ChildCount(), 0);
    }
}

TEST_P(ShippedArenas, ObjectivesStandClearOfPropsAndClearNoneInSight) {
    constexpr float outOfSight = 34;  // metres to the middle of a chunk: half of it, and half a screen

    _arena.RunSteps(2);
    for (const GameplaySequenceItem& item : _data->Sequence) {
        for (const auto& phase : item.Spawns) {
            const auto* objective = As<ObjectivePhaseData>(phase);
            if (!objective) continue;
            SCOPED_TRACE(item.name);
            if (objective->PositionSourceType == PositionSourceType::Slot) {
                EXPECT_GE(objective->MinDistance, outOfSight);
            } else {
                EXPECT_THAT(Physics::CollidersInSphere(objective->Position, 4.5f, LayerMask::Named({"Obstacle"})),
                            testing::IsEmpty());
            }
        }
    }
}

TEST_P(ShippedArenas, NeverLacksASteadyStreamOfEnemies) {
    float coveredUntil = 8;  // a first run begins with a few placed by hand
    for (const GameplaySequenceItem& item : _data->Sequence) {
        EXPECT_LE(item.Timestamp, coveredUntil) << item.name;
        if (item.EndExistingPhases) coveredUntil = item.Timestamp;
        for (const auto& phase : item.Spawns)
            if (const auto* stream = As<RegularEnemyPhaseData>(phase))
                coveredUntil = std::max(coveredUntil, item.Timestamp + stream->Duration);
    }
    EXPECT_GE(coveredUntil, _data->WinTimeSeconds);
}

INSTANTIATE_TEST_SUITE_P(All, ShippedArenas, testing::ValuesIn(ArenaNames()), [](const auto& it) { return it.param; });

}  // namespace
}  // namespace Veskar::Mirel::Game::GameplaySequencing
