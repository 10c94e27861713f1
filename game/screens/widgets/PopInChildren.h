#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Mirel::Game {

/// Whenever its object is shown, the shown children pop in one after the other, on unscaled time. It is for lists that
/// code fills, whose children no clip can name. The end of a long list comes all at once.
class PopInChildren final : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void ShowPose();

    float _delay = 0;  // seconds before the first
    float _elapsed = 0;

    ORVANE_MEMBERS(PopInChildren, (), _delay)
};

}  // namespace Veskar::Mirel::Game
