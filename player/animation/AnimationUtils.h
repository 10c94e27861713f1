#pragma once

#include <string>
#include <vector>

#include "engine/animation/AnimatorGraph.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Random.h"

namespace Veskar::Framework::Animation {

namespace AnimationUtils {

inline int ConvertToAnimationID(std::string_view name) {
    return AnimatorId(name).Hash;
}

/// Shows the last pose of the player's default clip, if it has one.
inline void SkipCurrentClip(const ClipPlayer& player) {
    if (const AnimationClip* clip = player.DefaultClip()) clip->ShowPose(player.GetObject(), clip->Length);
}

}  // namespace AnimationUtils

/// Stands for another of its names each time it is read.
class RandomAnimation {
public:
    explicit RandomAnimation(std::vector<std::string> ids) : AnimIDs(std::move(ids)) {}

    /// Empty, which plays nothing, when there are no names.
    std::string GetID() const { return AnimIDs.empty() ? "" : AnimIDs[Random::Index(AnimIDs.size())]; }
    operator std::string() const { return GetID(); }

    std::vector<std::string> AnimIDs;
};

}  // namespace Veskar::Framework::Animation
