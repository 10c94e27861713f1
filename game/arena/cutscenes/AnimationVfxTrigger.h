#pragma once

#include "engine/assets/Asset.h"
#include "engine/scene/Component.h"
#include "engine/scene/Operations.h"

namespace Veskar::Mirel::Game {

struct Vector3Variable : Asset {
    Vector3 Value;

    ORVANE_MEMBERS(Vector3Variable, (Asset), Value)
};

/// Lets the events of a clip play an effect where its object stands. Their text is the effect's path.
class AnimationVfxTrigger final : public Component {
public:
    void Play(const std::string& vfxPath);
    /// If the event's object is a `Vector3Variable`, the effect lies that far off, as this object is turned.
    void PlayWithOffset(const OperationEvent& event);

    ORVANE_MEMBERS(AnimationVfxTrigger, ())
};

}  // namespace Veskar::Mirel::Game
