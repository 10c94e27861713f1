#pragma once

// On a trooper's root. It switches him as a whole: his weapons, his health and its bar, and whether enemies go for him.

#include <list>
#include <memory>

#include "engine/animation/AnimatorGraph.h"
#include "engine/scene/SceneObject.h"
#include "game/common/stats/Stat.h"

namespace Orvane {
class Animator;
class Collider;
}  // namespace Orvane

namespace Veskar::Mirel::Game {
class ActorWeaponsController;
class DamageReceiver;
class Target;
class TargetContainerData;
class TrooperHealthObserver;
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Squads {

struct TrooperData;
class TrooperView;

/// The components are those of the trooper's own root and figure.
struct TrooperParts {
    TrooperData* Data = nullptr;
    TrooperView* View = nullptr;
    Collider* Body = nullptr;
    ActorWeaponsController* Weapons = nullptr;
    DamageReceiver* Receiver = nullptr;
    Game::Target* Target = nullptr;
    TargetContainerData* Targets = nullptr;
    std::shared_ptr<TrooperHealthObserver> HealthBar;
};

class TrooperController final : public Component {
public:
    void Initialise(TrooperParts parts) { _parts = std::move(parts); }

    /// Switches his parts along with him. He fights when he is enabled and has landed.
    void SetEnabled(bool isEnabled);
    /// Of his figure.
    void SetVisible(bool isVisible);
    /// Drops him there. Until he has landed he is out of the fight, and his body collides with nothing.
    void Land(Vector3 place);

    /// Sets a trigger of his animator, and lasts as long as the animation that it leads to.
    Routine Perform(AnimatorId trigger) const;

    /// A stat without tags that lives as long as he does, for a part of his to point at.
    const Stat& OwnStat(float value) { return _ownStats.emplace_back(value); }

    const TrooperParts& Parts() const { return _parts; }
    TrooperData& GetTrooperData() const { return *_parts.Data; }
    DamageReceiver& GetDamageReceiver() const { return *_parts.Receiver; }
    Animator* GetAnimator() const;

    void OnDestroyed() override;

private:
    Routine Landing();
    void SwitchParts();

    TrooperParts _parts;
    std::list<Stat> _ownStats;
    bool _isLanding = false;

    ORVANE_MEMBERS(TrooperController, ())
};

}  // namespace Veskar::Mirel::Game::Squads
