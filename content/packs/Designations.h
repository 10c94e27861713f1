#pragma once

// The free names that say what a pack holds: "LEVELS", "LEVEL3". Their order counts. A filter is such a list too:
//
//     *           any one designation
//     **          at the end, one or more; elsewhere like "*"
//     LEVEL#1TO5  or "LEVEL#1-5", a numbercard: "LEVEL3", "LEVEL3-9" and all others whose numbers overlap its own

#include <optional>

#include "content/packs/PermutationCategory.h"

namespace Veskar::Framework::Content {

/// What the name of a folder in the source tree says. See `ContentUtils.h`.
enum class ContentFolderType { Normal, Permutation, SolidDesignation, GhostDesignation, Resources, FormatError };

struct DesignationFolder;

struct Designation {
    bool IsGhost() const { return SolidName.empty(); }
    bool IsWildcard() const { return DesignationName == k_wildcard; }
    bool IsDoubleWildcard() const { return DesignationName == k_doubleWildcard; }
    bool IsWildcardOrDoubleWildcard() const { return IsWildcard() || IsDoubleWildcard(); }
    bool IsNumbercard() const;
    /// The place of the first "#", or with `includeSymbol` the one after it. None unless something follows the "#".
    std::optional<std::size_t> TryGetNumbercardStartIndex(bool includeSymbol = false) const;

    /// "_dlc" is DLC and adds "dlc" to virtual paths, "_DLC_Maps" adds "Maps", and "_DLC_" is a ghost. A name with two
    /// leading "_" is warned of.
    static DesignationFolder TryParseDesignationFromFolderName(std::string_view folderName);

    std::string DesignationName;  // upper case
    std::string SolidName;        // what its folder adds to virtual paths
};

struct DesignationFolder {
    ContentFolderType Type = ContentFolderType::Normal;
    std::optional<Content::Designation> Designation;  // none for `Normal` and `FormatError`
};

struct DesignationList {
    /// Joined by "_".
    std::string FullName() const;
    bool EndsInWildcard() const { return !Designations.empty() && Designations.back().IsWildcard(); }
    bool EndsInDoubleWildcard() const { return !Designations.empty() && Designations.back().IsDoubleWildcard(); }
    bool EndsInNumbercard() const { return !Designations.empty() && Designations.back().IsNumbercard(); }
    bool CompatibleWith(const DesignationList& other) const;

    void AddDesignation(std::string designation, std::string solidName);
    /// Appends the designation that a folder stands for, and gives its solid name. None for any other folder.
    std::optional<std::string> ProcessTag(std::string_view folderName);

    std::vector<Designation> Designations;
};

namespace DesignationUtils {

struct NumberRange {
    int Min = 0;
    int Max = 0;  // below `Min`, the range overlaps nothing

    bool operator==(const NumberRange&) const = default;
};

/// Either list may be the filter. Where a numbercard meets a plain name, that pair decides and the rest is not
/// compared.
bool AreDesignationListsCompatible(const DesignationList& a, const DesignationList& b);
/// "3", "2to4" or "2-4". A splitter without a number on each side is logged.
std::optional<NumberRange> TryParseRange(std::string_view text);

}  // namespace DesignationUtils
}  // namespace Veskar::Framework::Content
