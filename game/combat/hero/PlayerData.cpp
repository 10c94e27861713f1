#include "game/combat/hero/PlayerData.h"

#include "game/combat/weapons/data/WeaponData.h"

namespace Veskar::Mirel::Game {

void PlayerData::EquipPrimaryWeapon(Weapon::WeaponData* weaponData) {
    _primaryWeapon = weaponData;
}

Weapon::WeaponData* PlayerData::GetEquippedPrimaryWeapon() const {
    return _primaryWeapon ? _primaryWeapon.Get() : DefaultWeapon;
}

}  // namespace Veskar::Mirel::Game
