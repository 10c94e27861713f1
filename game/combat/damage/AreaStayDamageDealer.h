#pragma once

#include <vector>

#include "game/combat/damage/DamageDealer.h"

namespace Veskar::Mirel::Game {

struct AreaStayTiming {
    float Delay = 0;              // seconds between two ticks; also the cooldown that receivers are given
    float Duration = 0;           // seconds after which it deals no more
    bool ForceNotifyHit = false;  // a tick is told even when it has hurt nobody
    bool IsDamageOnInitialContact = false;
    bool SleepsUntouched = false;  // for the claws of a horde: no steps while nobody is inside, yet the same beat
};

/// Hurts all that stay inside it, tick by tick: burning ground, or the claws of an enemy.
class AreaStayDamageDealer final : public DamageDealer,
                                   public Interactions::ITriggerEnter,
                                   public Interactions::ITriggerExit,
                                   public Interactions::IFixedUpdateable {
public:
    /// Makes one that hears all it needs from `controller`.
    static std::shared_ptr<AreaStayDamageDealer> Create(const DamageSource& source, const AreaStayTiming& timing,
                                                        IInteractionController& controller);
    AreaStayDamageDealer(const DamageSource& source, const AreaStayTiming& timing);

    void OnEnter(Collider& other) override;
    void OnExit(Collider& other) override;
    void OnFixedUpdate() override;
    bool CanSleep() const override { return _timing.SleepsUntouched && _receivers.empty(); }

    void Reset() override;
    /// Forgets who is inside; its timers run on.
    void Clear();

private:
    void Forget(const IDamageReceiver* receiver);
    void MakeUpForSleep();
    void Tick();

    AreaStayTiming _timing;
    double _timer = 0;  // a float would lose a step within seconds
    double _totalTimer = 0;
    std::int64_t _lastStep = 0;
    std::vector<Ref<IDamageReceiver>> _receivers;  // none where one has left or died since the last step
    Ref<Collider> _other;                          // the last to enter
};

/// On a lingering area that gives way to a newer one of its category.
class AreaStayDamageOverlapChecker final : public Component {
public:
    AreaStayDamageOverlapChecker();

    void SetRadius(float radius) { _radius = radius; }
    void SetDamageCategory(const DamageCategory* category) { _damageCategory = category; }

    /// For an area that is recycled and placed again: it is the newest now, and gives way by hiding.
    void Renew();

    /// Removes its own object when the category is its own and the position within its radius.
    void CheckLayerToDestroy(const DamageCategory* category, Vector3 position);
    bool IsNewerThan(const AreaStayDamageOverlapChecker& other) const { return _serial > other._serial; }

private:
    float _radius = 0;
    const DamageCategory* _damageCategory = nullptr;
    std::uint64_t _serial;
    bool _isRecycled = false;
};

}  // namespace Veskar::Mirel::Game
