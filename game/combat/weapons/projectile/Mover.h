#pragma once

#include <optional>

#include "engine/scene/Transform.h"

namespace Veskar::Mirel::Game::Weapons::Data {
struct IMoveData;
}

namespace Veskar::Mirel::Game::Projectiles {

/// What a shot is moved by. A body follows its transform, so the kinds of move data differ only in how they prepare it.
class Mover {
public:
    /// Prepares the object's body as the data says. None for data of no known kind.
    static std::optional<Mover> Create(const Weapons::Data::IMoveData* data, SceneObject& object);
    explicit Mover(Transform& transform) : _transform(&transform) {}

    Vector3 GetPosition() const { return _transform->Position(); }
    Vector3 GetForward() const { return _transform->Forward(); }
    Quaternion GetRotation() const { return _transform->Rotation(); }

    void SetPosition(Vector3 position) { _transform->SetPosition(position); }
    void Translate(Vector3 way) { _transform->Move(way); }
    /// Makes it look along `direction`, unless that is zero.
    void Rotate(Vector3 direction) { _transform->SetForward(direction); }

private:
    Transform* _transform;
};

}  // namespace Veskar::Mirel::Game::Projectiles
