#pragma once

// What a pack was built for, what a client is, or what a filter asks for: one value of each category. Any text can be
// stored; whoever takes one from outside asks `IsValid`.

#include <array>
#include <optional>

#include "content/packs/PermutationCategory.h"

namespace Veskar::Framework::Content {

struct Permutation {
    /// A name is stored as it stands. Without one it is the category's universal value, or else its default.
    explicit Permutation(const PermutationCategory& category, std::string_view name = {}, bool filter = false);

    /// Turns the platform "NATIVE" into that of the build.
    void SetName(std::string_view name) { Name = Category->ProcessName(name); }

    bool IsValid() const { return Category->IsNameValid(Name, Filter); }
    bool IsUniversal() const {
        return Category->HasUniversalPermutation() && Name == Category->UniversalPermutationName;
    }
    bool IsWildcard() const { return Filter && Name == k_wildcard; }
    /// "P_ANDROID"
    std::string FolderName() const;
    /// Its own, then the universal one if that is another.
    std::vector<std::string> GetCompatiblePermutationNames() const;

    const PermutationCategory* Category;  // never null
    std::string Name;
    bool Filter;  // belongs to a filter, not to a pack or a client
};

struct PermutationSet {
    static constexpr int IndexedPermutationCount = 4;

    /// "V1", "ALL", "ANY", "UNI": fits everything of this version.
    PermutationSet() : PermutationSet(false) {}
    explicit PermutationSet(bool filter);
    /// Its values, each through `SetName`, in a set that is no filter.
    static PermutationSet FromSet(const PermutationSet& fromSet);

    /// In the order of a pack's name.
    std::array<Permutation*, IndexedPermutationCount> Indexed() { return {&Version, &Platform, &Quality, &Locale}; }
    std::array<const Permutation*, IndexedPermutationCount> Indexed() const {
        return {&Version, &Platform, &Quality, &Locale};
    }
    /// Null, with an error, for an index that is none.
    const Permutation* GetIndexedPermutation(int index) const;
    /// Null when no category has that symbol.
    const Permutation* GetPermutationWithSymbol(std::string_view symbol) const;
    bool Filter() const { return Version.Filter; }

    bool CompatibleWith(const Permutation& other) const;
    bool CompatibleWith(const PermutationSet& other) const;

    /// "Q_HI" is a tag; "Q_hi", "Q_HI_X" and "P_NATIVE" are none.
    static std::optional<Permutation> TryParsePermutationFromFolderName(std::string_view folderName);
    /// Takes the value of a folder's tag. False when the name is no tag.
    bool ProcessTag(std::string_view folderName);

    Permutation Version;
    Permutation Platform;
    Permutation Quality;
    Permutation Locale;
};

namespace PermutationUtils {

/// Equal, or one of them universal or a wildcard.
bool ArePermutationsCompatible(const Permutation& a, const Permutation& b);
bool ArePermutationSetsCompatible(const PermutationSet& a, const PermutationSet& b);

}  // namespace PermutationUtils
}  // namespace Veskar::Framework::Content
