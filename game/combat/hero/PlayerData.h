#pragma once

#include <string>

#include "engine/assets/Asset.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Framework::Audio {
class AudioData;
}

namespace Veskar::Mirel::Game::Weapon {
struct WeaponData;
}

namespace Veskar::Mirel::Game {

/// What gear equips its weapon on.
struct IPrimaryWeaponDataEquipable {
    virtual ~IPrimaryWeaponDataEquipable() = default;
    /// Null leaves the default weapon.
    virtual void EquipPrimaryWeapon(Weapon::WeaponData* weaponData) = 0;
    virtual void EquipDefaultPrimaryWeapon() = 0;
    virtual Weapon::WeaponData* GetEquippedPrimaryWeapon() const = 0;
};

/// Describes the hero. Being an asset, it still knows in the arena which weapon was equipped in the menu.
class PlayerData : public Asset, public IPrimaryWeaponDataEquipable {
public:
    static constexpr const char* DefaultPath = "Data/Characters/1_PlayerData_Trooper";

    void EquipPrimaryWeapon(Weapon::WeaponData* weaponData) override;
    void EquipDefaultPrimaryWeapon() override { EquipPrimaryWeapon(DefaultWeapon); }
    Weapon::WeaponData* GetEquippedPrimaryWeapon() const override;

    Stats::CoreStat BaseDamage;
    Stat MovementSpeed;  // metres a second
    Stat SlowModifier;   // the share of his speed that he keeps among enemies
    Stat MaxHealth;
    Stat CollectRadius;
    Stat HealthRegen;  // the share of the maximum that each tick gives back
    Stat HealthRegenTickSeconds;
    Stat ExperienceMultiplier;
    Stat GoldMultiplier;
    Weapon::WeaponData* DefaultWeapon = nullptr;
    std::string Skills;  // the path of the level-up skills' configuration, which only their system loads
    Weapon::WeaponData* ReviveWeapon = nullptr;
    std::string ArtPath;  // of a template with a `PlayerView`
    Framework::Audio::AudioData* DeathSfx = nullptr;

    static void Describe(RulesOf<PlayerData>& rules);

private:
    Ref<Weapon::WeaponData> _primaryWeapon;

    ORVANE_MEMBERS(PlayerData, (Asset), BaseDamage, MovementSpeed, SlowModifier, MaxHealth, CollectRadius, HealthRegen,
                   HealthRegenTickSeconds, ExperienceMultiplier, GoldMultiplier, DefaultWeapon, Skills, ReviveWeapon,
                   ArtPath, DeathSfx)
};

}  // namespace Veskar::Mirel::Game
