#include "game/common/utils/ResourcesGameObjectBuilder.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace Veskar::Mirel::Utils {

namespace {

void Pose(SceneObject& object, Quaternion rotation, Vector3 position) {
    Transform& transform = object.GetTransform();
    transform.SetLocalPose(position, rotation, transform.LocalScale());
}

}  // namespace

std::optional<Template*> ResourcesGameObjectBuilder::LoadTemplate(std::string_view path) {
    if (path.empty()) return std::nullopt;
    return Assets::Load<Template>(path);
}

SceneObject* ResourcesGameObjectBuilder::Instantiate(std::string_view path, SceneObject* parent, Quaternion rotation,
                                                     Vector3 position) {
    const std::optional<Template*> found = LoadTemplate(path);
    if (!found) return nullptr;
    if (!*found) {
        Log::Error(Format("No template found with path: {0}", path));
        return nullptr;
    }

    std::unique_ptr<SceneObject> copy = CopyOffStage((*found)->Root());
    Pose(*copy, rotation, position);
    return &SceneObject::Place(std::move(copy), parent);
}

void ResourcesGameObjectBuilder::Spawn(const std::string& path, Vector3 position) {
    const std::optional<Template*> found = LoadTemplate(path);
    if (!found) return Log::Warning("Path for prefab is null!");
    if (!*found) return Log::Error("No prefab for path: " + path);
    (*found)->Instantiate({.Position = position, .Rotation = Quaternion::Identity()});
}

SceneObject& ResourcesGameObjectBuilder::New(std::string_view path, SceneObject* parent, std::string name,
                                             Quaternion rotation, Vector3 position) {
    SceneObject& object = New(parent, std::move(name), rotation, position);
    LoadModel(object, path);
    return object;
}

SceneObject& ResourcesGameObjectBuilder::New(SceneObject* parent, std::string name, Quaternion rotation,
                                             Vector3 position) {
    SceneObject& object = SceneObject::Create(std::move(name), parent);
    Pose(object, rotation, position);
    return object;
}

void ResourcesGameObjectBuilder::LoadModel(SceneObject& object, std::string_view path) {
    if (SceneObject* model = Instantiate(path, &object)) model->SetName("Model");
}

}  // namespace Veskar::Mirel::Utils
