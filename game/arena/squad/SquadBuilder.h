#pragma once

// Turns a kind of trooper and a slot into a living trooper: the common root with the kind's figure in it, his weapons
// as they are upgraded, his health, what happens when he falls, and his state machine. Then it lets him land.

#include "game/arena/squad/SquadSetting.h"
#include "game/arena/squad/abilities/AbilityFactory.h"
#include "game/arena/squad/formation/SquadFormationController.h"

namespace Veskar::Mirel::Game {
class ActorWeaponsController;
}

namespace Veskar::Mirel::Game::Squads {

class SquadService;

class SquadBuilder {
public:
    static constexpr const char* TrooperTemplatePath = "Prefabs/Squads/Trooper";

    /// Puts the formation into the scene. The service owns the setting and the builder.
    SquadBuilder(const SquadSetting& setting, SquadService& squadService);

    /// Null once the scene has ended.
    ISlotProvider* SlotProvider() const { return _squadFormationController.Get(); }
    void BindGameplaySequencer(GameplaySequencing::GameplaySequencer& sequencer);

    /// Null, and a warning, when a template is missing or lacks a part. A build that fails or throws leaves nothing.
    TrooperController* Build(TrooperData& data, FormationSlot& slot) const;

private:
    struct Recruit;

    const SquadMemberUpgradeState* FindUpgradeState(const TrooperData& data) const;
    ActorWeaponsController& PrepareShooter(const Recruit& recruit) const;
    TrooperController& AddController(const Recruit& recruit, ActorWeaponsController& weapons) const;
    void ObserveHits(const TrooperController& trooper) const;
    void ObserveFall(TrooperController& trooper, TrooperStateMachine& stateMachine, FormationSlot& slot) const;
    void SetTrooperStateMachine(const Recruit& recruit, TrooperController& trooper,
                                TrooperStateMachine& stateMachine) const;

    const SquadSetting& _setting;
    SquadService& _squadService;
    AbilityFactory _abilityFactory;
    Ref<SquadFormationController> _squadFormationController;
};

}  // namespace Veskar::Mirel::Game::Squads
