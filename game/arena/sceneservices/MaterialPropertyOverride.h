#pragma once

#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Colour.h"
#include "engine/reflect/Members.h"

namespace Orvane {
class Material;
}

namespace Veskar::Systems::MaterialMapping {

struct MaterialComparer {
    /// The same shader, numbers and textures. Colours do not count, so a tint never keeps two materials apart.
    static bool AreMaterialsApproximatelyTheSame(const Material& first, const Material& second);
};

struct MaterialGroup : Asset {
    std::vector<Material*> Materials;

    ORVANE_MEMBERS(MaterialGroup, (Asset), Materials)
};

/// The colour that an arena gives to a group of materials.
struct MaterialPropertyOverride {
    bool HasMaterialOfName(std::string_view name) const;
    bool HasApproximatelySimilarMaterial(const Material& material) const;
    void ApplyToMaterial(Material& material) const;

    MaterialMapping::MaterialGroup* MaterialGroup = nullptr;
    Orvane::Colour Colour = Colour::White();
    std::string MaterialColourVariableName = "_Color";

    ORVANE_MEMBERS(MaterialPropertyOverride, (), MaterialGroup, Colour, MaterialColourVariableName)
};

}  // namespace Veskar::Systems::MaterialMapping
