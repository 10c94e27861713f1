#pragma once

#include <string>

#include "engine/assets/AssetPath.h"
#include "engine/assets/Assets.h"

namespace Veskar::Mirel::Utils {

/// Names an asset that is loaded only when it is asked for. It may be authored as the bare path.
template <class T>
struct ResourceFile {
    std::string Path;

    /// Null if there is none. A look-up by text: keep the answer.
    T* Load() const { return Path.empty() ? nullptr : Assets::Load<T>(Path); }

    ORVANE_MEMBERS(ResourceFile, (), Path)
    static void Describe(RulesOf<ResourceFile>& rules) {
        rules.Member(&ResourceFile::Path).Form(AssetPath::Read);
        rules.ShortForm([](JsonReader& reader, ResourceFile& file) { AssetPath::Read(reader, file.Path); });
    }
};

}  // namespace Veskar::Mirel::Utils
