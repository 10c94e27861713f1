#pragma once

// The texts by which packs are asked for. Designations may be filters (see `Designations.h`), permutations may not.
//
//     LEVELS_**                 a local name: packs of any platform, quality and locale
//     @V1_ANDROID_HI_EN_DATA    a full name
//     DATA?                     speculative; it matches what "DATA" matches

#include <map>

#include "content/packs/PackUtils.h"

namespace Veskar::Framework::Content {

struct ContentRequest {
    PermutationSet Permutations;
    DesignationList Designations;
    bool Speculative = false;
};

namespace RequestUtils {

inline constexpr char k_fullNameMark = '@';
inline constexpr char k_speculativeMark = '?';
inline constexpr char k_subLineSeparator = ',';

using TokenValues = std::map<std::string, std::vector<std::string>>;

/// What is wrong with it is logged.
[[nodiscard]] std::optional<ContentRequest> ParseContentRequest(std::string_view request);
/// The same for an entry of a whitelist, whose permutations may be wildcards and which is never speculative.
[[nodiscard]] std::optional<ParsedPackName> ParseWhitelistEntry(std::string_view entry);

/// The requests of a line, once for each combination of its tokens' values: "A_{X},B" with X of 1 and 2 is A_1, B, A_2,
/// B. A token without values stays as it is, but a line that has only such tokens gives nothing. Without any
/// `tokenValues` the line is only split.
std::vector<std::string> GetAllTokenPermutations(std::string_view line, const TokenValues& tokenValues);

}  // namespace RequestUtils
}  // namespace Veskar::Framework::Content
