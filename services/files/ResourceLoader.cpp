/*
 * Fetches a text asset by name and copies its text, so the result does not depend on the asset's
 * lifetime.
 */
#include "services/files/ResourceLoader.h"

#include "engine/assets/Assets.h"

namespace Veskar::FileManagement {

std::optional<std::string> OrvaneResourceLoader::LoadText(const std::string& filename) {
    const TextAsset* asset = Assets::Load<TextAsset>(filename);
    if (!asset) return std::nullopt;
    return std::string(asset->Text());
}

}  // namespace Veskar::FileManagement
