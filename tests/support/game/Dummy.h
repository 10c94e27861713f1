#pragma once

#include <string_view>

#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/common/actors/Target.h"

namespace Veskar::Mirel::Game {

/// A ball a metre across that stands still, and can be aimed at and hurt once it has been given its health.
struct Dummy {
    Dummy(TargetContainerData& targets, Vector3 position, std::string_view layer = "Enemy")
        : Object(Create(position, layer)),
          Ball(Object.AddComponent<SphereCollider>()),
          Mark(Object.AddComponent<Target>()),
          Receiver(Object.AddComponent<DamageReceiver>()) {
        targets.Add(Mark);
    }

    SceneObject& Object;
    SphereCollider& Ball;
    Target& Mark;
    DamageReceiver& Receiver;

private:
    static SceneObject& Create(Vector3 position, std::string_view layer) {
        SceneObject& object = SceneObject::Create("Dummy");
        object.SetLayer(Layers::Find(layer));
        object.GetTransform().SetPosition(position);
        return object;
    }
};

}  // namespace Veskar::Mirel::Game
