/*
 * Resolves virtual paths against the authored tree by walking its folders. A folder's name decides
 * whether it uses up a segment of the path or is passed through, and the last segment is matched
 * against file names. GetFilePathsForVirtualPath starts the walk, then filters and formats what
 * was found; the TryResolve functions accept its list only when it holds exactly one path.
 * ReformatPathAsVirtual goes the other way, from an authored path to a virtual one, with the same
 * classification of folders.
 */
#include "content/catalogue/ContentUtils.h"

#include <fnmatch.h>

#include "content/catalogue/ClientPermutationSetManager.h"
#include "content/packs/FolderListing.h"
#include "content/packs/VirtualUtils.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content::ContentUtils {
namespace {

constexpr std::string_view k_resourcesFolderName = "Resources";
constexpr std::string_view k_disabledResourcesFolderName = "DisabledResources";
constexpr std::string_view k_resourcesPathFragment = "Resources/";
constexpr std::string_view k_controlSymbol = "_";

/// Adds the files below `folder` that `segments`, the rest of a virtual path, lead to.
void Explore(const std::filesystem::path& folder, std::span<const std::string> segments,
             const std::optional<PermutationSet>& permutations, std::vector<std::filesystem::path>& found) {
    FolderListing listing(folder);
    // The span must not be empty, as front() is read below. The recursion keeps to this:
    // subspan(1) is taken only while more than one segment is left.
    const bool isLast = segments.size() == 1;
    for (const std::filesystem::path& subFolder : listing.Folders) {
        const std::string name = subFolder.filename();
        const auto [type, basicName] = GetContentFolderTypeFromName(name);
        // FolderTypeIncludedInVirtualPath counts a format error as part of a path, so without this
        // line such a folder would be entered whenever its name equals the segment.
        if (type == ContentFolderType::FormatError) continue;

        const std::optional<Permutation> tag = PermutationSet::TryParsePermutationFromFolderName(name);
        // A folder without a permutation passes. If the search names no permutations, tagged
        // folders pass too, and variants of one file can then be found side by side.
        if (tag && permutations && !permutations->CompatibleWith(*tag)) continue;

        // A transparent folder uses up no segment: for "Levels/Level1.json" the walk goes from
        // "Levels" into "Resources" still looking for "Level1.json". A visible folder must equal
        // the front segment exactly, wildcards having no effect here, and it takes that segment
        // away.
        if (!FolderTypeIncludedInVirtualPath(type)) {
            Explore(subFolder, segments, permutations, found);
        } else if (!isLast && basicName == segments.front()) {
            Explore(subFolder, segments.subspan(1), permutations, found);
        }
    }
    // With more segments to go, the files of this folder lie too high in the tree to match.
    if (!isLast) return;

    // Only "*" and "?" are wildcards: a bracket is part of a name.
    const std::string pattern = Replace(segments.front(), "[", "[[]");
    // "a[1]*" has become "a[[]1]*", which finds "a[1].json" but not "a1.json". FNM_NOESCAPE makes
    // a backslash an ordinary character as well.
    std::erase_if(listing.Files, [&](const std::filesystem::path& file) {
        return fnmatch(pattern.c_str(), file.filename().c_str(), FNM_NOESCAPE) != 0;
    });
    // The limit holds for one folder at a time: matches in different folders each add a path, so
    // the whole result can still have several.
    if (listing.Files.size() == 1) found.push_back(listing.Files.front());
}

// Works on the text of the path alone. Below the base, "Levels/Resources/P_ANDROID/Level1.json"
// gives "P_ANDROID/Level1"; without the fragment the relative path stays whole, less its
// extension.
std::string AsResourcePath(const std::filesystem::path& file, const std::string& basePath) {
    const std::string path = file.lexically_relative(basePath).replace_extension().generic_string();
    const std::size_t fragment = path.find(k_resourcesPathFragment);
    return fragment == path.npos ? path : path.substr(fragment + k_resourcesPathFragment.size());
}

}  // namespace

std::string ConvertToVirtualFolderSeparators(std::string text) {
    std::ranges::replace(text, SystemDirectorySeparator, k_virtualFolderSeparator);
    return text;
}

std::string ConvertToSystemDirectorySeparators(std::string text) {
    std::ranges::replace(text, k_virtualFolderSeparator, SystemDirectorySeparator);
    return text;
}

ContentFolder GetContentFolderTypeFromName(std::string_view name) {
    const auto asNamed = [&](ContentFolderType type) { return ContentFolder{type, std::string(name)}; };
    if (name == k_resourcesFolderName || name == k_disabledResourcesFolderName)
        return asNamed(ContentFolderType::Resources);
    // Has to precede the test for "_" at the end, because a name such as "P_ANDROID" contains that
    // symbol and would be taken for a format error.
    if (PermutationSet::TryParsePermutationFromFolderName(name)) return asNamed(ContentFolderType::Permutation);

    const DesignationFolder folder = Designation::TryParseDesignationFromFolderName(name);
    // The solid name replaces the folder's own, which is how "_DLC_Maps" comes to match the
    // segment "Maps".
    if (folder.Designation) return {folder.Type, folder.Designation->SolidName};
    return asNamed(Contains(name, k_controlSymbol) ? ContentFolderType::FormatError : ContentFolderType::Normal);
}

bool FolderTypeIncludedInVirtualPath(ContentFolderType type) {
    using enum ContentFolderType;
    // As a format error counts here, ReformatPathAsVirtual keeps such a name in its result as it
    // stands.
    return type == Normal || type == SolidDesignation || type == FormatError;
}

std::string ReformatPathAsVirtual(std::string path) {
    std::vector<std::string> names;
    for (const std::string& segment :
         VirtualUtils::SplitVirtualPath(ConvertToVirtualFolderSeparators(std::move(path)))) {
        // A file name at the end of the path is classified like a folder's.
        const ContentFolder folder = GetContentFolderTypeFromName(segment);
        if (FolderTypeIncludedInVirtualPath(folder.Type)) names.push_back(folder.BasicName);
    }
    return Join(names, "/");
}

std::vector<std::string> GetFilePathsForVirtualPath(std::string_view virtualPath, const std::string& basePath,
                                                    const SourceSearch& search) {
    // With the error code, a base that can't be examined gives an empty list here and not an
    // exception.
    if (std::error_code ignored; IsBlank(virtualPath) || !std::filesystem::is_directory(basePath, ignored)) return {};

    std::vector<std::filesystem::path> found;
    // The span only borrows the segments, which last until this statement ends and so outlive the
    // recursion.
    Explore(basePath, VirtualUtils::SplitVirtualPath(virtualPath), search.Permutations, found);

    std::vector<std::string> paths;
    for (const std::filesystem::path& file : found) {
        // Compares whole components of the path, so "DisabledResources" does not count as
        // "Resources". It must look at the file's own path, since formatting cuts that component
        // away.
        if (search.ValidateAsResource && std::find(file.begin(), file.end(), k_resourcesFolderName) == file.end())
            continue;
        paths.push_back(search.FormatAsResource ? AsResourcePath(file, basePath) : file.string());
    }
    return paths;
}

std::optional<std::string> TryResolveSingleFilePathFromVirtualPath(std::string_view virtualPath,
                                                                   const std::string& resourceBasePath,
                                                                   const SourceSearch& search, bool logFailure) {
    const std::vector<std::string> paths = GetFilePathsForVirtualPath(virtualPath, resourceBasePath, search);
    if (paths.size() == 1) return paths.front();

    // Also reached when nothing matched; the message then counts 0 and lists no paths.
    if (logFailure) {
        Logging::LogUtils::ErrorLog(Format(
            "Virtual path {0} couldn't be resolved to a single resource because {1} resources matched the path.\n{2}",
            virtualPath, paths.size(), Join(paths, "\n")));
    }
    return std::nullopt;
}

std::optional<std::string> TryResolveSingleResourcePathFromVirtualPath(std::string_view virtualPath,
                                                                       const std::string& resourceBasePath,
                                                                       std::optional<PermutationSet> permutations,
                                                                       bool logFailure) {
    const SourceSearch search{std::move(permutations), /*FormatAsResource=*/true, /*ValidateAsResource=*/true};
    return TryResolveSingleFilePathFromVirtualPath(virtualPath, resourceBasePath, search, logFailure);
}

std::optional<std::string> TryResolveSingleResourcePathFromVirtualPathUsingEditorDefaults(std::string_view virtualPath,
                                                                                          bool logFailure) {
    return TryResolveSingleResourcePathFromVirtualPath(virtualPath, Device::ShippedFolder() + "/Content",
                                                       GameClientQualityUtils::CreateDefaultEditorPermutationSet(),
                                                       logFailure);
}

}  // namespace Veskar::Framework::Content::ContentUtils
