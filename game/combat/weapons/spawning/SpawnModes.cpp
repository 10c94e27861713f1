#include "game/combat/weapons/spawning/SpawnModes.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "game/combat/weapons/spawning/ProjectileOrigin.h"
#include "game/combat/weapons/targeting/UtilsController.h"
#include "game/common/utils/ChildTransform.h"

namespace Veskar::Mirel::Game::Weapon {
namespace {

using Weapons::Data::Spawn::DefaultSpawnData;
using Weapons::Data::Spawn::FanSpawnData;
using Weapons::Data::Spawn::OriginSpawnData;
using Weapons::Data::Spawn::RandomSpawnData;
using Weapons::Data::Spawn::SplitSpawnData;
using Weapons::Data::Spawn::SpreadSpawnData;

template <class Marker>
Transform* FindMarker(const Transform& root) {
    const Marker* marker = root.GetObject().GetComponentInChildren<Marker>();
    return marker ? &marker->GetTransform() : nullptr;
}

/// Along its axes, whatever its scale.
Vector3 OffsetFrom(const Transform& base, Vector3 offset) {
    return base.Position() + base.DirectionToWorld(offset);
}

class DefaultSpawnMode final : public ISpawnProvider {
public:
    explicit DefaultSpawnMode(Transform& owner) : _owner(owner) {}

    std::optional<SpawnData> GetPlacement(const Transform&) override {
        return SpawnData{_owner->Position(), _owner->Rotation()};
    }

private:
    Ref<Transform> _owner;
};

class OriginSpawnMode final : public ISpawnProvider {
public:
    OriginSpawnMode(const OriginSpawnData& data, Transform& owner, Transform& weapon)
        : _data(data),
          _owner(owner),
          _projectileOrigin(data.IsTransformProjectileBased ? FindMarker<ProjectileOrigin>(weapon) : nullptr),
          _childTransform(FindMarker<ChildTransform>(owner)) {}

    std::optional<SpawnData> GetPlacement(const Transform& shot) override {
        constexpr Vector3 k_aboutX{1, 0, 0};
        constexpr Vector3 k_aboutY{0, 1, 0};
        if (_projectileOrigin) return Place(shot, *_projectileOrigin, k_aboutX);

        if (_data.IsBasedOnCharacterTransform) {
            if (_childTransform) return Place(shot, *_childTransform, k_aboutY);
            Log::Warning("No child with component: ChildTransform");
        }
        return Place(shot, *_owner, k_aboutX);
    }

private:
    SpawnData Place(const Transform& shot, const Transform& base, Vector3 keptAngles) const {
        const Vector3 position = OffsetFrom(base, _data.PositionOffset);
        if (_data.IsRotationIndependent) return {position, shot.Rotation()};
        return {position, Quaternion::Euler(Scaled(base.Rotation().EulerAngles(), keptAngles))};
    }

    const OriginSpawnData& _data;
    Ref<Transform> _owner;
    Ref<Transform> _projectileOrigin;
    Ref<Transform> _childTransform;
};

class RandomSpawnMode final : public ISpawnProvider {
public:
    RandomSpawnMode(const RandomSpawnData& data, RandomTargetFinder& finder) : _data(data), _finder(finder) {}

    std::optional<SpawnData> GetPlacement(const Transform&) override {
        const Transform* target = _finder.GetNewTarget();
        if (!target) return {};
        return SpawnData{OffsetFrom(*target, _data.Offset), Quaternion::Identity()};
    }

private:
    const RandomSpawnData& _data;
    RandomTargetFinder& _finder;
};

/// The point from which shots fan out.
class FanBase {
public:
    FanBase(const FanSpawnData& data, Transform& owner, Transform& weapon, UtilsController& utils)
        : _owner(owner),
          _projectileOrigin(data.IsTransformProjectileBased ? FindMarker<ProjectileOrigin>(weapon) : nullptr),
          _targetFinder(data.MindsNearestTarget() ? &utils.Nearest() : nullptr) {}

    const Transform& Get() const { return _projectileOrigin ? *_projectileOrigin : *_owner; }

    /// So far from the base, unless the target stands behind it: an enemy closer than the muzzle must still be hit.
    Vector3 StartAt(Vector3 offset) const {
        const Transform& base = Get();
        const auto target = _targetFinder ? _targetFinder->GetTarget().GetPosition() : std::nullopt;
        const bool isTargetBehind = target && Dot(*target - base.Position(), base.Forward()) < 0;
        return isTargetBehind ? _owner->Position() : base.Position() + offset;
    }

private:
    Ref<Transform> _owner;
    Ref<Transform> _projectileOrigin;
    const TargetFinder* _targetFinder;
};

class SplitSpawnMode final : public ISpawnProvider {
public:
    SplitSpawnMode(const SplitSpawnData& data, FanBase base) : _data(data), _base(base) {}

    std::optional<SpawnData> GetPlacement(const Transform&) override {
        const Vector3 direction = Quaternion::Euler(_data.GetDirection()) * _base.Get().Forward();
        return SpawnData{_base.StartAt(_data.PositionOffset + direction), Quaternion::LookRotation(direction)};
    }

private:
    const SplitSpawnData& _data;
    FanBase _base;
};

class SpreadSpawnMode final : public ISpawnProvider {
public:
    SpreadSpawnMode(const SpreadSpawnData& data, FanBase base) : _data(data), _base(base) {}

    std::optional<SpawnData> GetPlacement(const Transform&) override {
        Vector3 angles;
        for (int axis = 0; axis < 3; ++axis) angles[axis] = Random::Range(_data.MinAngle[axis], _data.MaxAngle[axis]);

        const Transform& base = _base.Get();
        const Vector3 offset = _data.IsOffsetLocal ? Quaternion::Euler(angles) * base.Forward() : _data.PositionOffset;
        return SpawnData{_base.StartAt(offset), Quaternion::Euler(angles + base.Rotation().EulerAngles())};
    }

private:
    const SpreadSpawnData& _data;
    FanBase _base;
};

}  // namespace

std::unique_ptr<ISpawnProvider> MakeSpawnMode(const Weapons::Data::Spawn::ISpawnData* data, Transform& owner,
                                              Transform& weapon, UtilsController& utils) {
    if (const auto* spread = As<SpreadSpawnData>(data))
        return std::make_unique<SpreadSpawnMode>(*spread, FanBase(*spread, owner, weapon, utils));
    if (const auto* split = As<SplitSpawnData>(data))
        return std::make_unique<SplitSpawnMode>(*split, FanBase(*split, owner, weapon, utils));
    if (const auto* random = As<RandomSpawnData>(data))
        return std::make_unique<RandomSpawnMode>(*random, utils.Random());
    if (const auto* origin = As<OriginSpawnData>(data))
        return std::make_unique<OriginSpawnMode>(*origin, owner, weapon);
    if (As<DefaultSpawnData>(data)) return std::make_unique<DefaultSpawnMode>(owner);
    throw ArgumentOutOfRangeError("data", "No spawn mode fits the shot's data.");
}

}  // namespace Veskar::Mirel::Game::Weapon
