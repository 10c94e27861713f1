#pragma once

// The tree in which content is authored, for the tools that make packs of it. Its folders' names carry meaning:
//
//     Levels/_DLC_Maps/Resources/P_ANDROID/Level1.json    has the virtual path    Levels/Maps/Level1.json
//
// "Resources", "DisabledResources", a permutation ("P_ANDROID") and a ghost designation ("_DLC_") are transparent; a
// solid designation shows its solid name. Any other name with a "_" is a format error.

#include <filesystem>

#include "content/packs/Designations.h"
#include "content/packs/PermutationSet.h"

namespace Veskar::Framework::Content::ContentUtils {

inline constexpr char k_virtualFolderSeparator = '/';
inline constexpr char SystemDirectorySeparator = std::filesystem::path::preferred_separator;

std::string ConvertToVirtualFolderSeparators(std::string text);
std::string ConvertToSystemDirectorySeparators(std::string text);

struct ContentFolder {
    ContentFolderType Type = ContentFolderType::Normal;
    std::string BasicName;  // as virtual paths would show it
};

ContentFolder GetContentFolderTypeFromName(std::string_view name);
bool FolderTypeIncludedInVirtualPath(ContentFolderType type);
std::string ReformatPathAsVirtual(std::string path);

struct SourceSearch {
    std::optional<PermutationSet> Permutations;  // none: every permutation's folder is entered
    bool FormatAsResource = false;               // gives the path of an asset in place of the file's
    bool ValidateAsResource = false;             // only files below a "Resources" count
};

/// The last segment may hold wildcards; a folder in which several files match it gives none. Folders with a format
/// error are not entered.
std::vector<std::string> GetFilePathsForVirtualPath(std::string_view virtualPath, const std::string& basePath,
                                                    const SourceSearch& search = {});

/// Each gives none unless exactly one file matches.
std::optional<std::string> TryResolveSingleFilePathFromVirtualPath(std::string_view virtualPath,
                                                                   const std::string& resourceBasePath,
                                                                   const SourceSearch& search = {},
                                                                   bool logFailure = true);
std::optional<std::string> TryResolveSingleResourcePathFromVirtualPath(std::string_view virtualPath,
                                                                       const std::string& resourceBasePath,
                                                                       std::optional<PermutationSet> permutations = {},
                                                                       bool logFailure = true);
/// Below "Content" in the shipped folder, for the native platform in high quality and in English.
std::optional<std::string> TryResolveSingleResourcePathFromVirtualPathUsingEditorDefaults(std::string_view virtualPath,
                                                                                          bool logFailure = true);

}  // namespace Veskar::Framework::Content::ContentUtils
