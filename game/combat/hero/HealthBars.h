#pragma once

#include "engine/base/Colour.h"
#include "engine/scene/Component.h"
#include "game/common/stats/Stat.h"
#include "game/common/variables/Variables.h"

namespace Orvane {
class Picture;
}

namespace Veskar::Mirel::Game {

/// On the template of a health bar.
class HpView final : public Component {
public:
    static constexpr const char* TemplatePath = "Prefabs/UI/HPBar";

    Ref<Picture> FillImage;

    ORVANE_MEMBERS(HpView, (), FillImage)
};

/// The bar at the hero's feet. It follows his health and his maximum while it is enabled.
class CharacterVariableHealthDisplay final : public Component {
public:
    /// The stat lies in an asset.
    void Initialise(const Stat& maxHealthStat);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnPhysicsStep() override;

private:
    void Refresh();

    Variables::FloatVariable* _health = nullptr;
    Ref<Picture> _barImage;
    Colour _colour = Colour::FromRgb(0x7FF0D0);
    Colour _lowColour = Colour::FromRgb(0xFF7D66);
    float _lowShare = 0.35f;
    const Stat* _maxHealthStat = nullptr;
    float _currentMaxHealth = 0;

    ORVANE_MEMBERS(CharacterVariableHealthDisplay, (), _health, _barImage, _colour, _lowColour, _lowShare)
};

}  // namespace Veskar::Mirel::Game
