#include "content/catalogue/RequestUtils.h"

#include <algorithm>

#include "content/packs/Combinations.h"
#include "engine/base/Text.h"

namespace Veskar::Framework::Content::RequestUtils {
namespace {

std::optional<ParsedPackName> ParseFullOrLocalName(std::string_view text, bool isFilter) {
    const bool isFull = text.starts_with(k_fullNameMark);
    if (isFull) text.remove_prefix(1);
    return PackUtils::GetPermutationsAndDesignationsFromPackName(
        text, {.LocalOnly = !isFull, .LogErrors = true, .Filter = isFilter});
}

/// What stands as "{NAME}" in the line, each once, in the order of first occurrence.
std::vector<std::string> TokenNamesIn(std::string_view line) {
    const auto isNameLetter = [](char letter) { return IsLetter(letter) || IsDigit(letter) || letter == '_'; };
    std::vector<std::string> names;
    for (std::size_t brace = line.find('{'); brace != line.npos; brace = line.find('{', brace + 1)) {
        const auto start = line.begin() + brace + 1;
        const auto end = std::find_if_not(start, line.end(), isNameLetter);
        if (end == start || end == line.end() || *end != '}') continue;

        std::string name(start, end);
        if (std::ranges::find(names, name) == names.end()) names.push_back(std::move(name));
    }
    return names;
}

}  // namespace

std::optional<ContentRequest> ParseContentRequest(std::string_view request) {
    const bool isSpeculative = request.ends_with(k_speculativeMark);
    if (isSpeculative) request.remove_suffix(1);

    const std::optional<ParsedPackName> name = ParseFullOrLocalName(request, false);
    if (!name) return std::nullopt;
    return ContentRequest{name->Permutations, name->Designations, isSpeculative};
}

std::optional<ParsedPackName> ParseWhitelistEntry(std::string_view entry) {
    return ParseFullOrLocalName(entry, true);
}

std::vector<std::string> GetAllTokenPermutations(std::string_view line, const TokenValues& tokenValues) {
    std::vector<std::string> parts = Split(line, k_subLineSeparator);
    const std::vector<std::string> names = TokenNamesIn(line);
    if (tokenValues.empty() || names.empty()) return parts;

    std::vector<std::string> tokens;
    std::vector<std::vector<std::string>> wheels;
    for (const std::string& name : names) {
        const auto values = tokenValues.find(name);
        if (values == tokenValues.end() || values->second.empty()) continue;
        tokens.push_back('{' + name + '}');
        wheels.push_back(values->second);
    }
    if (tokens.empty()) return {};

    std::vector<std::string> requests;
    for (const std::vector<std::string>& values : Combinations(wheels)) {
        for (std::string part : parts) {
            for (std::size_t index = 0; index < tokens.size(); ++index)
                part = Replace(part, tokens[index], values[index]);
            requests.push_back(std::move(part));
        }
    }
    return requests;
}

}  // namespace Veskar::Framework::Content::RequestUtils
