#pragma once

// A finder looks through the registry of targets every few frames and keeps its choice until it finds another. Shots,
// limiters and animators read that choice; none of them searches.

#include <optional>
#include <span>

#include "engine/base/Random.h"
#include "game/combat/damage/Interactions.h"
#include "game/common/actors/TargetContainerData.h"
#include "game/common/utils/FrameCountUpdateBlocker.h"

namespace Veskar::Mirel::Game::View {
struct IViewBoundsProvider;
}

namespace Veskar::Mirel::Game::Weapon::Utils::Targetting {

/// A hold on one life of one target, cheap to copy. It is false only when nobody was ever chosen.
class Targetable {
public:
    Targetable() = default;
    explicit Targetable(Target& target) : _target(target.UntilRemoved()) {}

    explicit operator bool() const { return _target.GetIdentity() != Identity{}; }
    bool IsRemoved() const { return *this && !_target; }

    /// None when there is no target, or no longer.
    std::optional<Vector3> GetPosition() const {
        if (const Target* target = _target.Get()) return target->GetPosition();
        return {};
    }

private:
    Ref<Target> _target;
};

class TargetFinder : public Referable {
public:
    virtual ~TargetFinder() = default;

    /// The last choice, which stays when a search finds nobody.
    Targetable GetTarget() const { return _choice; }

    virtual void Find() = 0;
    /// Once a frame; it searches in some of them.
    void OnUpdate();

    void RegisterIgnore(const SceneObject& object) { _interactionIgnorer.RegisterIgnore(object); }
    /// Forgets whom it ignores; the choice stays.
    void Reset() { _interactionIgnorer.Clear(); }
    /// Makes it as good as new. Shots under way no longer follow it, and keep the target they were fired at.
    void Renew();

protected:
    TargetFinder(LayerMask layerMask, int framesBetweenSearches);

    bool IsIgnored(const Target& target) const;

    TargetContainerData& _targetContainerData;
    LayerMask _layerMask;
    Targetable _choice;

private:
    Mirel::Utils::FrameCountUpdateBlocker _frameCountUpdateBlocker;
    Interactions::InteractionIgnorer _interactionIgnorer;
};

/// Chooses the nearest of the first kind in `targetTags` of which there are any.
class NearestTargetFinder final : public TargetFinder {
public:
    /// The tags lie in an asset. When none of them has a target, any other will do, unless `isTargetRequired`.
    NearestTargetFinder(Transform& owner, LayerMask layerMask, std::span<const TargetTag> targetTags,
                        bool isTargetRequired);

    void Find() override;

private:
    const TargetContainerData::Targets* CalculateTargets();
    Target* GetClosest(const TargetContainerData::Targets& targets) const;

    Ref<Transform> _transform;
    std::span<const TargetTag> _targetTags;
    bool _isTargetRequired;
};

/// Chooses one in view by chance, and any other when none is.
class RandomTargetFinder final : public TargetFinder {
public:
    RandomTargetFinder(const View::IViewBoundsProvider& viewBoundsProvider, LayerMask layerMask);

    void Find() override;
    /// Another pick among the candidates of the last search, which leaves the choice alone. Null when there are none.
    Transform* GetNewTarget();

private:
    Target* GetRandom();

    const View::IViewBoundsProvider& _viewBoundsProvider;
    RandomGenerator _random;
    const TargetContainerData::Targets* _targets = nullptr;
};

}  // namespace Veskar::Mirel::Game::Weapon::Utils::Targetting

namespace Veskar::Mirel::Game::Weapon {

using Utils::Targetting::NearestTargetFinder;
using Utils::Targetting::RandomTargetFinder;
using Utils::Targetting::Targetable;
using Utils::Targetting::TargetFinder;

/// What a shot knows of its target: the present choice of the finder it was fired by, or, once that finder is gone or
/// renewed, the choice at the time. Without a finder there is never a target.
class TargetMode {
public:
    explicit TargetMode(const TargetFinder* finder = nullptr)
        : _finder(finder), _firedAt(finder ? finder->GetTarget() : Targetable()) {}

    Targetable GetTarget() const { return _finder ? _finder->GetTarget() : _firedAt; }

private:
    Ref<const TargetFinder> _finder;
    Targetable _firedAt;
};

}  // namespace Veskar::Mirel::Game::Weapon
