#include "game/screens/gear/PlayerGearScreenWeaponDisplay.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "framework/flow/mono/AppMono.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "game/economy/gear/GearService.h"

namespace Veskar::Mirel::Game {

void PlayerGearScreenWeaponDisplay::OnEnabled() {
    _gearService = AppService<GearService>();
    if (!_gearService) return;

    _gearService->OnGearInventoryChanged.Subscribe(&_listener.emplace(), [this] { ShowWornWeapon(); });
    ShowWornWeapon();
}

void PlayerGearScreenWeaponDisplay::ShowWornWeapon() {
    if (_equippedWeaponObject) _equippedWeaponObject->Destroy();

    const GearPiece worn = _gearService->GetEquippedGear(GearPieceType::Weapon);
    const Weapon::WeaponData* weapon = worn ? worn.Data->WeaponData : nullptr;
    const Template* model = weapon ? Assets::Load<Template>(weapon->Resources.WeaponHighQualityModelPath) : nullptr;
    _defaultWeapon->SetActive(!model);
    _equippedWeaponObject = model ? &model->Instantiate(_weaponHolder.Get()) : nullptr;
}

}  // namespace Veskar::Mirel::Game
