#include "engine/render/Renderer.h"

#include <algorithm>
#include <vector>

#include "engine/base/Global.h"
#include "engine/scene/Transform.h"

namespace Orvane {
namespace {

struct RenderersInPlay {
    std::vector<Renderer*> List;
    std::uint32_t LastSerial = 0;
};

}  // namespace

std::span<Renderer* const> Renderer::AllInPlay() {
    return Global<RenderersInPlay>().List;
}

void Renderer::OnPlayChanged(bool isInPlay) {
    if (isInPlay) {
        RenderersInPlay& all = Global<RenderersInPlay>();
        if (_serial == 0) _serial = ++all.LastSerial;
        _place = static_cast<std::uint32_t>(all.List.size());
        all.List.push_back(this);
    } else if (RenderersInPlay* all = GlobalIfMade<RenderersInPlay>()) {
        all->List[_place] = all->List.back();
        all->List[_place]->_place = _place;
        all->List.pop_back();
    }
}

Material* Renderer::SharedMaterial() const {
    if (_isSlotEmptied) return nullptr;
    if (_heldMaterial) return _heldMaterial.get();
    return _material ? _material : &Material::Default(DefaultShader());
}

void Renderer::SetSharedMaterial(Material* material) {
    _heldMaterial = material ? material->weak_from_this().lock() : nullptr;
    if (!_heldMaterial) _material = material;
    _isSlotEmptied = !material;
}

Material& Renderer::OwnMaterial() {
    if (_ownMaterial && _heldMaterial == _ownMaterial) return *_ownMaterial;

    const Material& shared = DrawnMaterial();
    if (_ownMaterial.use_count() == 1)
        _ownMaterial->CopyValuesFrom(shared);
    else
        _ownMaterial = shared.Copy(shared.Name() + " (Instance)");
    SetSharedMaterial(_ownMaterial.get());
    return *_ownMaterial;
}

std::span<Material* const> Renderer::SharedMaterials() {
    _slot = SharedMaterial();
    return {&_slot, 1};
}

void Renderer::SetSharedMaterials(std::span<Material* const> materials) {
    SetSharedMaterial(materials.empty() ? nullptr : materials[0]);
}

std::span<Material* const> Renderer::OwnMaterials() {
    _slot = &OwnMaterial();
    return {&_slot, 1};
}

const Material& Renderer::DrawnMaterial() const {
    const Material* material = SharedMaterial();
    return material ? *material : Material::Default(DefaultShader());
}

Paint Renderer::GetPaint() const {
    return DrawnMaterial().Apply({Tint, Flash});
}

float Renderer::ShadowRadius() const {
    const float radius = Shadow < 0 ? FigureShadow() : Shadow;
    return radius > 0 ? radius * std::abs(GetTransform().Scale().x) : 0;
}

}  // namespace Orvane
