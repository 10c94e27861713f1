#include "game/combat/weapons/modifiers/ModifierModes.h"

#include "game/combat/damage/Knockback.h"

namespace Veskar::Mirel::Game::Weapons::Modifiers {
namespace {

constexpr float k_edgeOffset = 0.2f;
constexpr float k_nearlyInLine = 0.99f;  // a cosine

/// Of the edge that `point` has reached; zero when it is well inside.
Vector3 InwardNormal(const Bounds& court, Vector3 point) {
    if (point.x >= court.Max().x) return Vector3::Left();
    if (point.x <= court.Min().x) return Vector3::Right();
    if (point.z >= court.Max().z) return Vector3::Back();
    if (point.z <= court.Min().z) return Vector3::Forward();
    return {};
}

float Nudged(float value, float by) {
    return value >= 0 ? value - by : value + by;
}

}  // namespace

AreaOnHitDamageOverTimeMode::AreaOnHitDamageOverTimeMode(const Data::AreaOnHitDamageOverTimeModiferData& data,
                                                         const ModifierHost& host)
    : AreaOfEffectModifier(data) {
    host.Dealer.OnHit.Subscribe(this, [this, shot = &host.Shot](const HitParams& hit) {
        AreaStayDamageDealer* dealer = DoEffect(hit);
        if (!dealer) return;

        dealer->Credit = shot->GetDamageDealer().Credit;
        shot->OnSpawnDamageDealer.Raise(*dealer);
    });
}

KnockbackModifierMode::KnockbackModifierMode(const Data::KnockbackModifierData& data, const ModifierHost& host) {
    host.Controller.RegisterEnter(std::make_shared<KnockbackDealer>(data.Force, data.Layer));
}

void EdgeBounceModifierMode::OnFixedUpdate(float) {
    Projectiles::Mover* mover = _projectile.GetMover();
    if (!mover) return;

    const Bounds view = _viewBoundsProvider.GetViewBounds();
    const Bounds court = view.Grown(-k_edgeOffset);
    const Vector3 position = mover->GetPosition();
    if (!view.Contains(position)) mover->SetPosition(court.ClosestPoint(position).WithY(position.y));

    const Vector3 normal = InwardNormal(court, position);
    if (Dot(mover->GetForward(), normal) < 0) mover->Rotate(Bounce(mover->GetForward(), normal));
}

Vector3 EdgeBounceModifierMode::Bounce(Vector3 forward, Vector3 normal) const {
    const Vector3 mirrored = Orvane::Reflect(forward, normal);
    if (std::abs(Dot(forward, mirrored)) < k_nearlyInLine) return mirrored;

    // Head-on or grazing, it would keep to one line for ever.
    return {Nudged(mirrored.x, _data.XBounceModifier), mirrored.y, Nudged(mirrored.z, _data.ZBounceModifier)};
}

}  // namespace Veskar::Mirel::Game::Weapons::Modifiers
