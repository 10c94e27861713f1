#pragma once

// A dealer turns a contact into damage on every receiver it concerns, and tells its listeners what came of it. It is a
// plain object that an interaction controller keeps and calls. A listener may send the dealer's shot back to its pool
// in `OnHit`: the damage is dealt all the same. The pointers in the news are good until the end of the frame.

#include <optional>

#include "game/combat/damage/IDamageReceiver.h"
#include "game/combat/damage/Interactions.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Mirel::Game {

struct HitParams {
    Collider* Receiver = nullptr;
    Vector3 Contact;  // where the dealer stood
};

struct DamageParams {
    float Damage = 0;  // for each receiver
    int AffectedTargets = 0;

    float DamageDealtTotal() const { return Damage * static_cast<float>(AffectedTargets); }
};

struct DestroyParams {
    Orvane::Collider* Collider = nullptr;  // the one that set the dealer off, which need not be the receiver's
    IDamageReceiver* Receiver = nullptr;
};

/// Hears of the damage of all the dealers that work for one weapon: its shots, and whatever these set off.
struct DamageCredit : Referable {
    Event<const DamageParams&> OnDealt;
    Event<float> OnDamageEffective;
};

/// What every dealer is made from. The stat and the category lie in assets; no stat means no damage.
struct DamageSource {
    const IStatValue* Damage = nullptr;
    const DamageCategory* Category = nullptr;
    Ref<Transform> Place;  // stands for the dealer in the world; when it is gone, the dealer is silent
    LayerMask Layers;
};

class DamageDealer : public Interactions::Maskable, public Referable {
public:
    enum class DamageType { None, Default, Kill };

    explicit DamageDealer(const DamageSource& source);
    virtual ~DamageDealer() = default;

    /// When its owner is taken from its pool again.
    virtual void Reset() {}
    Transform* GetTransform() const { return _transform.Get(); }

    Event<const HitParams&> OnHit;
    /// For each receiver, with the damage that took effect.
    Event<float> OnDamageEffective;
    Event<const DestroyParams&> OnDestroyed;
    Event<DamageDealer&, const DamageParams&> OnDealt;
    /// Set by whoever sends it out, anew each time. It outlasts a flight, whose last damage comes after its end.
    Ref<DamageCredit> Credit;

protected:
    DamageType DealDamage(IDamageReceiver* receiver, Collider* collider, Vector3 contact,
                          std::optional<float> cooldown = {});
    void NotifyOnHit(Collider* collider);
    void NotifyOnDeal(int affectedTargets);

    const DamageCategory* _damageCategory;
    Ref<Transform> _transform;

private:
    float Damage() const { return _damage ? _damage->GetValue() : 0; }

    const IStatValue* _damage;
};

/// Hurts what it touches.
class StandaloneDamageDealer final : public DamageDealer, public Interactions::ITriggerEnter {
public:
    using DamageDealer::DamageDealer;
    void OnEnter(Collider& other) override;
};

/// Bursts when it touches something, and hurts all within its range.
class AreaDamageDealer final : public DamageDealer, public Interactions::ITriggerEnter {
public:
    AreaDamageDealer(const Stat& range, const DamageSource& source) : DamageDealer(source), _range(range) {}
    void OnEnter(Collider& other) override;

private:
    const Stat& _range;
};

/// For enemies that hurt through their weapons alone.
class NoDamageDealer final : public DamageDealer {
public:
    explicit NoDamageDealer(Transform& transform) : DamageDealer({.Place = transform}) {}
};

}  // namespace Veskar::Mirel::Game
