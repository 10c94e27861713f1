#include "game/combat/weapons/firing/Behaviours.h"

#include <limits>

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/base/Maths.h"
#include "game/combat/weapons/data/Count.h"

namespace Veskar::Mirel::Game::Weapon {
namespace {

/// What the timers of a new weapon show: longer than any interval but that of a rate of 0.
constexpr float k_longAgo = std::numeric_limits<float>::max() / 2;

float IntervalOf(const Stat& rate) {
    return 1 / rate.GetValue();
}

/// The behaviours with a magazine.
class ShootingMode : public FiringBehaviour {
public:
    void Reset() override {
        _reloadTimer = 0;
        _shotsCounter = 0;
        _volleySize = 0;
    }

    bool HasVolleyGrown() const override { return _volleySize > 0 && CountOf(_capacity) > _volleySize; }

protected:
    explicit ShootingMode(const Stat& capacity) : _capacity(capacity) {}

    bool IsEmpty() const { return _shotsCounter >= CountOf(_capacity); }
    void Shoot() { ++_shotsCounter; }

    virtual void Reload() {
        _shotsCounter = 0;
        AnnounceNextShot();
    }

    /// Lets a reload begin, go on or end. One that has begun is seen through, even if the magazine grows meanwhile.
    bool IsReloading(float deltaTime, const Stat& reloadTime) {
        if (!IsEmpty() && _reloadTimer == 0) return false;

        _reloadTimer += deltaTime;
        if (_reloadTimer < reloadTime.GetValue()) return true;
        _reloadTimer = 0;
        Reload();
        return false;
    }

    /// As many shots as a full magazine holds.
    void FireVolley() {
        _volleySize = CountOf(_capacity);
        for (int left = _volleySize; left > 0; --left) {
            Shoot();
            SpawnShot();
            if (left > 1) AnnounceNextShot();
        }
    }

private:
    const Stat& _capacity;
    float _reloadTimer = 0;  // 0 while no reload runs
    int _shotsCounter = 0;
    int _volleySize = 0;  // 0 before the first
};

class ContinuousMode final : public ShootingMode {
public:
    explicit ContinuousMode(const ContinuousData& data) : ShootingMode(data.MagCapacity), _data(data) {}

    bool OnUpdate(float deltaTime) override {
        if (IsReloading(deltaTime, _data.ReloadTime)) return false;

        _timeBetweenShots += deltaTime;
        if (_timeBetweenShots <= IntervalOf(_data.FireRate)) return false;

        SpawnShot();
        _timeBetweenShots = 0;
        Shoot();
        if (!IsEmpty()) AnnounceNextShot();
        return true;
    }

    void Reset() override {
        ShootingMode::Reset();
        _timeBetweenShots = 0;
    }

    float GetTimeToShoot() const override { return IntervalOf(_data.FireRate) - _timeBetweenShots; }

private:
    const ContinuousData& _data;
    float _timeBetweenShots = k_longAgo;
};

class BurstMode final : public ShootingMode {
public:
    explicit BurstMode(const BurstData& data) : ShootingMode(data.MagCapacity), _data(data) {}

    bool OnUpdate(float deltaTime) override {
        if (IsReloading(deltaTime, _data.ReloadTime)) return false;

        _timeBetweenBursts += deltaTime;
        if (_timeBetweenBursts <= IntervalOf(_data.FireRate)) return false;

        _timeBetweenShots += deltaTime;
        if (_shots >= CountOf(_data.ShotsPerBurst)) {
            WaitForEndOfBurst(deltaTime);
            return false;
        }
        if (_timeBetweenShots <= IntervalOf(_data.BurstFireRate)) return false;

        Shoot();
        ++_shots;
        _timeBetweenShots = 0;
        SpawnShot();
        if (!IsEmpty()) AnnounceNextShot();
        return true;
    }

    void Reset() override {
        ShootingMode::Reset();
        _timeBetweenBursts = _timeBetweenShots = _timeWaitForEndBurst = 0;
        _shots = 0;
    }

    float GetTimeToShoot() const override { return IntervalOf(_data.FireRate) - _timeBetweenBursts; }

private:
    void Reload() override {
        _shots = 0;
        ShootingMode::Reload();
    }

    /// A burst takes a second at least, however few shots it has. Its end also fills the magazine.
    void WaitForEndOfBurst(float deltaTime) {
        const float missedShots = _data.BurstFireRate.GetValue() - static_cast<float>(CountOf(_data.ShotsPerBurst));
        _timeWaitForEndBurst += deltaTime;
        if (missedShots <= 0 || _timeWaitForEndBurst > missedShots * IntervalOf(_data.BurstFireRate)) Reset();
    }

    const BurstData& _data;
    float _timeBetweenBursts = k_longAgo;
    float _timeBetweenShots = k_longAgo;
    float _timeWaitForEndBurst = 0;
    int _shots = 0;  // of the running burst
};

/// Shoots at an even pace. From one shot to the next, no step counts as fired and all steps do, in turn.
class DelayMode final : public FiringBehaviour {
public:
    explicit DelayMode(const DelayData& data) : _data(data) {}

    bool OnUpdate(float deltaTime) override {
        _timeBetweenShots += deltaTime;
        if (_timeBetweenShots > _data.DelayStamp) {
            _timeBetweenShots = 0;
            _isDelay = !_isDelay;
            SpawnShot();
            AnnounceNextShot();
        }
        return !_isDelay;
    }

    void Reset() override {
        _timeBetweenShots = 0;
        _isDelay = false;
    }

    float GetTimeToShoot() const override { return _data.DelayStamp - _timeBetweenShots; }

private:
    const DelayData& _data;
    float _timeBetweenShots = k_longAgo;
    bool _isDelay = false;
};

class InstantMode final : public ShootingMode {
public:
    explicit InstantMode(const InstantData& data) : ShootingMode(data.Capacity) {}

    bool OnUpdate(float) override {
        if (IsEmpty()) return false;
        FireVolley();
        return true;
    }

    float GetTimeToShoot() const override { return 0; }
};

class LoopMode final : public ShootingMode {
public:
    explicit LoopMode(const LoopData& data) : ShootingMode(data.Capacity), _data(data) {}

    bool OnUpdate(float deltaTime) override {
        _timer += deltaTime;
        const float duration = _data.Duration.GetValue();

        // Empty or not: a magazine that grows just now would otherwise neither fire nor reload again.
        if (_timer > duration) {
            _timer = 0;
            Reload();
            return false;
        }
        if (IsEmpty() || _timer == duration) return false;

        FireVolley();
        return true;
    }

    void Reset() override {
        ShootingMode::Reset();
        _timer = 0;
    }

    float GetTimeToShoot() const override { return _data.Duration.GetValue() - _timer; }

private:
    const LoopData& _data;
    float _timer = 0;
};

}  // namespace

std::unique_ptr<FiringBehaviour> MakeBehaviour(const IBehaviourData* data) {
    // The first two derive from `ContinuousData`, and so must come before it.
    if (IsExactly<BurstData>(data)) return std::make_unique<BurstMode>(*As<BurstData>(data));
    if (IsExactly<DelayData>(data)) return std::make_unique<DelayMode>(*As<DelayData>(data));
    if (const auto* loop = As<LoopData>(data)) return std::make_unique<LoopMode>(*loop);
    if (const auto* continuous = As<ContinuousData>(data)) return std::make_unique<ContinuousMode>(*continuous);
    if (const auto* instant = As<InstantData>(data)) return std::make_unique<InstantMode>(*instant);
    throw ArgumentOutOfRangeError("data", "No firing behaviour fits the weapon's data.");
}

}  // namespace Veskar::Mirel::Game::Weapon
