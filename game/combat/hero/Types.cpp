#include "game/combat/hero/Types.h"

#include "engine/animation/Animator.h"
#include "engine/assets/AssetPath.h"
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
#include "game/combat/hero/PlayerData.h"
#include "game/combat/hero/PlayerView.h"
#include "game/combat/hero/ShipGates.h"
#include "game/combat/hero/Steering.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/common/actors/TargetContainerData.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game {

void PlayerData::Describe(RulesOf<PlayerData>& rules) {
    rules.Member(&PlayerData::Skills).Form(AssetPath::Read);
    rules.Member(&PlayerData::ArtPath).Form(AssetPath::ReadOf<PlayerView>);
}

void RegisterHeroTypes(TypeRegistry& types) {
    types.Add<BodyRotationController>().Needs({"InputVariable", "Character"});
    types.Add<CharacterAnimatorController>().Needs({"Input"}).Operation("OnHit", &CharacterAnimatorController::OnHit);
    types.Add<CharacterFacing>().Needs({"Animator"});
    types.Add<CharacterHealthController>().Needs({"PlayerHealthVariable"});
    types.Add<CharacterMovementController>().Needs({"CharacterController", "InputVariable"});
    types.Add<CharacterSkillsController>().Needs({"PlayerLevel"});
    types.Add<CharacterVariableHealthDisplay>().Needs({"Health", "BarImage"});
    types.Add<DirectionIndicatorDisplay>().Needs({"InputVariable", "UiAimOutliner"});
    types.Add<ExperienceFormulaData>();
    types.Add<HpView>().Needs({"FillImage"});
    types.Add<MuzzleFlashPlayer>().Needs({"Animator"});
    types.Add<Player>().Needs({"TransitionData", "TargetContainerData", "PlayerContainerData", "Target", "Collider",
                               "ViewRoot", "WeaponsController", "CharacterAnimatorController", "CharacterSkills",
                               "CharacterMovement", "VariableDamageReceiver", "BodyRotationController",
                               "CharacterHealthController", "PlayerCollectController",
                               "CharacterVariableHealthDisplay"});
    types.Add<PlayerCollectController>();
    types.Add<PlayerContainerData>();
    types.Add<PlayerData>();
    types.Add<PlayerDataCarrier>();
    types.Add<PlayerDeath>().Operation("Spawn", &PlayerDeath::Spawn);
    types.Add<PlayerView>().Needs({"Animator"});
    types.Add<ShipGates>().Operation("ShowShipGates", &ShipGates::ShowShipGates);
    types.Add<VariableDamageReceiver>().Needs({"Variable"});
}

}  // namespace Veskar::Mirel::Game
