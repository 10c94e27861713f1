/*
 * Judges whether two materials are alike, and lets an override find its materials by name or by
 * that likeness before it sets one colour on them. An override without a group matches nothing,
 * and empty places in a group are passed over.
 */
#include "game/arena/sceneservices/MaterialPropertyOverride.h"

#include <algorithm>

#include "engine/render/Material.h"

namespace Veskar::Systems::MaterialMapping {

bool MaterialComparer::AreMaterialsApproximatelyTheSame(const Material& first, const Material& second) {
    const auto agrees = [&](const ShaderProperty& property) {
        switch (property.Kind) {
            // Numbers must be exactly equal: 0.5 and 0.5001 keep two materials apart.
            case PropertyKind::Float: return first.GetFloat(property.Name) == second.GetFloat(property.Name);
            case PropertyKind::Whole: return first.GetWhole(property.Name) == second.GetWhole(property.Name);
            case PropertyKind::Texture: return first.GetTexture(property.Name) == second.GetTexture(property.Name);
            case PropertyKind::Colour: break;
        }
        return true;
    };
    // The shader is compared first, so the properties of `first` are looked up in `second` only
    // when both use the same one.
    return first.Shader == second.Shader && std::ranges::all_of(first.Properties(), agrees);
}

bool MaterialPropertyOverride::HasMaterialOfName(std::string_view name) const {
    return MaterialGroup && std::ranges::any_of(MaterialGroup->Materials, [&](const Material* member) {
               return member && member->Name() == name;
           });
}

bool MaterialPropertyOverride::HasApproximatelySimilarMaterial(const Material& material) const {
    return MaterialGroup && std::ranges::any_of(MaterialGroup->Materials, [&](const Material* member) {
               return member && MaterialComparer::AreMaterialsApproximatelyTheSame(*member, material);
           });
}

void MaterialPropertyOverride::ApplyToMaterial(Material& material) const {
    material.SetColour(MaterialColourVariableName, Colour);
}

}  // namespace Veskar::Systems::MaterialMapping
