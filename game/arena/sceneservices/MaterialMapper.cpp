/*
 * A mapper queues itself at start, and the service takes one request from the front at each
 * update. `Remap` turns every material of the mapper's renderers into an id, and the mapper then
 * looks those ids up to put the shared materials in place. Materials that agree in name and
 * content get one id and so one copy. An id is a place in the service's list, so the list must
 * only grow until `Reset`, after which older ids no longer hold.
 */
#include "game/arena/sceneservices/MaterialMapper.h"

#include <algorithm>

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/render/Material.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "framework/flow/mono/AppMono.h"

namespace Veskar::Systems::MaterialMapping {

void MaterialMapper::OnStart() {
    // Marks the mapping as incomplete until the service has worked off the new request.
    _rendererToMaterialIDsMap.clear();
    if (auto* service = AppService<MaterialMapperService>()) service->AddMappingRequest(*this);
}

void MaterialMapper::SetMaterialAsShared() {
    const auto* service = AppService<MaterialMapperService>();
    if (!service) return;

    for (const auto& [renderer, ids] : _rendererToMaterialIDsMap) {
        std::vector<Material*> materials;
        // Id 0 gives null here, so an empty slot stays empty and the slots after it keep their
        // places.
        for (int id : ids) materials.push_back(service->GetMaterialByID(id));
        if (renderer) renderer->SetSharedMaterials(materials);
    }
}

void MaterialMapper::SetMaterialAsNotShared() {
    for (const MappedRenderer& mapped : _rendererToMaterialIDsMap)
        if (mapped.Renderer) mapped.Renderer->OwnMaterials();
}

void MaterialMapperService::Update() {
    if (_queuedMappingActions.empty()) return;
    const Ref<MaterialMapper> requester = _queuedMappingActions.front();
    _queuedMappingActions.pop_front();
    // A mapper can be gone by the time its turn comes. Its request still uses up this frame's
    // turn.
    if (!requester || requester->GetObject().IsDestroyed()) return;

    Remap(*requester);
    requester->SetMaterialAsShared();
}

Material* MaterialMapperService::GetMaterialByID(int id) const {
    // With 3 materials, ids 1 to 3 find one, while 0 and 4 give null.
    return id >= 1 && id <= std::ssize(_materialMap) ? _materialMap[id - 1].get() : nullptr;
}

void MaterialMapperService::SetMaterialOverrides(std::vector<MaterialPropertyOverride> overrides) {
    _materialPropertyOverrides = std::move(overrides);
}

void MaterialMapperService::Reset() {
    _materialMap.clear();
    _materialPropertyOverrides.clear();
    _queuedMappingActions.clear();
}

void MaterialMapperService::Remap(MaterialMapper& requester) {
    std::vector<MaterialMapper::MappedRenderer> map;
    for (Renderer* renderer : requester.GetObject().GetComponentsInChildren<Renderer>(Include::Inactive)) {
        std::vector<int> ids;
        for (const Material* material : renderer->SharedMaterials()) {
            if (!material)
                Log::Error(Format("Null Material at index {0} of renderer {1}", ids.size(), renderer->Name()));
            // Each slot pushes exactly one id, even an empty one, which is why the size of `ids`
            // serves as the slot's index in the message above.
            ids.push_back(material ? MapMaterial(requester, *renderer, *material) : 0);
        }
        map.push_back({renderer, std::move(ids)});
    }
    requester.SetMappedMaterialReferences(std::move(map));
}

int MaterialMapperService::MapMaterial(const MaterialMapper& requester, const Renderer& renderer,
                                       const Material& material) {
    const bool assignRenderOrder = requester.AssignRenderOrderToNextAvailableRenderOrder;
    // The materials of sprites are all alike, so they go by whose they are.
    if (IsExactly<SpriteRenderer>(&renderer)) {
        return TryAddMaterial(material, MatchOverrides::ByName,
                              Format("{0}_{1}_SpriteRenderer", requester.Name(), renderer.Name()), assignRenderOrder);
    }
    // A name such as "Rock (Instance)" becomes "Rock", so an instance and its original can share
    // one entry.
    return TryAddMaterial(material, MatchOverrides::ByContent,
                          std::string(Trim(Replace(material.Name(), "(Instance)", ""))), assignRenderOrder);
}

int MaterialMapperService::TryAddMaterial(const Material& material, MatchOverrides match, std::string name,
                                          bool assignRenderOrder) {
    // The shared copies may be tinted already. They still match an untinted original, because the
    // comparison passes over colours; the first material to come sets the colours for those that
    // match it later.
    const auto known = std::ranges::find_if(_materialMap, [&](const auto& shared) {
        return shared->Name() == name && MaterialComparer::AreMaterialsApproximatelyTheSame(*shared, material);
    });
    if (known != _materialMap.end()) return static_cast<int>(known - _materialMap.begin()) + 1;

    std::shared_ptr<Material> copy = material.Copy(name);
    // The copy joins the list only further down, so its own order does not count as taken here.
    if (assignRenderOrder) copy->DrawOrder = GetNextFreeRenderOrder(copy->DrawOrder);
    for (const MaterialPropertyOverride& tint : _materialPropertyOverrides) {
        // The name decides for sprites and the content for the others. A tint changes only a
        // colour, so it does not alter which later overrides match by content.
        if (match == MatchOverrides::ByName ? tint.HasMaterialOfName(name)
                                            : tint.HasApproximatelySimilarMaterial(*copy))
            tint.ApplyToMaterial(*copy);
    }
    _materialMap.push_back(std::move(copy));
    return static_cast<int>(_materialMap.size());
}

// Counts up from the wanted order to the first gap: if 5 and 6 are taken, a wish for 5 gives 7,
// and a wish for 4 stays 4.
int MaterialMapperService::GetNextFreeRenderOrder(int order) const {
    while (std::ranges::any_of(_materialMap, [&](const auto& shared) { return shared->DrawOrder == order; })) ++order;
    return order;
}

}  // namespace Veskar::Systems::MaterialMapping
