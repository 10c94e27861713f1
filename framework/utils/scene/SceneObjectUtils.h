#pragma once

#include "engine/scene/Scenes.h"

namespace Veskar::Framework::Utils {

/// Each search walks the whole scene, and gives null when it finds nothing.
struct SceneObjectUtils {
    /// Among the active objects.
    static SceneObject* TryFindObject(std::string_view hierarchyPath) { return Scenes::FindObject(hierarchyPath); }
    /// A slash is part of the name here.
    static SceneObject* TryFindSceneObjectByName(std::string_view name, Include include = Include::Active);

    /// Leaves out what has survived from earlier scenes.
    template <class T>
    static T* TryGetComponentInScene(Include include = Include::Active) {
        if (!Scenes::IsLoaded()) return nullptr;
        for (const SceneObject* root : Scenes::Roots()) {
            if (!root->IsActive() && include == Include::Active) continue;
            if (T* found = root->GetComponentInChildren<T>(include)) return found;
        }
        return nullptr;
    }
};

}  // namespace Veskar::Framework::Utils
