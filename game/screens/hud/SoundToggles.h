#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Toggle;
}

namespace Veskar::Mirel::Game {

/// Ties two toggles to the player's settings while they are shown. They send no message to the screen's state.
class SoundToggles final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<Toggle> _musicToggle;
    Ref<Toggle> _sfxToggle;

    ORVANE_MEMBERS(SoundToggles, (), _musicToggle, _sfxToggle)
};

}  // namespace Veskar::Mirel::Game
