#pragma once

#include "engine/render/Material.h"

namespace Veskar::Mirel::Game::SpriteAtlas {

struct SpriteAtlasExtensions {
    /// A copy of the material that shows just that sprite. The renderer finds its place in the atlas by itself.
    static std::shared_ptr<Material> CreateNewMaterial(Sprite& sprite, const Material& baseMaterial, std::string name) {
        std::shared_ptr<Material> material = baseMaterial.Copy(std::move(name));
        material->MainTexture = &sprite;
        material->TextureScale = Vector2::One();
        material->TextureOffset = Vector2::Zero();
        return material;
    }
};

}  // namespace Veskar::Mirel::Game::SpriteAtlas
