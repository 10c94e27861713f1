#include "game/combat/hero/Player.h"

#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/base/Errors.h"
#include "engine/scene/Copy.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/hero/CharacterAnimatorController.h"
#include "game/combat/hero/CharacterHealthController.h"
#include "game/combat/hero/CharacterSkillsController.h"
#include "game/combat/hero/HealthBars.h"
#include "game/combat/hero/PlayerCollectController.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/hero/PlayerView.h"
#include "game/combat/hero/Steering.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/actors/TargetContainerData.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game {

void Player::Setup() {
    _targetContainerData->Add(_target);
    _playerContainerData->Add(this);
}

void Player::Initialise(const IViewBoundsProvider& viewBoundsProvider) {
    const std::string& artPath = GetPlayerData().ArtPath;
    const auto* look = Assets::Load<PlayerView>(artPath);
    if (!look) throw InvalidOperationError("The hero's art path names no view: " + artPath);

    _playerView = Instantiate(*look, {.Parent = &_viewRoot->GetObject(), .Position = GetTransform().Position()});
    SetEnabled(false);
    _weaponsController->Initialise(_playerView->WeaponHolder(), viewBoundsProvider);
}

void Player::Kickstart(std::shared_ptr<ISkillSystem> skillSystem) {
    ORVANE_ASSERT(_playerView, "The hero needs his view before he can start");
    const PlayerData& data = GetPlayerData();

    _characterSkills->Initialise(skillSystem);
    _characterAnimatorController->Initialise(_playerView->GetAnimator(), *_weaponsController);
    _bodyRotationController->Initialise(*_weaponsController);
    _characterMovement->Initialise(data.MovementSpeed, data.SlowModifier);
    data.BaseDamage.Initialise();
    _variableDamageReceiver->Initialise(data.MaxHealth);
    _characterHealthController->Initialise(data.HealthRegen, data.HealthRegenTickSeconds, data.MaxHealth);
    _characterVariableHealthDisplay->Initialise(data.MaxHealth);
    _playerCollectController->Initialise(data.CollectRadius, data.MovementSpeed, GetTransform());
    if (IDamageTracker* tracker = DamageTracker()) tracker->Initialise(*_weaponsController, skillSystem);
    SetEnabled(true);
}

void Player::SetEnabled(bool isEnabled) {
    Component::SetEnabled(isEnabled);
    _weaponsController->SetEnabled(isEnabled);
    _characterAnimatorController->SetEnabled(isEnabled);
    _characterSkills->SetEnabled(isEnabled);
    _characterMovement->SetEnabled(isEnabled);
    _variableDamageReceiver->SetEnabled(isEnabled);
    _bodyRotationController->SetEnabled(isEnabled);
    _characterHealthController->SetEnabled(isEnabled);
    _playerCollectController->SetEnabled(isEnabled);
    _characterVariableHealthDisplay->SetEnabled(isEnabled);
    for (const Ref<SceneObject>& mark : _shownWhileSteered) mark->SetActive(isEnabled);
}

void Player::PlayerDied() {
    StopAllButAnimator();
    _characterAnimatorController->CharacterDied();
    if (auto* sound = GetPlayerData().DeathSfx) sound->PlaySfx();
}

void Player::PlayerBeamingUp() {
    StopAllButAnimator();
    _characterAnimatorController->CharacterBeamedUp();
}

IDamageTracker* Player::DamageTracker() const {
    return GetComponent<IDamageTracker>();
}

void Player::OnDestroyed() {
    _targetContainerData->Remove(_target);
    _playerContainerData->Remove(this);
}

void Player::StopAllButAnimator() {
    SetEnabled(false);
    _characterAnimatorController->SetEnabled(true);
}

}  // namespace Veskar::Mirel::Game
