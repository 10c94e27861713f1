/*
 * Turns folder names into designations and decides whether two lists of them match. `ProcessTag`
 * parses a folder name and appends the result to its list. Matching first settles from the lengths
 * how many places count, then goes through them pair by pair, where a numbercard is held against
 * the number or range at the end of a plain name. Names are compared by exact case, so both lists
 * must be in upper case.
 */
#include "content/packs/Designations.h"

#include "engine/base/Text.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {
namespace {

constexpr char k_numbercardSymbol = '#';
constexpr std::string_view k_rangeSplitters[] = {"TO", "-"};

// With "LEVEL3" against "LEVEL#1TO5", `symbolIndex` is 5. Both start with "LEVEL", and the ranges
// 3 to 3 and 1 to 5 overlap, as max(3, 1) <= min(3, 5). "LEVEL7" fails, as 7 <= 5 does not hold.
bool FitsNumbercard(std::string_view plain, std::string_view numbercard, std::size_t symbolIndex) {
    if (plain.size() <= symbolIndex || !plain.starts_with(numbercard.substr(0, symbolIndex))) return false;

    const auto own = DesignationUtils::TryParseRange(plain.substr(symbolIndex));
    if (!own) return false;
    const auto wanted = DesignationUtils::TryParseRange(numbercard.substr(symbolIndex + 1));
    return wanted && std::max(own->Min, wanted->Min) <= std::min(own->Max, wanted->Max);
}

/// How many leading places must agree. None when the lengths rule out a match.
std::optional<std::size_t> PlacesToCompare(const DesignationList& a, const DesignationList& b) {
    // {DLC, **} against {DLC, LEVELS, MAPS} gives 1: the shorter length is 2, and the place of the
    // "**" need not be compared. Against {DLC} alone the list with "**" is the longer one, so the
    // lengths rule out a match.
    const std::size_t shorter = std::min(a.Designations.size(), b.Designations.size());
    for (const DesignationList* list : {&a, &b}) {
        // A list that ends in "**" has at least one entry, so `shorter - 1` cannot wrap around.
        if (list->EndsInDoubleWildcard() && list->Designations.size() == shorter) return shorter - 1;
    }
    if (a.Designations.size() != b.Designations.size()) return std::nullopt;
    return shorter;
}

}  // namespace

bool Designation::IsNumbercard() const {
    return DesignationName.find(k_numbercardSymbol) != std::string::npos;
}

std::optional<std::size_t> Designation::TryGetNumbercardStartIndex(bool includeSymbol) const {
    const std::size_t index = DesignationName.find(k_numbercardSymbol);
    // "LEVEL#" gets no index, as no range follows the symbol. It is then compared like a plain
    // name, although `IsNumbercard` is true for it.
    if (index == std::string::npos || index + 1 == DesignationName.size()) return std::nullopt;
    return includeSymbol ? index + 1 : index;
}

DesignationFolder Designation::TryParseDesignationFromFolderName(std::string_view folderName) {
    if (!folderName.starts_with('_')) return {};
    // Must come before the split, which would stop at the second "_" and leave an empty name.
    if (folderName.starts_with("__")) {
        Logging::LogUtils::WarningLog(Format("Folder name {0} is not a valid Designation", folderName));
        return {ContentFolderType::FormatError};
    }

    const std::string_view rest = folderName.substr(1);
    const auto [name, solidName] = SplitOnce(rest, '_');
    const bool isGhost = solidName.empty() && rest.ends_with('_');
    return {isGhost ? ContentFolderType::GhostDesignation : ContentFolderType::SolidDesignation,
            Designation{ToUpper(name), std::string(solidName.empty() ? name : solidName)}};
}

std::string DesignationList::FullName() const {
    std::vector<std::string_view> names;
    for (const Designation& designation : Designations) names.push_back(designation.DesignationName);
    return Join(names, "_");
}

bool DesignationList::CompatibleWith(const DesignationList& other) const {
    return DesignationUtils::AreDesignationListsCompatible(*this, other);
}

// Stores the name as given, while `ProcessTag` gets it in upper case from the parser. Pass it in
// upper case, or it will not equal a parsed one.
void DesignationList::AddDesignation(std::string designation, std::string solidName) {
    Designations.push_back({std::move(designation), std::move(solidName)});
}

std::optional<std::string> DesignationList::ProcessTag(std::string_view folderName) {
    const DesignationFolder folder = Designation::TryParseDesignationFromFolderName(folderName);
    if (!folder.Designation) return std::nullopt;
    return Designations.emplace_back(*folder.Designation).SolidName;
}

bool DesignationUtils::AreDesignationListsCompatible(const DesignationList& a, const DesignationList& b) {
    const std::optional<std::size_t> places = PlacesToCompare(a, b);
    if (!places) return false;

    for (std::size_t place = 0; place < *places; ++place) {
        const Designation& left = a.Designations[place];
        const Designation& right = b.Designations[place];
        const auto leftCard = left.TryGetNumbercardStartIndex();
        const auto rightCard = right.TryGetNumbercardStartIndex();
        if (leftCard && !rightCard) return FitsNumbercard(right.DesignationName, left.DesignationName, *leftCard);
        if (rightCard && !leftCard) return FitsNumbercard(left.DesignationName, right.DesignationName, *rightCard);

        // Two numbercards get here too. Their ranges are not looked at, so they match only when
        // spelt alike.
        const bool fitsAnything = left.IsWildcardOrDoubleWildcard() || right.IsWildcardOrDoubleWildcard();
        if (!fitsAnything && left.DesignationName != right.DesignationName) return false;
    }
    return true;
}

std::optional<DesignationUtils::NumberRange> DesignationUtils::TryParseRange(std::string_view text) {
    // Upper case lets "2to4" match the splitter "TO": it is found at index 1, which leaves "2" and
    // "4" to parse.
    const std::string upper = ToUpper(text);
    for (const std::string_view splitter : k_rangeSplitters) {
        const std::size_t index = upper.find(splitter);
        if (index == upper.npos || index + 1 == upper.size()) continue;

        const std::optional<int> min = ParseInt(upper.substr(0, index));
        const std::optional<int> max = ParseInt(upper.substr(index + splitter.size()));
        if (min && max) return NumberRange{*min, *max};

        Logging::LogUtils::ErrorLog(
            Format("range string {0} contains splitter {1} but cannot parse 2 integers from the strings on either side",
                   upper, splitter));
        return std::nullopt;
    }

    // A single number becomes a range of its own, "3" being 3 to 3, so that one overlap test
    // serves both forms.
    const std::optional<int> number = ParseInt(upper);
    if (!number) return std::nullopt;
    return NumberRange{*number, *number};
}

}  // namespace Veskar::Framework::Content
