#pragma once

#include <vector>

#include "engine/base/Casts.h"
#include "framework/service/IService.h"
#include "game/common/actors/ContainerData.h"

namespace Veskar::Mirel::Services {

/// The registries that a run fills. That of players is not among them.
class ResourcesService final : public Framework::Service::IService {
public:
    ResourcesService();

    /// The first that is a `T`, or null.
    template <class T>
    T* GetContainer() const {
        for (Game::IContainer* container : _containers)
            if (T* wanted = As<T>(container)) return wanted;
        return nullptr;
    }

    /// Registries outlive scenes, so each run begins with this.
    void ClearContainers();

private:
    std::vector<Game::IContainer*> _containers;
};

}  // namespace Veskar::Mirel::Services

namespace Veskar::Mirel::Game {
using Mirel::Services::ResourcesService;
}
