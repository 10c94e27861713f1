#pragma once

#include <memory>

#include "game/combat/weapons/targeting/TargetFinders.h"

namespace Veskar::Mirel::Game::Weapon {

struct IProjectileData;
struct WeaponData;

/// The target finders of one weapon, or of one shot that releases others. Each is made when it is first asked for, so
/// that nobody searches a horde for nothing. The data lies in an asset.
class UtilsController {
public:
    /// Distances are measured from `owner`. Every target on the data's layers is a candidate.
    UtilsController(const IProjectileData& data, Transform& owner, const View::IViewBoundsProvider& view);
    /// With the weapon's priority tags.
    UtilsController(const WeaponData& data, Transform& owner, const View::IViewBoundsProvider& view);
    /// With tags that lie in an asset.
    UtilsController(const IProjectileData& data, Transform& owner, const View::IViewBoundsProvider& view,
                    std::span<const TargetTag> targetTags, bool onlyTargetFromTags);

    NearestTargetFinder& Nearest();
    RandomTargetFinder& Random();
    /// The one that the weapon aims with. Null when neither its direction nor its fan names a kind of target.
    const TargetFinder* GetTargetFinder();
    /// The one that its shots aim with, null when they fly at nothing. Raises an `ArgumentOutOfRangeError` when their
    /// direction should name a kind of target and does not.
    const TargetFinder* GetDirectionFinder();

    /// Once a frame.
    void OnUpdate();
    /// Forgets whom the finders ignore.
    void Reset();
    /// New finders, in effect. Shots under way keep their targets.
    void Renew();
    /// For the next shot to be released: renewed finders that search at once and pass over `ignored`. Allocates
    /// nothing.
    void StartAfresh(const Collider* ignored = nullptr);

private:
    template <class Visit>
    void ForEachFinder(Visit visit);

    const IProjectileData& _data;
    Ref<Transform> _owner;
    const View::IViewBoundsProvider& _view;
    std::span<const TargetTag> _targetTags;
    bool _onlyTargetFromTags;
    std::unique_ptr<NearestTargetFinder> _nearest;
    std::unique_ptr<RandomTargetFinder> _random;
};

}  // namespace Veskar::Mirel::Game::Weapon
