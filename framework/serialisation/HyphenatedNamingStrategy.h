#pragma once

#include "engine/reflect/TypeInfo.h"

namespace Veskar::Core::Serialisation {

/// How the server names members. A record chooses it with `rules.Names(Naming::Hyphenated)`, a single call through
/// `JsonSettings::Names`. Keys of maps, and names that a member was given expressly, stay as they are.
struct HyphenatedNamingStrategy {
    /// "playerId" is "player-id", and "PlayerId" is "-player-id".
    static std::string ResolvePropertyName(std::string_view name) {
        const std::string_view fieldPrefix = name.substr(0, name.size() - BareName(name).size());
        return std::string(fieldPrefix) + ApplyNaming(Naming::Hyphenated, name);
    }
};

}  // namespace Veskar::Core::Serialisation
