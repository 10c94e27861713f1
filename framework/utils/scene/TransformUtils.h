#pragma once

#include "engine/scene/SceneObject.h"

namespace Orvane {
class Rectangle;
}

namespace Veskar::Framework::Utils {

struct TransformUtils {
    /// By name or by "A/B"; null when there is none.
    static Transform* TryFind(const Transform& source, std::string_view name);
    /// "/Root/Panel/Button"
    static std::string GetFullHierarchyPath(const Transform& source) { return "/" + source.GetObject().Path(); }
    /// By their own flags, whatever those of their parents say.
    static int ChildCountActiveSelves(const Transform& source);

    /// Copies the local pose, and gives back `destination`.
    static Transform& CopyFrom(Transform& destination, const Transform& source);
    static Transform& CopyLocalPositions(Transform& destination, const Transform& source) {
        return CopyFrom(destination, source);
    }
    /// Copies the local poses below `source` to the children that stand in the same place under the same name.
    static void CopyHierarchyTransformSettings(Transform& destination, const Transform& source);

    static void ResetTransform(Transform& source) { source.SetLocalPose({}, {}, Vector3::One()); }
    static void ResetLocalRotationAndScale(Transform& source) {
        source.SetLocalPose(source.LocalPosition(), {}, Vector3::One());
    }
    /// `desiredScale` is along the axes of the world.
    static void SetGlobalScale(Transform& transform, Vector3 desiredScale);

    static void ResetRectTransform(Rectangle& rectangle);
    /// Spares the layout when they are the same as before.
    static void SetAnchors(Rectangle& rectangle, Vector2 min, Vector2 max);
};

}  // namespace Veskar::Framework::Utils
