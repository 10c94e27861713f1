#pragma once

#include "game/arena/objectives/ObjectiveBuilder.h"
#include "game/arena/objectives/ObjectiveProgressView.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/combat/setup/CombatServices.h"
#include "game/combat/setup/PoolPlan.h"
#include "game/common/pooling/PoolingService.h"
#include "game/common/timescale/TimeScaleService.h"
#include "tests/support/TestWorld.h"
#include "tests/support/game/FixedView.h"

namespace Veskar::Mirel::Game {

/// Bare ground with the hero at the origin, the HUD's panel, and one objective that is driven as its phase would.
class ObjectiveField : public TestWorld, public FixedView {
public:
    static constexpr Vector3 Spot{0, 0, 6};

    ObjectiveField();

    /// Makes the pools for the objective of this asset, and brings the hero into play. Once.
    void Prepare(const std::string& path);
    /// The same, and then puts the objective on the spot.
    void Place(const std::string& path);
    /// Lets the activation play to its end.
    void Start();
    /// Reports to the panel in every step. It stops early when the objective is met.
    void Fight(float seconds);
    void ArmHero();

    /// The receiver of the object at this path below the objective.
    DamageReceiver& UnitAt(const std::string& path) const;
    void Kill(const std::string& path) { UnitAt(path).Receive(1e6f, nullptr, {}); }
    /// The names of the units and bosses that the hero's weapons could aim at.
    std::vector<std::string> Exposed() const;
    std::string PanelText(const std::string& label) const;

    Services::TimeScaleService TimeScale;
    std::shared_ptr<Mirel::Services::PoolingService> Pools;
    Player& Hero;
    ObjectiveProgressView& Panel;
    CombatServices Combat;
    UnitsContainerData& Units;
    ObjectiveBuilder Builder;
    ObjectiveData* Data = nullptr;
    Ref<Objective> Goal;
    float Timer = 0;
};

}  // namespace Veskar::Mirel::Game
