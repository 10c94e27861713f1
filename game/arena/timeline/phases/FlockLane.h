#pragma once

#include <span>

#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// The warning on the ground where a flock is about to pass: two lines, and arrows that run along between them.
class FlockLane final : public Component {
public:
    static constexpr const char* TemplatePath = "Prefabs/Effects/FlockLane";

    /// From `start` on, as wide as the members lie across `direction`. Nothing for a flock that goes nowhere.
    static void Show(Vector3 start, Vector3 direction, std::span<const Vector3> members);

    void OnFrame() override;

private:
    void SetEdges(float left, float right);

    Ref<Transform> _leftLine;
    Ref<Transform> _rightLine;
    Ref<Transform> _arrows;
    float _seconds = 1;
    float _margin = 0.5f;  // metres from the outermost members to the lines
    float _arrowSpacing = 4;
    float _arrowSpeed = 10;

    ORVANE_MEMBERS(FlockLane, (), _leftLine, _rightLine, _arrows, _seconds, _margin, _arrowSpacing, _arrowSpeed)
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
