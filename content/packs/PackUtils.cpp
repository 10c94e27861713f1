/*
 * Takes pack names apart, puts them together, and describes a plain folder as if it were a pack.
 * Parsing and building both follow the order of `PermutationSet::Indexed()` and the same
 * separator, so a change to either affects both directions. The lists of compatible names are
 * built from prefixes, to which the designations are then appended. For a plain folder, the mount
 * point is created first and the tree on disk is then copied below it.
 */
#include "content/packs/PackUtils.h"

#include "content/packs/Combinations.h"
#include "content/packs/FolderListing.h"
#include "content/packs/PackInfo.h"
#include "content/packs/VirtualUtils.h"
#include "engine/base/Text.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content::PackUtils {
namespace {

// Adds the files of one directory, then calls itself for each sub-folder, so the virtual tree
// mirrors the one on disk. Every resource gets the same pack name and priority.
void FillFromDisk(VirtualFolderInfo& folder, const std::filesystem::path& path, const std::string& packName,
                  int priority) {
    const FolderListing listing(path);
    for (const std::filesystem::path& file : listing.Files) {
        const auto resource = std::make_shared<VirtualResourceInfo>();
        resource->Name = file.filename();
        resource->FileSystemPath = file;
        resource->Pack = packName;
        resource->Priority = priority;
        folder.VirtualResources.emplace(resource->Name, resource);
    }
    for (const std::filesystem::path& subFolder : listing.Folders)
        FillFromDisk(folder.GetOrAddSubFolder(subFolder.filename()), subFolder, packName, priority);
}

}  // namespace

std::optional<ParsedPackName> GetPermutationsAndDesignationsFromPackName(std::string_view packName,
                                                                         PackNameOptions options) {
    const std::vector<std::string> parts = Split(ToUpper(packName), k_partSeparator);
    const int permutationCount = options.LocalOnly ? 0 : PermutationSet::IndexedPermutationCount;
    // `<=` because one part must be left for a designation: "V1_ANDROID_HI_EN" has four parts for
    // four permutations and is refused, while "V1_ANDROID_HI_EN_LEVELS" passes. A local name has a
    // count of 0, so all its parts are designations.
    if (std::ssize(parts) <= permutationCount) {
        if (options.LogErrors) {
            Logging::LogUtils::ErrorLog(Format(
                "pack name {0} doesn't contain enough parts to specify permutations and at least one designation",
                packName));
        }
        return std::nullopt;
    }

    ParsedPackName parsed{PermutationSet(options.Filter)};
    for (int index = 0; index < permutationCount; ++index) {
        Permutation& permutation = *parsed.Permutations.Indexed()[index];
        permutation.SetName(parts[index]);
        if (permutation.IsValid()) continue;

        if (options.LogErrors) {
            Logging::LogUtils::ErrorLog(Format("pack name has invalid {0} permutation {1}",
                                               permutation.Category->CategoryName, permutation.Name));
        }
        // When invalid permutations are allowed, the bad name stays in the result and the loop
        // goes on, so later bad ones are logged as well.
        if (!options.AllowInvalidPermutations) return std::nullopt;
    }
    for (const std::string& part : std::span(parts).subspan(permutationCount))
        parsed.Designations.AddDesignation(part, part);
    return parsed;
}

// Joins the names as they stand, without checking them. The views point into `permutations`, which
// outlives the list.
std::string GetPackPrefix(const PermutationSet& permutations) {
    std::vector<std::string_view> names;
    for (const Permutation* permutation : permutations.Indexed()) names.push_back(permutation->Name);
    return Join(names, k_partSeparator);
}

std::string GetPackName(const PermutationSet& permutations, const DesignationList& designations) {
    return GetPackName(permutations, designations.FullName());
}

// The local name is appended unchanged; unlike parsing, this doesn't convert it to upper case.
std::string GetPackName(const PermutationSet& permutations, std::string_view localName) {
    return GetPackPrefix(permutations).append(k_partSeparator).append(localName);
}

std::vector<std::string> GetAllCompatiblePackPrefixes(const PermutationSet& permutations) {
    // One wheel for each category, holding the names that fit it; a prefix takes one name from
    // each. If the version had one name and the other three had two each, that would make 1 * 2 *
    // 2 * 2 = 8 prefixes. Nothing is sorted afterwards, so the promised order rests on the order
    // within the wheels and on how `Combinations` turns them.
    std::vector<std::vector<std::string>> wheels;
    for (const Permutation* permutation : permutations.Indexed())
        wheels.push_back(permutation->GetCompatiblePermutationNames());

    std::vector<std::string> prefixes;
    for (const std::vector<std::string>& names : Combinations(wheels)) prefixes.push_back(Join(names, k_partSeparator));
    return prefixes;
}

std::vector<std::string> GetAllCompatiblePackNames(const PermutationSet& permutations,
                                                   const DesignationList& designations) {
    std::vector<std::string> names = GetAllCompatiblePackPrefixes(permutations);
    for (std::string& name : names) name.append(k_partSeparator).append(designations.FullName());
    return names;
}

std::optional<PackInfo> CreatePackInfoForRawDirectory(const std::string& path, const std::string& packName,
                                                      std::string_view virtualMount, int priority) {
    // With an error code the check doesn't throw; a path that can't be examined counts as no
    // directory, as does a plain file.
    if (std::error_code ignored; !std::filesystem::is_directory(path, ignored)) {
        Logging::LogUtils::ErrorLog(Format("Couldn't find directory at {0} to create pack info", path));
        return std::nullopt;
    }

    // `AssetBundles` stays empty: a raw directory offers plain files only.
    PackInfo info{packName, std::make_unique<VirtualFolderInfo>()};
    VirtualFolderInfo* mount = info.VirtualMap.get();
    for (const std::string& segment : VirtualUtils::SplitVirtualPath(virtualMount)) {
        // Each segment leads one folder deeper. Blank ones are passed over, so with the default
        // mount the files land in the root itself.
        if (!IsBlank(segment)) mount = &mount->GetOrAddSubFolder(segment);
    }
    // Made absolute first, so that the walk doesn't start from a path relative to the working
    // directory.
    FillFromDisk(*mount, std::filesystem::absolute(path), packName, priority);
    return info;
}

}  // namespace Veskar::Framework::Content::PackUtils
