/*
 * Decides whether packs, clients and filters fit each other by comparing one value in each of four
 * categories. A folder tag such as "Q_HI" is parsed against the categories and written into the
 * set, and sets are then compared pair by pair. A value points to its category and does not own
 * it, so the categories must outlive the sets, and a tag finds its place by comparing those
 * pointers.
 */
#include "content/packs/PermutationSet.h"

#include "engine/base/Text.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {

Permutation::Permutation(const PermutationCategory& category, std::string_view name, bool filter)
    : Category(&category), Name(name), Filter(filter) {
    // The order matters: the default is reached only in a category whose universal name is empty.
    if (Name.empty()) Name = category.UniversalPermutationName;
    if (Name.empty()) Name = category.DefaultPermutationName;
}

std::string Permutation::FolderName() const {
    return Format("{0}_{1}", Category->CategorySymbol, Name);
}

std::vector<std::string> Permutation::GetCompatiblePermutationNames() const {
    // Without the first test a universal value would be listed twice.
    if (IsUniversal() || !Category->HasUniversalPermutation()) return {Name};
    return {Name, std::string(Category->UniversalPermutationName)};
}

PermutationSet::PermutationSet(bool filter)
    : Version(PermutationCategory::Version(), "", filter),
      Platform(PermutationCategory::Platform(), "", filter),
      Quality(PermutationCategory::Quality(), "", filter),
      Locale(PermutationCategory::Locale(), "", filter) {}

PermutationSet PermutationSet::FromSet(const PermutationSet& fromSet) {
    PermutationSet set = fromSet;
    // Names go through `SetName` because the constructor stores them unprocessed. With the flag
    // cleared, `IsWildcard` is false for the result whatever its names are.
    for (Permutation* permutation : set.Indexed()) {
        permutation->Filter = false;
        permutation->SetName(permutation->Name);
    }
    return set;
}

const Permutation* PermutationSet::GetIndexedPermutation(int index) const {
    if (index >= 0 && index < IndexedPermutationCount) return Indexed()[index];

    Logging::LogUtils::ErrorLog(Format("Invalid permutation index {0}", index));
    return nullptr;
}

const Permutation* PermutationSet::GetPermutationWithSymbol(std::string_view symbol) const {
    for (const Permutation* permutation : Indexed()) {
        if (permutation->Category->CategorySymbol == symbol) return permutation;
    }
    return nullptr;
}

bool PermutationSet::CompatibleWith(const Permutation& other) const {
    // The category of `other` must be one of the four in this set, since the result of the lookup
    // is dereferenced at once.
    return PermutationUtils::ArePermutationsCompatible(*GetPermutationWithSymbol(other.Category->CategorySymbol),
                                                       other);
}

bool PermutationSet::CompatibleWith(const PermutationSet& other) const {
    return PermutationUtils::ArePermutationSetsCompatible(*this, other);
}

std::optional<Permutation> PermutationSet::TryParsePermutationFromFolderName(std::string_view folderName) {
    const auto [symbol, name] = SplitOnce(folderName, '_');
    const PermutationCategory* category = PermutationCategory::WithSymbol(symbol);
    // The `false` asks for the rules of a pack or client, not for those of a filter.
    if (!category || !category->IsNameValid(name, false)) return std::nullopt;
    return Permutation(*category, name);
}

bool PermutationSet::ProcessTag(std::string_view folderName) {
    const std::optional<Permutation> tag = TryParsePermutationFromFolderName(folderName);
    if (!tag) return false;

    // `Indexed` gives pointers to the members, so this changes the set itself. A later tag of the
    // same category replaces an earlier one.
    for (Permutation* permutation : Indexed()) {
        if (permutation->Category == tag->Category) permutation->SetName(tag->Name);
    }
    return true;
}

bool PermutationUtils::ArePermutationsCompatible(const Permutation& a, const Permutation& b) {
    // Only the names are compared, so both must belong to one category. The relation is not
    // transitive: two different platforms each fit "ALL", but not each other.
    return a.Name == b.Name || a.IsUniversal() || b.IsUniversal() || a.IsWildcard() || b.IsWildcard();
}

bool PermutationUtils::ArePermutationSetsCompatible(const PermutationSet& a, const PermutationSet& b) {
    for (int index = 0; index < PermutationSet::IndexedPermutationCount; ++index) {
        if (!ArePermutationsCompatible(*a.Indexed()[index], *b.Indexed()[index])) return false;
    }
    return true;
}

}  // namespace Veskar::Framework::Content
