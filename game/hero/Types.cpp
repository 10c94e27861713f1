#include "game/hero/Types.h"

#include "engine/animation/Animator.h"
#include "engine/physics/CapsuleMover.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "game/actors/TargetContainerData.h"
#include "game/hero/CharacterAnimatorController.h"
#include "game/hero/CharacterHealthController.h"
#include "game/hero/CharacterSkillsController.h"
#include "game/hero/ExperienceFormulaData.h"
#include "game/hero/HealthBars.h"
#include "game/hero/Player.h"
#include "game/hero/PlayerCollectController.h"
#include "game/hero/PlayerView.h"
#include "game/hero/ShipGates.h"
#include "game/hero/Steering.h"
#include "game/hero/VariableDamageReceiver.h"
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
