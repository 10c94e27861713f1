#pragma once

#include "engine/assets/Asset.h"
#include "engine/scene/Component.h"
#include "engine/scene/Operations.h"

namespace Veskar::Mirel::Game {

struct Vector3Variable : Asset {
    Vector3 Value;

    ORVANE_MEMBERS(Vector3Variable, (Asset), Value)
};

/// If the event's object is a `Vector3Variable`, the place that far off, as `origin` is turned; else its own.
Vector3 PositionWithOffset(const Transform& origin, const OperationEvent& event);

/// Lets the events of a clip play an effect where its object stands. Their text is the effect's path.
class AnimationVfxTrigger final : public Component {
public:
    void Play(const std::string& vfxPath);
    void PlayWithOffset(const OperationEvent& event);

    ORVANE_MEMBERS(AnimationVfxTrigger, ())
};

}  // namespace Veskar::Mirel::Game
