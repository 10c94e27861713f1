#pragma once

#include "engine/ui/controls/Toggle.h"

namespace Veskar::Mirel::Game {

/// A toggle whose tick takes the place of its background, also where that shares its object with other widgets.
class SpriteSwapToggle final : public Toggle {
public:
    void OnEnabled() override {
        _changes = OnValueChanged().Subscribe(this, &SpriteSwapToggle::ShowBackground);
        ShowBackground();
    }

    void OnDisabled() override { OnValueChanged().Unsubscribe(_changes); }

private:
    void ShowBackground() {
        if (_targetGraphic) _targetGraphic->SetEnabled(!IsOn());
    }

    Ref<Widget> _targetGraphic;
    Subscription _changes = Subscription::None;

    ORVANE_MEMBERS(SpriteSwapToggle, (Toggle), _targetGraphic)
};

}  // namespace Veskar::Mirel::Game
