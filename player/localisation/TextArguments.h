#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Veskar::Core::Localisation {

/// A number or text for a place in a translated text. It owns its value, so it can be filled in again later.
class TextArgument {
public:
    TextArgument(std::integral auto value) : _value(static_cast<std::int64_t>(value)) {}
    TextArgument(std::floating_point auto value) : _value(value) {}
    TextArgument(std::string text) : _value(std::move(text)) {}
    TextArgument(const char* text) : _value(text) {}

    std::string ToString(std::string_view pattern = {}) const;

private:
    std::variant<std::int64_t, float, double, std::string> _value;
};

using TextArguments = std::vector<TextArgument>;

}  // namespace Veskar::Core::Localisation
