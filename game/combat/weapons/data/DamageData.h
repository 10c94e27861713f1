#pragma once

// Whom a shot hurts, by how much, and with what it touches them.

#include <memory>
#include <optional>

#include "engine/scene/Layers.h"
#include "game/combat/damage/IDamageReceiver.h"
#include "game/common/stats/Stat.h"
#include "game/common/utils/ResourceFile.h"

namespace Orvane {
class Template;
}

namespace Veskar::Mirel::Game::Weapon {

struct IInteractionData {
    virtual ~IInteractionData() = default;
    virtual std::optional<float> GetArea() const { return {}; }
};

}  // namespace Veskar::Mirel::Game::Weapon

namespace Veskar::Mirel::Game::Controllers::Weapons::Data::Interaction {

/// A trigger one metre across, which the template's size scaler brings to `Size`.
struct ColliderInteractionData : Weapon::IInteractionData {
    enum class PrimitiveType { Box, Sphere };
    ORVANE_NESTED_ENUM(PrimitiveType, Box, Sphere)

    std::optional<float> GetArea() const override { return Size.GetValue(); }

    PrimitiveType Type = PrimitiveType::Box;
    Stat Size;
    Vector3 Center;

    ORVANE_MEMBERS(ColliderInteractionData, (), Type, Size, Center)
};

/// A trigger as large as the camera's view.
struct ViewportInteractionData : Weapon::IInteractionData {
    Vector3 Center;

    ORVANE_MEMBERS(ViewportInteractionData, (), Center)
};

/// The template's particles do the touching.
struct ParticleInteractionData : Weapon::IInteractionData {
    ORVANE_MEMBERS(ParticleInteractionData, ())
};

}  // namespace Veskar::Mirel::Game::Controllers::Weapons::Data::Interaction

namespace Veskar::Mirel::Game::Weapons::Data::Damage {

struct DamageData {
    virtual ~DamageData() = default;

    /// As it is now, with all modifiers.
    std::optional<float> DamageValue() const { return Damage ? std::optional(Damage->GetValue()) : std::nullopt; }
    std::optional<float> Area() const { return Interaction ? Interaction->GetArea() : std::nullopt; }

    std::unique_ptr<IStatValue> Damage;
    DamageCategory* Category = nullptr;
    std::unique_ptr<Weapon::IInteractionData> Interaction;
    bool HasHitVfx = false;
    Mirel::Utils::ResourceFile<Template> HitVfxData;
    LayerMask Layer;

    ORVANE_MEMBERS(DamageData, (), Damage, Category, Interaction, HasHitVfx, HitVfxData, Layer)
};

/// Hurts what it touches.
struct StaticDamageData : DamageData {
    ORVANE_MEMBERS(StaticDamageData, (DamageData))
};

/// Bursts where it touches something.
struct AreaDamageData : DamageData {
    Stat Radius;

    ORVANE_MEMBERS(AreaDamageData, (DamageData), Radius)
};

/// Hurts all that stay inside it.
struct AreaOverTimeDamageData : DamageData {
    float Delay = 0;  // seconds between two ticks
    float Duration = 0;
    bool ForceNotifyHit = false;
    bool IsDamageAppliedOnInitialContact = false;

    ORVANE_MEMBERS(AreaOverTimeDamageData, (DamageData), Delay, Duration, ForceNotifyHit,
                   IsDamageAppliedOnInitialContact)
};

}  // namespace Veskar::Mirel::Game::Weapons::Data::Damage
