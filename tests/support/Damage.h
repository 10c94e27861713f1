/*
 * Breaks a text in one to three places. The kind, place and material of each accident come from
 * one generator, so a failing seed can be run again.
 */
#pragma once

#include <random>
#include <string>
#include <string_view>

namespace Orvane {

/// A JSON text after a few accidents; the same seed has the same ones.
inline std::string Damaged(std::string text, unsigned seed) {
    // The last entry gives its length, since a view made from a plain literal would end before the
    // zero byte and be empty.
    constexpr std::string_view k_debris[] = {"null",
                                             "true",
                                             "[]",
                                             "{}",
                                             "\"\"",
                                             "\"@\"",
                                             "\"@/\"",
                                             "\"@..\"",
                                             "-1",
                                             "1e308",
                                             "99999999999999999999",
                                             "1e-9999999999",
                                             "\"NaN\"",
                                             "[[1]]",
                                             "{\"$type\":1}",
                                             "\"",
                                             "\\",
                                             "/*",
                                             "//",
                                             "\\ud800",
                                             "\xFF",
                                             {"\0", 1}};
    // The generator treats a seed of 0 as 1, so without the addition seeds 0 and 1 would do the
    // same damage.
    std::minstd_rand random(seed + 1);
    // Seed 4 gives 1 + 4 % 3 = 2 accidents. An erasure may empty the text, and the remainders
    // below would then divide by zero.
    for (unsigned accidents = 1 + seed % 3; accidents > 0 && !text.empty(); --accidents) {
        const std::size_t at = random() % text.size();
        const std::string_view debris = k_debris[random() % std::size(k_debris)];
        switch (random() % 8) {
            case 0: text.erase(at, random() % 12); break;
            case 1: text.insert(at, debris); break;
            case 2: text.insert(at, text.substr(random() % text.size(), random() % 40)); break;
            case 3: text[at] = static_cast<char>(random()); break;
            default:
                // Another value in place of one: this mostly stays JSON, and so gets past the parser.
                const std::size_t colon = text.find(':', at);
                // With "null", {"a":5} becomes {"a":null,"was":5}. Without a colon from `at` on,
                // this accident changes nothing.
                if (colon != text.npos) text.insert(colon + 1, std::string(debris) + ",\"was\":");
        }
    }
    return text;
}

}  // namespace Orvane
