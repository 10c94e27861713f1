#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Quaternion.h"

namespace Orvane {
class SceneObject;
class Template;
}  // namespace Orvane

namespace Veskar::Mirel::Utils {

/// Makes scene objects from the paths that data names. Poses are local to the parent, which may be null. An empty path
/// quietly makes nothing; one that leads to no template is an error in the log.
struct ResourcesGameObjectBuilder {
    /// None for an empty path, null for one that leads to no template. Logs nothing.
    static std::optional<Template*> LoadTemplate(std::string_view path);

    static SceneObject* Instantiate(std::string_view path, SceneObject* parent = nullptr, Quaternion rotation = {},
                                    Vector3 position = {});
    /// For events of clips, which should name a template: an empty path is a warning. It faces north.
    static void Spawn(const std::string& path, Vector3 position);
    /// An empty object with the model below it.
    static SceneObject& New(std::string_view path, SceneObject* parent, std::string name, Quaternion rotation,
                            Vector3 position);
    static SceneObject& New(SceneObject* parent, std::string name, Quaternion rotation, Vector3 position);
    /// Adds a child called "Model".
    static void LoadModel(SceneObject& object, std::string_view path);
};

}  // namespace Veskar::Mirel::Utils
