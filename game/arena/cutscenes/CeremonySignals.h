#pragma once

// What the timeline of an entry ceremony calls. The scene gives each its subject before the ceremony plays.

#include <string>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Veskar::Framework::Animation {
class AnimationFSMMono;
}

namespace Veskar::Mirel::Game {

class Player;

class PlayerSignal final : public Component {
public:
    /// The provider outlives the hero.
    void Initialise(Player& player, const IViewBoundsProvider& viewBoundsProvider);
    /// The signal "Initialise": builds the hero's look.
    void OnSignal();

private:
    Ref<Player> _player;
    const IViewBoundsProvider* _viewBoundsProvider = nullptr;

    ORVANE_MEMBERS(PlayerSignal, ())
};

class AnimationFSMMonoSignal final : public Component {
public:
    /// With null, the signal does nothing.
    void Initialise(Framework::Animation::AnimationFSMMono* animFsmMono);
    /// The signal "Initialise": goes to the state that its text names.
    void OnSignal(const std::string& trigger);

private:
    Ref<Framework::Animation::AnimationFSMMono> _animFsmMono;

    ORVANE_MEMBERS(AnimationFSMMonoSignal, ())
};

}  // namespace Veskar::Mirel::Game
