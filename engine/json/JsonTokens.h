#pragma once

// The list of tokens behind a `JsonReader`.

#include "engine/json/JsonReader.h"

namespace Orvane {

struct JsonTokens {
    struct Token {
        JsonToken Kind = JsonToken::None;
        std::uint32_t Line = 1;
        std::uint32_t Begin = 0, End = 0;          // in the source
        std::uint32_t TextBegin = 0, TextEnd = 0;  // in the texts, for strings and names
        std::uint32_t Last = 0;                    // the last token of the value that this one begins
        std::uint32_t Parent = 0;                  // the start of what holds it; 0 at the top
        std::uint32_t Slot = 0;                    // in an array its index, in an object the token of its name
    };

    /// Throws `JsonSyntaxError`.
    JsonTokens(std::string_view text, JsonSettings settings);

    std::string Source;
    std::string Texts;
    std::vector<Token> List;  // begins and ends with a `None`
    JsonSettings Settings;
};

}  // namespace Orvane
