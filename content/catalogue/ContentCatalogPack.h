#pragma once

#include "content/packs/PackUtils.h"

namespace Veskar::Framework::Content {

/// A pack as the catalogue knows it.
struct ContentCatalogPack {
    ContentCatalogPack() = default;
    ContentCatalogPack(std::string name, std::string requestKey, std::string path);

    /// Reads `Name` as a full pack name, without a word. False, and nothing changes, when it is none.
    bool CreatePermutationsAndDesignations();

    std::string Name;
    std::string RequestKey;  // of its download; empty for a pack of the build
    std::string Path;        // its folder; empty while it is not installed
    std::optional<PermutationSet> Permutations;
    std::optional<DesignationList> Designations;
    bool Valid = false;  // the name that it was made with could be read
};

/// A part that is absent matches everything.
struct PackFilter {
    bool Matches(const ContentCatalogPack& pack) const;

    std::optional<PermutationSet> Permutations;
    std::optional<DesignationList> Designations;
};

}  // namespace Veskar::Framework::Content
