#include "game/combat/hero/Types.h"

#include "engine/animation/Animator.h"
#include "engine/physics/CapsuleMover.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "game/combat/hero/CharacterAnimatorController.h"
#include "game/combat/hero/CharacterHealthController.h"
#include "game/combat/hero/CharacterSkillsController.h"
#include "game/combat/hero/ExperienceFormulaData.h"
#include "game/combat/hero/HealthBars.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/PlayerCollectController.h"
#include "game/combat/hero/PlayerView.h"
#include "game/combat/hero/ShipGates.h"
#include "game/combat/hero/Steering.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/common/actors/TargetContainerData.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game {

void RegisterHeroTypes(TypeRegistry& types) {
    types.Add<BodyRotationController>();
    types.Add<CharacterAnimatorController>().Operation("OnHit", &CharacterAnimatorController::OnHit);
    types.Add<CharacterFacing>();
    types.Add<CharacterHealthController>();
    types.Add<CharacterMovementController>();
    types.Add<CharacterSkillsController>();
    types.Add<CharacterVariableHealthDisplay>();
    types.Add<DirectionIndicatorDisplay>();
    types.Add<ExperienceFormulaData>();
    types.Add<HpView>();
    types.Add<MuzzleFlashPlayer>();
    types.Add<Player>();
    types.Add<PlayerCollectController>();
    types.Add<PlayerContainerData>();
    types.Add<PlayerData>();
    types.Add<PlayerDataCarrier>();
    types.Add<PlayerDeath>().Operation("Spawn", &PlayerDeath::Spawn);
    types.Add<PlayerView>();
    types.Add<ShipGates>().Operation("ShowShipGates", &ShipGates::ShowShipGates);
    types.Add<VariableDamageReceiver>();
}

}  // namespace Veskar::Mirel::Game
