#pragma once

// How packs are named and laid out. A pack's name ties together its download, its entry in the catalogue and its
// folder. It is read in upper case.
//
//     V1_ANDROID_HI_EN_LEVELS_LEVEL3    a full name: version, platform, quality, locale, and one or more designations
//     LEVELS_LEVEL3                     a local name: designations only, which fit any client of this version

#include "content/packs/Designations.h"
#include "content/packs/PermutationSet.h"

namespace Veskar::Framework::Content {

struct PackInfo;

struct ParsedPackName {
    PermutationSet Permutations;
    DesignationList Designations;
};

struct PackNameOptions {
    bool AllowInvalidPermutations = false;
    bool LocalOnly = false;
    bool LogErrors = false;
    bool Filter = false;  // "*" and "**" are valid permutations
};

namespace PackUtils {

inline constexpr std::string_view k_partSeparator = "_";
inline constexpr std::string_view k_catalogManifestFileName = "Catalog.json";
inline constexpr std::string_view k_defaultConsolidatedResourcesDesignation = "CONSOLIDATEDRESOURCES";

[[nodiscard]] std::optional<ParsedPackName> GetPermutationsAndDesignationsFromPackName(std::string_view packName,
                                                                                       PackNameOptions options = {});

/// "V1_ANDROID_HI_EN"
std::string GetPackPrefix(const PermutationSet& permutations);
std::string GetPackName(const PermutationSet& permutations, const DesignationList& designations);
std::string GetPackName(const PermutationSet& permutations, std::string_view localName);

/// The set's own comes first, the wholly universal one last.
std::vector<std::string> GetAllCompatiblePackPrefixes(const PermutationSet& permutations);
std::vector<std::string> GetAllCompatiblePackNames(const PermutationSet& permutations,
                                                   const DesignationList& designations);

/// Where things lie, relative to the folder of their pack.
inline std::string GetAssetBundleFileRelativePathInPack(const std::string& bundleName) {
    return "AssetBundles/" + bundleName;
}
inline std::string GetDataFileRelativePathInPack(const std::string& dataPath) {
    return "Data/" + dataPath;
}
inline std::string GetResourceRelativePathInRetainedResources(const std::string& path) {
    return "RetainedResources/" + path;
}

/// What the "Info.json" of a plain folder would say. None, with an error, when there is no such folder.
std::optional<PackInfo> CreatePackInfoForRawDirectory(const std::string& path, const std::string& packName,
                                                      std::string_view virtualMount = "", int priority = 0);

}  // namespace PackUtils
}  // namespace Veskar::Framework::Content
