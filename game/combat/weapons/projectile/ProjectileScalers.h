#pragma once

// Components on the templates of shots and areas that fit their look to the stats of the weapon.

#include <vector>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"
#include "game/common/stats/Stat.h"

namespace Orvane {
class ParticleSystem;
}

namespace Veskar::Mirel::Game::Projectiles {

/// The stats lie in assets, and are followed from then on.
struct IProjectileSizeScaler {
    virtual ~IProjectileSizeScaler() = default;
    virtual void SetSize(float size) = 0;
    virtual void SetSize(const Stat& size) = 0;
    virtual void SetAreaSize(const Stat& size) = 0;
};

struct IProjectileDurationScaler {
    virtual ~IProjectileDurationScaler() = default;
    virtual void SetDuration(float seconds) = 0;
};

/// A value grows by itself times the size times its limiter.
struct ParticleScale {
    Ref<Orvane::ParticleSystem> ParticleSystem;
    bool ScaleStartSize = false;
    float StartSizeLimiter = 0;
    bool ScaleEmission = false;
    float EmissionScaleLimiter = 1;

    ORVANE_MEMBERS(ParticleScale, (), ParticleSystem, ScaleStartSize, StartSizeLimiter, ScaleEmission,
                   EmissionScaleLimiter)
};

class TransformProjectileSizeScaler final : public Component, public IProjectileSizeScaler {
public:
    /// Also grows the particles from what they are now, so that calls compound.
    void SetSize(float size) override;
    void SetSize(const Stat& size) override;
    void SetAreaSize(const Stat& size) override;

    void OnEnabled() override { FollowStats(); }
    void OnPhysicsStep() override;

private:
    void FollowStats();

    const Stat* _sizeStat = nullptr;
    const Stat* _areaSizeStat = nullptr;
    bool _hasAreaExplosion = false;
    bool _scaleParticles = false;  // not read: each entry below says what it scales
    Ref<Transform> _areaExplosionSizeParent;
    std::vector<ParticleScale> _particleScale;

    ORVANE_MEMBERS(TransformProjectileSizeScaler, (), _hasAreaExplosion, _scaleParticles, _areaExplosionSizeParent,
                   _particleScale)
};

struct ParticleScalerData {
    Ref<Orvane::ParticleSystem> ParticleSystem;
    float DurationMultiplier = 1;
    bool ScaleDuration = false;
    bool ScaleLifetime = false;

    ORVANE_MEMBERS(ParticleScalerData, (), ParticleSystem, DurationMultiplier, ScaleDuration, ScaleLifetime)
};

class ParticleProjectileDurationScaler final : public Component, public IProjectileDurationScaler {
public:
    void SetDuration(float seconds) override;

private:
    std::vector<ParticleScalerData> _durationScale;

    ORVANE_MEMBERS(ParticleProjectileDurationScaler, (), _durationScale)
};

}  // namespace Veskar::Mirel::Game::Projectiles
