#pragma once

#include "engine/scene/Transform.h"
#include "framework/datacontainers/SerialisableDictionary.h"

namespace Veskar::Framework::DataContainers::Hierarchy {

/// Flags: which parts of a pose are applied.
enum class HierarchyApplyConditions { Scale = 1, Position = 2, Rotation = 4 };
ORVANE_ENUM(HierarchyApplyConditions, Scale, Position, Rotation)

constexpr HierarchyApplyConditions operator|(HierarchyApplyConditions one, HierarchyApplyConditions other) {
    return static_cast<HierarchyApplyConditions>(static_cast<int>(one) | static_cast<int>(other));
}

/// The pose of one object relative to its parent.
struct OrvaneTransformHierarchyNode {
    Vector3 LocalScale;
    Vector3 LocalPosition;
    Vector3 LocalEulerAngles;
    ORVANE_MEMBERS(OrvaneTransformHierarchyNode, (), LocalScale, LocalPosition, LocalEulerAngles)

    OrvaneTransformHierarchyNode() = default;
    explicit OrvaneTransformHierarchyNode(const Transform& transform) { Build(transform); }

    void Build(const Transform& transform);
    void Apply(HierarchyApplyConditions applyConditions, Transform& transform) const;
};

/// Poses by path, the root's name included: "Root/Arm/Hand". The root itself is never posed.
class OrvaneTransformHierarchy : public SerialisableDictionary<std::string, OrvaneTransformHierarchyNode> {
public:
    void Apply(HierarchyApplyConditions applyConditions, Transform& transform) const;
    /// `parentPath` is the path of `transform` itself.
    void Apply(HierarchyApplyConditions applyConditions, const std::string& parentPath, Transform& transform) const;
};

}  // namespace Veskar::Framework::DataContainers::Hierarchy
