#pragma once

// Keeps two boxes around the hero: what the camera shows, and the larger one in which enemies may stay. Both are worked
// out whenever the steering is written, which is once a frame. Before the first write every enemy counts as outside.

#include <optional>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Orvane {
class Camera;
}

namespace Veskar::Core::Template::Joystick {
class InputVariable;
}

namespace Veskar::Mirel::Game::View {

class ViewBoundsController final : public Component, public IViewBoundsProvider, public ICullingProvider {
public:
    using InputVariable = Core::Template::Joystick::InputVariable;

    /// For a scene that is put together in code; otherwise the three are authored.
    void Connect(InputVariable* inputVariable, Ref<Transform> player, Ref<Camera> camera);

    void Initialise(Vector2 enemyPersistenceOffset);
    void SetWalls(const Walls& walls) { _walls = walls; }
    /// An axis on which the corridor has no size goes on following the camera.
    void SetCorridorBounds(const Bounds& arenaBounds) { _corridorBounds = arenaBounds; }
    /// Keeps both boxes inside a closed arena, that of the camera `minOffset.x` narrower.
    void SetEnvironmentBounds(const Bounds& bounds, Vector2 minOffset);

    const Bounds& EnemiesPersistenceBounds() const override { return _enemiesPersistenceBounds; }
    const Bounds& CameraBounds() const override { return _cameraBounds; }
    Bounds GetViewBounds() const override;
    Vector3 CameraSize() const override;
    Walls GetWalls() const override { return _walls; }
    bool ShouldBeCulled(Vector3 point) const override { return !_enemiesPersistenceBounds.Contains(point); }
    bool IsOutOfReach(Vector3 point) const override {
        return !_enemiesPersistenceBounds.Grown(k_waitingRoom).Contains(point);
    }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Environment {
        Bounds Max;
        Bounds Min;
    };

    static constexpr float k_waitingRoom = 20;  // metres; more than any formation is wide

    void OnInputChanged();

    InputVariable* _inputVariable = nullptr;
    Ref<Transform> _player;
    Ref<Camera> _camera;

    Bounds _enemiesPersistenceBounds;
    Bounds _cameraBounds;
    Vector2 _enemyPersistenceOffset;
    Walls _walls;
    std::optional<Environment> _environmentBounds;
    std::optional<Bounds> _corridorBounds;

    ORVANE_MEMBERS(ViewBoundsController, (), _inputVariable, _player, _camera)
};

}  // namespace Veskar::Mirel::Game::View

namespace Veskar::Mirel::Game {
using View::ViewBoundsController;
}
