#include "content/catalogue/PackUtils.h"

#include "content/catalogue/Combinations.h"
#include "engine/base/Text.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content::PackUtils {

std::optional<ParsedPackName> GetPermutationsAndDesignationsFromPackName(std::string_view packName,
                                                                         PackNameOptions options) {
    const std::vector<std::string> parts = Split(ToUpper(packName), k_partSeparator);
    const int permutationCount = options.LocalOnly ? 0 : PermutationSet::IndexedPermutationCount;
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
        if (!options.AllowInvalidPermutations) return std::nullopt;
    }
    for (const std::string& part : std::span(parts).subspan(permutationCount))
        parsed.Designations.AddDesignation(part, part);
    return parsed;
}

std::string GetPackPrefix(const PermutationSet& permutations) {
    std::vector<std::string_view> names;
    for (const Permutation* permutation : permutations.Indexed()) names.push_back(permutation->Name);
    return Join(names, k_partSeparator);
}

std::string GetPackName(const PermutationSet& permutations, const DesignationList& designations) {
    return GetPackName(permutations, designations.FullName());
}

std::string GetPackName(const PermutationSet& permutations, std::string_view localName) {
    return GetPackPrefix(permutations).append(k_partSeparator).append(localName);
}

std::vector<std::string> GetAllCompatiblePackPrefixes(const PermutationSet& permutations) {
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

}  // namespace Veskar::Framework::Content::PackUtils
