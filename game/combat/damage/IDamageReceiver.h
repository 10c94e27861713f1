#pragma once

#include <string>

#include "engine/assets/Asset.h"
#include "engine/base/Event.h"
#include "engine/base/Vector.h"

namespace Veskar::Mirel::Game::Weapon {

/// The kind of a damage, for vulnerabilities and cooldowns. Categories are compared by identity.
struct DamageCategory : Asset {
    static constexpr const char* DefaultPath = "Data/Weapons/Categories/Default";

    std::string Name;  // as it is shown; the asset's own is `Asset::Name()`
    std::string Description;

    ORVANE_MEMBERS(DamageCategory, (Asset), Name, Description)
};

}  // namespace Veskar::Mirel::Game::Weapon

namespace Veskar::Mirel::Game {

using Weapon::DamageCategory;

struct DamageInfoData {
    float Damage = 0;  // what took effect
    bool IsDestroyed = false;
};

struct IHealthProvider {
    virtual ~IHealthProvider() = default;
    virtual float MaxHealth() const = 0;
    virtual float Health() const = 0;
};

/// Whatever can be hurt. It does not ask whether it is alive or enabled: those who deal damage do.
struct IDamageReceiver : IHealthProvider {
    /// Raised when its health runs out. (`OnDestroyed` is the callback of every component.)
    virtual Event<IDamageReceiver&>& OnKilled() = 0;
    virtual bool IsAlive() const = 0;
    virtual bool IsEnabled() const = 0;
    virtual DamageInfoData Receive(float rawDamage, const DamageCategory* category, Vector3 contact) = 0;
    /// A receiver may refuse further damage of this category for `cooldown` seconds.
    virtual DamageInfoData Receive(float rawDamage, const DamageCategory* category, Vector3 contact,
                                   float cooldown) = 0;
    /// A handle that reads as none once it is killed or taken off the field, also when the same pooled enemy is back.
    virtual Ref<IDamageReceiver> UntilKilled() = 0;
};

}  // namespace Veskar::Mirel::Game
