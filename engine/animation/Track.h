#pragma once

// One property of one object, over time.
//
//     { "Path": "Card", "Property": "Scale", "Ease": "Out", "Keys": [[0, 0.9], [0.2, 1]] }
//     { "Property": "Rotation.z", "Keys": [[0, 0], [0.1, 5, "Out"], [0.3, -5, "Smooth"]] }
//     { "Property": "Picture.Colour", "Keys": [[0, "#FFFFFF"], [0.08, "#FF7D66"]] }
//     { "Property": "SpriteRenderer.Sprite", "Keys": [[0, "@Sprites/CrabUp"], [0.17, "@Sprites/CrabDown"]] }
//
// A property is "Position", "Rotation" (degrees) or "Scale", all local, or one axis of them; "Active"; "Material."
// and a member of the renderer's own material; or a component's class, a dot, and "Enabled" or a listed member.
// A key is [time, value], perhaps with an ease of its own. One number serves for all axes of a vector. Flags, texts,
// names of enum members and assets change at their keys, with nothing in between.

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/reflect/Members.h"

namespace Orvane {

class Asset;

/// How a value gets from the key before to a key.
enum class Ease {
    Linear,
    Step,       ///< Waits, then jumps.
    In,         ///< Sets off slowly.
    Out,        ///< Arrives slowly.
    Smooth,     ///< Both.
    Overshoot,  ///< Goes a little too far and comes back.
};
ORVANE_ENUM(Ease, Linear, Step, In, Out, Smooth, Overshoot)

/// The value of any property.
struct PoseValue {
    Vector4 Numbers;  ///< A flag is 0 or 1.
    Asset* Link = nullptr;
    const std::string* Text = nullptr;  ///< Belongs to a key.

    /// What cannot be blended is that of `to`.
    friend PoseValue Blend(const PoseValue& from, const PoseValue& to, float share) {
        return {from.Numbers * (1 - share) + to.Numbers * share, to.Link, to.Text};
    }
    bool operator==(const PoseValue&) const = default;
};

struct TrackKey {
    float Time = 0;
    Vector4 Numbers;
    Asset* Link = nullptr;
    std::optional<std::string> Text;
    std::optional<Orvane::Ease> Ease;

    PoseValue Value() const { return {Numbers, Link, Text ? &*Text : nullptr}; }

    bool operator==(const TrackKey&) const = default;
    static void Describe(RulesOf<TrackKey>& rules);
};

struct Track {
    std::string Path;  ///< Of a child; empty for the animated object itself.
    std::string Property;
    Orvane::Ease Ease = Ease::Linear;
    std::vector<TrackKey> Keys;  ///< In order of time, and one at least.

    /// A promise that no rule of the game reads the property, so that an animator may leave it alone in frames that are
    /// not drawn. What belongs to a renderer needs no such promise.
    bool LooksOnly = false;

    /// Before the first key and after the last, it stays at theirs.
    PoseValue ValueAt(float time) const;

    ORVANE_MEMBERS(Track, (), Path, Property, Ease, Keys, LooksOnly)
};

}  // namespace Orvane
