#include "framework/utils/scene/TransformUtils.h"

#include <algorithm>

#include "engine/ui/Rectangle.h"

namespace Veskar::Framework::Utils {

Transform* TransformUtils::TryFind(const Transform& source, std::string_view name) {
    SceneObject* found = source.GetObject().FindChild(name);
    return found ? &found->GetTransform() : nullptr;
}

int TransformUtils::ChildCountActiveSelves(const Transform& source) {
    return static_cast<int>(std::ranges::count_if(source.GetObject().Children(), &SceneObject::IsActiveSelf));
}

Transform& TransformUtils::CopyFrom(Transform& destination, const Transform& source) {
    destination.SetLocalPose(source.LocalPosition(), source.LocalRotation(), source.LocalScale());
    return destination;
}

void TransformUtils::CopyHierarchyTransformSettings(Transform& destination, const Transform& source) {
    for (int index = 0; index < destination.GetObject().ChildCount(); ++index) {
        SceneObject& child = destination.GetObject().Child(index);
        const SceneObject& model = source.GetObject().Child(index);
        if (child.Name() != model.Name()) continue;
        CopyFrom(child.GetTransform(), model.GetTransform());
        CopyHierarchyTransformSettings(child.GetTransform(), model.GetTransform());
    }
}

void TransformUtils::SetGlobalScale(Transform& transform, Vector3 desiredScale) {
    transform.SetLocalScale(Vector3::One());
    transform.SetLocalScale(transform.WorldToLocal().ApplyToVector(desiredScale));
}

void TransformUtils::ResetRectTransform(Rectangle& rectangle) {
    rectangle.SetOffset(Vector2::Zero());
    ResetLocalRotationAndScale(rectangle.GetTransform());
}

void TransformUtils::SetAnchors(Rectangle& rectangle, Vector2 min, Vector2 max) {
    if (rectangle.AnchorMin() != min || rectangle.AnchorMax() != max) rectangle.SetAnchors(min, max);
}

}  // namespace Veskar::Framework::Utils
