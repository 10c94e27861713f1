#pragma once

// Effects that play once and have no pool of their own. A copy that has played is hidden and kept for the next time,
// until the scene ends.

#include <optional>
#include <string_view>

#include "engine/base/Quaternion.h"

namespace Orvane {
class SceneObject;
class Template;
}  // namespace Orvane

namespace Veskar::Mirel::Game {

struct VfxPlacement {
    Vector3 Position;
    Quaternion Rotation;
    float Scale = 1;               ///< times that of the template
    std::optional<float> Seconds;  ///< none: the duration of the root's particle system
};

class VfxTrigger {
public:
    /// The template's root must carry a particle system; what is missing is logged.
    static void Play(std::string_view vfxPath, Vector3 position);
    /// For what happens often: it allocates nothing once there are enough copies. The object is only lent.
    static SceneObject& Play(const Template& effect, const VfxPlacement& placement);
};

}  // namespace Veskar::Mirel::Game
