#pragma once

// The hero's root. It builds his look, gives his components their stats and switches them on and off together. A scene
// brings him to life in three calls, between which an entry ceremony may play:
//
//     player.Setup();
//     player.Initialise(viewBounds);   // then give him his primary weapon
//     player.Kickstart(skillSystem);
//
// The root never turns; his view does.

#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "game/combat/hero/PlayerDataCarrier.h"
#include "game/common/actors/ContainerData.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Orvane {
class Collider;
}

namespace Veskar::Mirel::Game {

class ActorWeaponsController;
class BodyRotationController;
class CharacterAnimatorController;
class CharacterHealthController;
class CharacterMovementController;
class CharacterSkillsController;
class CharacterVariableHealthDisplay;
class PlayerCollectController;
class PlayerView;
class Target;
class TargetContainerData;
class VariableDamageReceiver;
struct ISkillSystem;
struct PlayerContainerData;

/// A component beside the hero that sums up what his weapons do.
struct IDamageTracker {
    virtual ~IDamageTracker() = default;
    virtual void Initialise(ActorWeaponsController& weapons, const std::shared_ptr<ISkillSystem>& skillSystem) = 0;
};

class Player final : public Component {
public:
    static constexpr const char* TemplatePath = "Prefabs/Player";

    /// Enters the registries of targets and of players, until his object is destroyed.
    void Setup();
    /// Builds his look and prepares his weapons. The provider outlives him.
    void Initialise(const IViewBoundsProvider& viewBoundsProvider);
    /// After `Initialise`: fills his health and sets him going. The skill system may be null.
    void Kickstart(std::shared_ptr<ISkillSystem> skillSystem = nullptr);

    /// Switches his components along with him.
    void SetEnabled(bool isEnabled);
    /// Both stop everything but the animation.
    void PlayerDied();
    void PlayerBeamingUp();

    PlayerData& GetPlayerData() const { return *_transitionData->PlayerData; }
    /// Null before `Initialise`.
    PlayerView* GetPlayerView() const { return _playerView.Get(); }
    void SetPlayerView(Ref<PlayerView> view) { _playerView = view; }

    ActorWeaponsController& GetActorWeaponsController() const { return *_weaponsController; }
    CharacterHealthController& HealthController() const { return *_characterHealthController; }
    PlayerCollectController& GetPlayerCollectController() const { return *_playerCollectController; }
    VariableDamageReceiver& GetDamageReceiver() const { return *_variableDamageReceiver; }
    Target& GetTarget() const { return *_target; }
    Collider& GetCollider() const { return *_collider; }
    /// Null when nobody keeps count.
    IDamageTracker* DamageTracker() const;

    void OnWake() override { SetEnabled(false); }
    void OnDestroyed() override;

private:
    void StopAllButAnimator();

    PlayerDataCarrier* _transitionData = nullptr;
    TargetContainerData* _targetContainerData = nullptr;
    PlayerContainerData* _playerContainerData = nullptr;
    Ref<Target> _target;
    Ref<Collider> _collider;
    Ref<Transform> _viewRoot;
    Ref<PlayerView> _playerView;
    Ref<ActorWeaponsController> _weaponsController;
    Ref<CharacterAnimatorController> _characterAnimatorController;
    Ref<CharacterSkillsController> _characterSkills;
    Ref<CharacterMovementController> _characterMovement;
    Ref<VariableDamageReceiver> _variableDamageReceiver;
    Ref<BodyRotationController> _bodyRotationController;
    Ref<CharacterHealthController> _characterHealthController;
    Ref<PlayerCollectController> _playerCollectController;
    Ref<CharacterVariableHealthDisplay> _characterVariableHealthDisplay;
    std::vector<Ref<SceneObject>> _shownWhileSteered;  // his ring and his bar

    ORVANE_MEMBERS(Player, (), _transitionData, _targetContainerData, _playerContainerData, _target, _collider,
                   _viewRoot, _weaponsController, _characterAnimatorController, _characterSkills, _characterMovement,
                   _variableDamageReceiver, _bodyRotationController, _characterHealthController,
                   _playerCollectController, _characterVariableHealthDisplay, _shownWhileSteered)
};

struct PlayerContainerData : ContainerData<Player> {
    static constexpr const char* ResourcePath = "Variables/PlayerContainer";

    ORVANE_MEMBERS(PlayerContainerData, (Asset))
};

}  // namespace Veskar::Mirel::Game
