/*
 * Loads the registries once, by fixed paths, and keeps pointers to them, so every clearing reaches
 * the same objects.
 */
#include "game/arena/sceneservices/ResourcesService.h"

#include "engine/assets/Assets.h"

namespace Veskar::Mirel::Services {
namespace {

constexpr const char* k_containerPaths[] = {
    "Variables/UnitsContainer",      "Variables/TargetContainer",       "Variables/EnemiesContainer",
    "Variables/EnemyTrapsContainer", "Variables/CollectablesContainer", "Variables/CoverSlotsContainer",
    "Variables/TurretsContainer",    "Variables/ActionsContainer",
};

}  // namespace

ResourcesService::ResourcesService() {
    // An asset that is not a container is left out without a message. The order of the paths is
    // also the order in which `GetContainer` searches.
    for (const char* path : k_containerPaths)
        if (auto* container = As<Game::IContainer>(Assets::LoadAny(path))) _containers.push_back(container);
}

void ResourcesService::ClearContainers() {
    for (Game::IContainer* container : _containers) container->Clear();
}

}  // namespace Veskar::Mirel::Services
