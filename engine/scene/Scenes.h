#pragma once

// Loading a scene replaces everything but the root objects marked to survive. A request returns at once and the old
// name stands until the end of the frame. Then all old objects get `OnDestroyed`, the new ones wake, `OnLoaded` is
// raised, and the next frame starts them. An unknown name is logged and changes nothing.

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Task.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {

/// Where authored scenes come from.
struct ISceneSource {
    virtual ~ISceneSource() = default;
    virtual bool Has(const std::string& name) = 0;
    /// Adds the scene's root objects as children of `holder`, which stands off stage.
    virtual void Read(const std::string& name, SceneObject& holder) = 0;
};

namespace Scenes {

void SetSource(std::unique_ptr<ISceneSource> source);
/// A scene written in code, which hides an authored one of its name. `build` works like `ISceneSource::Read`.
void Define(std::string name, std::function<void(SceneObject& holder)> build);
bool Exists(const std::string& name);

/// At the end of this frame. Of several requests that are due, the last one counts.
void Load(const std::string& name);
/// At the end of the next frame. The task ends after `OnLoaded`, and at once for an unknown name.
Task<> LoadAsync(const std::string& name);
/// Between frames only: for the first scene of a run or a test. False for an unknown name.
bool LoadNow(const std::string& name);
/// For the world, at the end of a frame.
void BringRequested();

/// Empty before the first scene.
const std::string& ActiveName();
/// False before the first scene, while the old objects go, and while the new ones wake.
bool IsLoaded();
/// With the new scene's name.
Event<const std::string&>& OnLoaded();

/// Of the active scene, in order.
std::vector<SceneObject*> Roots();
/// The same, followed by the survivors.
std::vector<SceneObject*> AllRoots();

/// By exact name or by "A/B", beginning at any depth; a leading "/" begins at a root.
SceneObject* FindObject(std::string_view path, Include include = Include::Active);

/// In the order of the hierarchy, survivors last. These searches walk everything: keep what they find.
template <class T>
T* FindComponent(Include include = Include::Active) {
    for (const SceneObject* root : AllRoots())
        if (root->IsActive() || include == Include::Inactive)
            if (T* found = root->GetComponentInChildren<T>(include)) return found;
    return nullptr;
}

template <class T>
std::vector<T*> FindComponents(Include include = Include::Active) {
    std::vector<T*> found;
    for (const SceneObject* root : AllRoots())
        if (root->IsActive() || include == Include::Inactive)
            root->ForEachComponentInChildren<T>(include, [&](T& component) { found.push_back(&component); });
    return found;
}

}  // namespace Scenes
}  // namespace Orvane
