#pragma once

// Moves the scenery behind the menu's screens. Each animator has a state named like the trigger that leads to it.

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Animator;
}

namespace Veskar::Mirel::Game {

class MainSceneCameraController final : public Component {
public:
    /// The whole crew on its pier.
    void SetArenaView();
    /// The hero alone, between what he wears.
    void SetGearView();
    /// The controls slide away, the crew walks off and night falls. There is no way back.
    void TriggerEnterArena();

private:
    Ref<Animator> _3dEnvironmentAnimator;
    Ref<Animator> _hatchAnimator;
    Ref<Animator> _characterAnimator;
    Ref<Animator> _lightsAnimator;

    ORVANE_MEMBERS(MainSceneCameraController, (), _3dEnvironmentAnimator, _hatchAnimator, _characterAnimator,
                   _lightsAnimator)
};

}  // namespace Veskar::Mirel::Game
