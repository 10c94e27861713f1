#pragma once

// The names of enums that are listed with `ORVANE_ENUM`.

#include "engine/reflect/TypeOf.h"

namespace Orvane {

/// A value without a name reads as its number.
template <class Enum>
std::string EnumName(Enum value) {
    return TypeOf<Enum>().EnumText(static_cast<std::int64_t>(value));
}

/// Matches exactly, then ignoring case.
template <class Enum>
std::optional<Enum> ParseEnum(std::string_view name) {
    const EnumMember* member = TypeOf<Enum>().FindEnumMember(name);
    if (!member) return std::nullopt;
    return static_cast<Enum>(member->Value);
}

/// In the order of their values.
template <class Enum>
std::vector<Enum> EnumValues() {
    std::vector<Enum> values;
    for (const EnumMember& member : TypeOf<Enum>().EnumMembers) values.push_back(static_cast<Enum>(member.Value));
    return values;
}

}  // namespace Orvane
