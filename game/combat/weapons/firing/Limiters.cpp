/*
 * Turns limiter data into conditions that hold a weapon's fire, judged by where the target stands.
 * The limiters keep no state of their own and read their data at each call, so a changed range or
 * tolerance counts from the next call on.
 */
#include "game/combat/weapons/firing/Limiters.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"

namespace Veskar::Mirel::Game::Weapon {
namespace {

Vector3 AxisOf(Space space) {
    switch (space) {
        case Space::Forward: return Vector3::Forward();
        case Space::Back: return Vector3::Back();
        case Space::Up: return Vector3::Up();
        case Space::Down: return Vector3::Down();
        case Space::Right: return Vector3::Right();
        case Space::Left: return Vector3::Left();
    }
    throw ArgumentOutOfRangeError("Space");
}

class FacingLimitMode final : public ILimiterProvider {
public:
    explicit FacingLimitMode(const FacingLimitData& data) : _data(data) {}

    // The tolerance bounds a dot product, not an angle, so a higher one is stricter: at 0.5, a
    // result of 0.4 holds fire and 0.5 itself does not.
    bool HoldsFire(const Transform& weapon, Vector3 target) const override {
        const Vector3 towardsTarget = (target - weapon.Position()).Flat().Normalised();
        return Dot(towardsTarget, weapon.DirectionToWorld(AxisOf(_data.Space))) < _data.Tolerance;
    }

private:
    const FacingLimitData& _data;
};

class RangeLimitMode final : public ILimiterProvider {
public:
    explicit RangeLimitMode(const RangeLimitData& data) : _data(data) {}

    // A target exactly at the range can still be shot at.
    bool HoldsFire(const Transform& weapon, Vector3 target) const override {
        return (target - weapon.Position()).Length() > _data.Range;
    }

private:
    const RangeLimitData& _data;
};

}  // namespace

// The match is on the exact class, so data derived from either one ends in the error too.
std::unique_ptr<ILimiterProvider> MakeLimiter(const ILimiterData* data) {
    if (IsExactly<RangeLimitData>(data)) return std::make_unique<RangeLimitMode>(*As<RangeLimitData>(data));
    if (IsExactly<FacingLimitData>(data)) return std::make_unique<FacingLimitMode>(*As<FacingLimitData>(data));
    throw ArgumentOutOfRangeError("data", "No limiter fits the weapon's data.");
}

}  // namespace Veskar::Mirel::Game::Weapon
