/*
 * Walks every tree from its root, those of the scenes first and then those of the loaded
 * templates, adding to one pair of totals.
 */
#include "analytics/diagnostics/LoadedCounts.h"

#include "engine/assets/Template.h"
#include "engine/scene/Scenes.h"

namespace Veskar::MemoryGraphing {
namespace {

void AddTree(ObjectCount& count, const SceneObject& object) {
    ++count.Objects;
    object.ForEachComponent<Component>([&](Component&) { ++count.Components; });
    for (const SceneObject* child : object.Children()) AddTree(count, *child);
}

}  // namespace

ObjectCount ObjectCount::Measure() {
    ObjectCount count;
    for (const SceneObject* root : Scenes::AllRoots()) AddTree(count, *root);
    for (Asset* asset : Assets::Loaded()) {
        // An asset of another kind gives null here and is passed over.
        if (const auto* file = As<Template>(asset)) AddTree(count, file->Root());
    }
    return count;
}

}  // namespace Veskar::MemoryGraphing
