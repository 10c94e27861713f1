#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game {
class TargetContainerData;
}

namespace Veskar::Mirel::Game::Components::Objectives {

/// Rolls an eye towards the hero, but never so far that it turns away from the camera.
class Gaze final : public Component {
public:
    void OnWake() override;
    void OnFrame() override;

private:
    Vector2 _reach{35, 15};  // degrees to either side, and up or down
    TargetContainerData* _targets = nullptr;
    LayerMask _heroLayer;

    ORVANE_MEMBERS(Gaze, (), _reach)
};

}  // namespace Veskar::Mirel::Game::Components::Objectives
