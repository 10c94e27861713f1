#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/reflect/Members.h"

namespace Orvane {

class JsonReader;

/// A set of layers, one bit each.
struct LayerMask {
    std::uint32_t Bits = 0;

    static constexpr LayerMask All() { return {UINT32_MAX}; }
    static constexpr LayerMask Of(int layer) { return {layer >= 0 && layer < 32 ? 1u << layer : 0}; }
    /// Unknown names add nothing. It compares texts: ask once and keep the mask.
    static LayerMask Named(std::initializer_list<std::string_view> names);

    constexpr bool Contains(int layer) const { return Overlaps(Of(layer)); }
    constexpr bool Overlaps(LayerMask other) const { return (Bits & other.Bits) != 0; }
    constexpr LayerMask operator|(LayerMask other) const { return {Bits | other.Bits}; }
    bool operator==(const LayerMask&) const = default;

    /// In data it is the name of a layer, a list of names, or the bits as a number; -1 is all.
    static void Describe(RulesOf<LayerMask>& rules);
};

/// The names of the layers, which come from authored settings. Until then layer 0 is "Default" and the rest nameless.
namespace Layers {

inline constexpr int Count = 32;
inline constexpr int None = -1;

void SetNames(std::vector<std::string> names);
const std::vector<std::string>& Names();
/// `None` for a name that no layer has.
int Find(std::string_view name);

/// A layer in data, by name or number. For a member: `rules.Member(&Shot::_layer).Form(Layers::Read)`.
void Read(JsonReader& reader, int& layer);

}  // namespace Layers
}  // namespace Orvane
