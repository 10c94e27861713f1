#pragma once

// One way to tell a piece of art to play a named state, whether clips or an animator stand behind it.

#include <optional>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Animator;
}

namespace Veskar::Mirel::Game {

class AnimatableMono : public Component {
public:
    /// A state that it does not have changes nothing.
    virtual void GoToState(std::string_view stateName) = 0;
    /// Seconds.
    virtual std::optional<float> TryGetDurationOfState(std::string_view stateName) = 0;

    ORVANE_MEMBERS(AnimatableMono, ())
};

/// Drives the `AnimationFSMMono` of its object.
class AnimationMono final : public AnimatableMono {
public:
    void GoToState(std::string_view stateName) override;
    std::optional<float> TryGetDurationOfState(std::string_view stateName) override;

    ORVANE_MEMBERS(AnimationMono, (AnimatableMono))
};

/// Drives an animator by triggers: `"StateTriggers": { "Win": "Completed" }`.
class AnimatorMono final : public AnimatableMono {
public:
    /// In place of the authored one. May be null.
    void Initialise(Animator* animator);

    void GoToState(std::string_view stateName) override;
    /// Of whatever the animator is passing into, so ask right after `GoToState`.
    std::optional<float> TryGetDurationOfState(std::string_view stateName) override;

private:
    OrderedMap<std::string, std::string> _stateTriggers;
    Ref<Animator> _animator;

    ORVANE_MEMBERS(AnimatorMono, (AnimatableMono), _stateTriggers, _animator)
};

}  // namespace Veskar::Mirel::Game
