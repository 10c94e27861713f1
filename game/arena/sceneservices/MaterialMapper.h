#pragma once

// Art that carries a `MaterialMapper` trades its materials for shared ones, which the service keeps and tints as the
// arena's lighting asks. Requests are worked off one a frame, in the order they came.

#include <deque>
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "framework/service/IService.h"
#include "game/arena/sceneservices/MaterialPropertyOverride.h"

namespace Orvane {
class Renderer;
}

namespace Veskar::Systems::MaterialMapping {

class MaterialMapper final : public Component {
public:
    struct MappedRenderer {
        Ref<Orvane::Renderer> Renderer;
        std::vector<int> MaterialIDs;  // slot by slot; 0 for an empty one
    };

    void SetMappedMaterialReferences(std::vector<MappedRenderer> map) { _rendererToMaterialIDsMap = std::move(map); }
    /// Never, for an object without renderers.
    bool IsMappingComplete() const { return !_rendererToMaterialIDsMap.empty(); }

    /// Both do nothing before the mapping is complete.
    void SetMaterialAsShared();
    void SetMaterialAsNotShared();

    void OnStart() override;

    /// Gives each material that is new to the service a place in the drawing order that no other has.
    bool AssignRenderOrderToNextAvailableRenderOrder = false;

private:
    std::vector<MappedRenderer> _rendererToMaterialIDsMap;

    ORVANE_MEMBERS(MaterialMapper, (), AssignRenderOrderToNextAvailableRenderOrder)
};

class MaterialMapperService final : public Framework::Service::IService, public Framework::Service::IUpdateSubscriber {
public:
    void AddMappingRequest(MaterialMapper& requester) { _queuedMappingActions.emplace_back(requester); }
    void Update() override;

    /// Ids begin at 1. Null for one that was not given out.
    Material* GetMaterialByID(int id) const;

    /// They count for materials that are added from now on. Of several for one property the last wins.
    void SetMaterialOverrides(std::vector<MaterialPropertyOverride> overrides);
    /// Forgets materials, overrides and waiting requests: a scene calls it before its mappers start.
    void Reset();

private:
    enum class MatchOverrides { ByName, ByContent };

    void Remap(MaterialMapper& requester);
    int MapMaterial(const MaterialMapper& requester, const Renderer& renderer, const Material& material);
    int TryAddMaterial(const Material& material, MatchOverrides match, std::string name, bool assignRenderOrder);
    int GetNextFreeRenderOrder(int order) const;

    std::vector<std::shared_ptr<Material>> _materialMap;  // by id, less 1
    std::vector<MaterialPropertyOverride> _materialPropertyOverrides;
    std::deque<Ref<MaterialMapper>> _queuedMappingActions;
};

}  // namespace Veskar::Systems::MaterialMapping

namespace Veskar::Mirel::Game {
using Veskar::Systems::MaterialMapping::MaterialMapperService;
}
