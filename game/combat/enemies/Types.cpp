#include "game/combat/enemies/Types.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/assets/AssetPath.h"
#include "engine/assets/Assets.h"
#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/enemies/EnemyAnimatorController.h"
#include "game/combat/enemies/EnemyHealthBar.h"
#include "game/combat/enemies/EnemyTrap.h"
#include "game/combat/enemies/EnemyView.h"
#include "game/combat/enemies/HealthManager.h"
#include "game/combat/enemies/KillCounterDisplay.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/enemies/data/EnemyPhaseData.h"
#include "game/combat/feedback/FlashController.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game {
namespace {

/// Without the animation nobody would see a shot coming, and without a next state the enemy would stop for good.
void CheckStates(const EnemyData& enemy) {
    for (const auto& state : enemy.States) {
        if (!state || !state->Transition) continue;
        const std::string& next = state->Transition->NextStateId;
        if (std::ranges::none_of(enemy.States, [&](const auto& other) { return other && other->StateId == next; }))
            throw Error(Format("\"{0}\" leads to no state \"{1}\"", state->StateId, next));

        const auto* attack = As<Enemies::FSM::Data::EnemyRangeAttackStateData>(state);
        if (!attack || attack->AnimationStateId.empty()) continue;
        const auto* look = Assets::Load<Enemies::EnemyView>(enemy.ArtPath);
        const Animator* animator = look ? look->GetAnimator() : nullptr;
        const AnimatorGraph* graph = animator ? animator->Graph() : nullptr;
        if (!graph ||
            std::ranges::find(graph->States, attack->AnimationStateId, &AnimatorState::Name) == graph->States.end())
            throw Error(Format("\"{0}\" has no animation \"{1}\"", enemy.ArtPath, attack->AnimationStateId));
    }
}

}  // namespace

void EnemyData::Describe(RulesOf<EnemyData>& rules) {
    rules.Member(&EnemyData::Layer).Form(Layers::Read);
    rules.Member(&EnemyData::ArtPath).Form(AssetPath::ReadOf<EnemyView>);
    rules.AfterRead(CheckStates);
}

void RegisterEnemiesTypes(TypeRegistry& types) {
    types.Add<EnemiesContainerData>();
    types.Add<EnemyAnimatorController>();
    types.Add<EnemyData>()
        .Needs({"ArtPath"})
        .NeedsIf("HasStateSequence", {"States"})
        .NeedsUnless("HasStateSequence", {"MoverData", "DamageData"});
    types.Add<EnemyTrapsContainerData>();
    types.Add<EnemyHealthBar>().Needs({"BarImage"});
    types.Add<KillCounterDisplay>();
    types.Add<Enemies::EnemyTrap>();
    types.Add<Enemies::EnemyView>();
    types.Add<Enemies::HealthManager>();
    types.Add<GameplaySequencing::FlockEnemyPhaseData>();

    types.Add<Enemies::FollowTargetMoverData>();
    types.Add<Enemies::StaticMoverData>();

    types.Add<Enemies::Data::Damage::RangeDamageData>();
    types.Add<Enemies::Data::Damage::StaticDamageData>();
    types.Add<Enemies::Data::Damage::StaticOverTimeDamageData>();

    types.Add<Enemies::AreaOfEffectModifierData>();
    types.Add<Enemies::KnockbackModifierData>();
    types.Add<Enemies::NoModifierData>();

    types.Add<Enemies::FSM::Data::IEnemyStateData>().Needs({"Transition"}).DoesNothing();
    types.Add<Enemies::FSM::Data::EnemyIdleStateData>();
    types.Add<Enemies::FSM::Data::EnemyRangeAttackStateData>();
    types.Add<Enemies::FSM::Transition::DurationTransitionData>();
}

}  // namespace Veskar::Mirel::Game
