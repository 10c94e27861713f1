#pragma once

// The banner of the arena that the menu shows, the arrows that lead to its neighbours, and the button that enters it.

#include <optional>
#include <string>
#include <string_view>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Label;
class Picture;
class Sprite;
}  // namespace Orvane
namespace Veskar::Core::Localisation {
class LocalisedTyplex;
}
namespace Veskar::Framework::Animation {
class AnimationFSMMono;
}
namespace Veskar::Framework::Flow {
class FIButton;
}

namespace Veskar::Mirel::Game {

struct ArenaDisplayValues {
    std::string DisplayName;  // in English
    Sprite* BannerSprite = nullptr;
    Sprite* BadgeSprite = nullptr;
    float WinTimeSeconds = 0;  // 0: no aim is told
    bool IsNew = false;
    bool HasNextArena = false;
    bool IsFirstArena = false;
    bool IsAvailableArena = false;  // else it is coming soon
};

class ArenaSelectionDisplay final : public Component {
public:
    /// The state in which the banner rests.
    static constexpr const char* k_defaultArena = "DefaultArena";

    void SetInstantDisplayValues(const ArenaDisplayValues& values);
    /// Plays that state, in which the following banner takes the place of the one shown. The arrows change at once:
    /// a grey one is all that keeps the player from a locked arena.
    void GoToState(std::string_view state, const ArenaDisplayValues& values);
    /// Seconds.
    std::optional<float> TryGetDurationOfState(std::string_view state) const;

private:
    void SetArrows(const ArenaDisplayValues& values);
    Routine Slide(std::string state, ArenaDisplayValues values);

    Ref<Framework::Flow::FIButton> _nextArenaButton;
    Ref<Framework::Flow::FIButton> _previousArenaButton;
    Ref<Picture> _bannerImage;
    Ref<Picture> _badgeImage;
    Ref<Picture> _followingBannerImage;
    Ref<Picture> _followingBadgeImage;
    Ref<Core::Localisation::LocalisedTyplex> _displayNameText;
    Ref<Label> _aimText;
    Ref<SceneObject> _isNewDisplay;
    Ref<Framework::Animation::AnimationFSMMono> _animationFsm;
    Ref<SceneObject> _playButton;
    Ref<SceneObject> _comingSoonButton;
    RoutineHandle _slide;

    ORVANE_MEMBERS(ArenaSelectionDisplay, (), _nextArenaButton, _previousArenaButton, _bannerImage, _badgeImage,
                   _followingBannerImage, _followingBadgeImage, _displayNameText, _aimText, _isNewDisplay,
                   _animationFsm, _playButton, _comingSoonButton)
};

}  // namespace Veskar::Mirel::Game
