#pragma once

// The objectives that are met when every unit that counts towards the progress is destroyed. One without such a unit
// can only fail.

#include "game/arena/objectives/DefaultObjective.h"

namespace Veskar::Mirel::Game::Components::Objectives {

class BreakableObjective : public DefaultObjective {
public:
    void Configure(const Game::Objectives::ObjectiveData& data) override;
    void Initialise(ObjectiveProgressView* view, Vector3 position, IPoolingService& poolingService) override;

protected:
    void BeginFight() override;
    void AbandonFight() override;
    virtual bool StartsExposed(const ObjectiveUnitWithHealth&) const { return true; }

private:
    Tally GetTally() const override;
    float Progress() const override;
    int CountStanding() const;

    std::vector<Ref<ObjectiveUnitWithHealth>> _objectiveUnitsWithHealth;
    int _initialUnitsCount = 0;
};

/// All its units can be hit from the start.
class NestObjective final : public BreakableObjective {};

/// Some of its units are protected by their children, and some of those shoot.
class EggCoreObjective final : public BreakableObjective {
private:
    void BeginFight() override;
    void AbandonFight() override;
    bool StartsExposed(const ObjectiveUnitWithHealth& unit) const override;
};

}  // namespace Veskar::Mirel::Game::Components::Objectives
