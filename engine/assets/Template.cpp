/*
 * Lets a template answer for several types: for itself first, and then for its root object, that
 * one's transform and its components.
 */
#include "engine/assets/Template.h"

#include "engine/reflect/TypeInfo.h"

namespace Orvane {

Template::Template(std::unique_ptr<SceneObject> root) : _root(std::move(root)) {
    // Takes the name from `_root`, as the parameter `root` is empty after the move.
    SetName(_root->Name());
}

void* Template::Offer(const std::type_info& wanted) {
    void* itself = Asset::Offer(wanted);
    return itself ? itself : PartOf(*_root, wanted);
}

void* PartOf(SceneObject& object, const std::type_info& wanted) {
    if (wanted == typeid(SceneObject)) return &object;
    if (wanted == typeid(Transform)) return &object.GetTransform();

    void* found = nullptr;
    object.ForEachComponent<Component>([&](Component& component) {
        if (!found) found = AnyObject::Of(&component).As(wanted);
    });
    return found;
}

}  // namespace Orvane
