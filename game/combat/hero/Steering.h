#pragma once

// What follows the joystick: the hero's feet, his body, and the beak on his ring. Up on the stick is north, +z.

#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "game/common/stats/Stat.h"
#include "player/joystick/InputVariable.h"

namespace Orvane {
class CapsuleMover;
}

namespace Veskar::Mirel::Game {

struct IPrimaryWeaponProvider;

/// Walks at full speed from the first step, and stops as suddenly.
class CharacterMovementController final : public Component {
public:
    /// The stats lie in an asset.
    void Initialise(const Stat& speed, const Stat& slowModifier);

    void OnPhysicsStep() override;

private:
    bool IsHeldUp() const;

    Ref<CapsuleMover> _characterController;
    Core::Template::Joystick::InputVariable* _inputVariable = nullptr;
    LayerMask _layerMask;  // what slows him while it is within the radius
    float _radius = 0.5f;
    const Stat* _speed = nullptr;
    const Stat* _slowModifier = nullptr;

    ORVANE_MEMBERS(CharacterMovementController, (), _characterController, _inputVariable, _layerMask, _radius)
};

/// Lets the stick aim a primary weapon that finds no targets by itself.
class BodyRotationController final : public Component {
public:
    void Initialise(Ref<IPrimaryWeaponProvider> primaryWeaponProvider) {
        _primaryWeaponProvider = primaryWeaponProvider;
    }

    void OnFrame() override;

private:
    Core::Template::Joystick::InputVariable* _inputVariable = nullptr;
    Ref<Transform> _character;
    Ref<IPrimaryWeaponProvider> _primaryWeaponProvider;

    ORVANE_MEMBERS(BodyRotationController, (), _inputVariable, _character)
};

/// Points an arrow where the stick last pointed.
class DirectionIndicatorDisplay final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnInputChanged();

    Core::Template::Joystick::InputVariable* _inputVariable = nullptr;
    Ref<Transform> _uiAimOutliner;

    ORVANE_MEMBERS(DirectionIndicatorDisplay, (), _inputVariable, _uiAimOutliner)
};

}  // namespace Veskar::Mirel::Game
