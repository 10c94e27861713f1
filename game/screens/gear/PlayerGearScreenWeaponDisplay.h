#pragma once

// Puts the worn weapon into the hand of the gear screen's hero, for as long as he is shown.

#include <optional>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Mirel::Game {

class GearService;

class PlayerGearScreenWeaponDisplay final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override { _listener.reset(); }

private:
    struct Listener : Referable {};

    void ShowWornWeapon();

    Ref<SceneObject> _weaponHolder;
    Ref<SceneObject> _defaultWeapon;  // shown while the slot is free
    Ref<SceneObject> _equippedWeaponObject;
    GearService* _gearService = nullptr;
    std::optional<Listener> _listener;

    ORVANE_MEMBERS(PlayerGearScreenWeaponDisplay, (), _weaponHolder, _defaultWeapon)
};

}  // namespace Veskar::Mirel::Game
