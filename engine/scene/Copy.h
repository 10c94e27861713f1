#pragma once

// Copies of scene objects, be they templates or objects of the scene, hidden ones too.
//
// A copy has the names, layers, flags, local poses and children of its original, and of each component the listed
// members. References into the original lead into the copy; all others, and assets, are shared. It is complete before
// anything in it wakes, and has woken when the call returns. Its components' classes must be registered.

#include <optional>

#include "engine/scene/SceneObject.h"

namespace Orvane {

/// What is left out is as in the original: `Instantiate(shot, {.Position = muzzle})`.
struct Placement {
    SceneObject* Parent = nullptr;
    std::optional<Vector3> Position;     // in the world
    std::optional<Quaternion> Rotation;  // in the world
    std::optional<bool> Active;          // false makes a copy that does not wake yet, as for a pool
};

SceneObject& Instantiate(const SceneObject& original, const Placement& placement);

inline SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr) {
    return Instantiate(original, Placement{parent});
}

Component& InstantiateWith(const Component& original, const Placement& placement);

/// Copies the component's whole object, and gives its counterpart there.
template <std::derived_from<Component> T>
T& Instantiate(const T& original, const Placement& placement) {
    return static_cast<T&>(InstantiateWith(original, placement));
}

template <std::derived_from<Component> T>
T& Instantiate(const T& original, SceneObject* parent = nullptr) {
    return Instantiate(original, Placement{parent});
}

/// For a copy that needs more before it wakes; `SceneObject::Place` brings it on.
std::unique_ptr<SceneObject> CopyOffStage(const SceneObject& original);

}  // namespace Orvane
