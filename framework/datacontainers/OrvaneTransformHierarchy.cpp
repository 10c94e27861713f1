#include "framework/datacontainers/OrvaneTransformHierarchy.h"

#include "engine/scene/SceneObject.h"

namespace Veskar::Framework::DataContainers::Hierarchy {

void OrvaneTransformHierarchyNode::Build(const Transform& transform) {
    LocalScale = transform.LocalScale();
    LocalPosition = transform.LocalPosition();
    LocalEulerAngles = transform.LocalRotation().EulerAngles();
}

void OrvaneTransformHierarchyNode::Apply(HierarchyApplyConditions applyConditions, Transform& transform) const {
    const auto asksFor = [&](HierarchyApplyConditions part) { return (applyConditions | part) == applyConditions; };
    if (asksFor(HierarchyApplyConditions::Position)) transform.SetLocalPosition(LocalPosition);
    if (asksFor(HierarchyApplyConditions::Scale)) transform.SetLocalScale(LocalScale);
    if (asksFor(HierarchyApplyConditions::Rotation)) transform.SetLocalRotation(Quaternion::Euler(LocalEulerAngles));
}

void OrvaneTransformHierarchy::Apply(HierarchyApplyConditions applyConditions, Transform& transform) const {
    Apply(applyConditions, transform.GetObject().Name(), transform);
}

void OrvaneTransformHierarchy::Apply(HierarchyApplyConditions applyConditions, const std::string& parentPath,
                                     Transform& transform) const {
    for (SceneObject* child : transform.GetObject().Children()) {
        const std::string path = parentPath + '/' + child->Name();
        if (const OrvaneTransformHierarchyNode* node = Find(path)) node->Apply(applyConditions, child->GetTransform());
        Apply(applyConditions, path, child->GetTransform());
    }
}

}  // namespace Veskar::Framework::DataContainers::Hierarchy
