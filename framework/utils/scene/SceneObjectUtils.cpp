#include "framework/utils/scene/SceneObjectUtils.h"

namespace Veskar::Framework::Utils {
namespace {

SceneObject* FindWithin(const std::vector<SceneObject*>& objects, std::string_view name, Include include) {
    for (SceneObject* object : objects) {
        if (!object->IsActive() && include == Include::Active) continue;
        if (object->Name() == name) return object;
        if (SceneObject* found = FindWithin(object->Children(), name, include)) return found;
    }
    return nullptr;
}

}  // namespace

SceneObject* SceneObjectUtils::TryFindSceneObjectByName(std::string_view name, Include include) {
    return FindWithin(Scenes::AllRoots(), name, include);
}

}  // namespace Veskar::Framework::Utils
