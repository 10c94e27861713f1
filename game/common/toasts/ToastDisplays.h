#pragma once

// What shows toasts. Each display is one object that is used again and again: it comes with "Enter", stays for the
// toast's duration in game time, leaves with "Exit" and hides itself. There is no queue: a new toast takes the place of
// the one on its display. Displays that share a column stand in the order in which they came.

#include <string_view>

#include "engine/scene/Component.h"
#include "game/common/toasts/ToastData.h"

namespace Orvane {
class Label;
class Picture;
class WidgetGroup;
}  // namespace Orvane
namespace Veskar::Framework::Animation {
class AnimationFSMMono;
}

namespace Veskar::Mirel::Game {

class GroundTint;

class TimedDisplay : public Component {
protected:
    /// Starts afresh if it is showing already.
    void ShowFor(float duration);
    /// Plays "Exit" now, and leaves the object shown.
    void Interrupt();
    float ExitDuration() const;

private:
    Routine AnimateScreen(float duration);

    Ref<Framework::Animation::AnimationFSMMono> _animationFSM;
    RoutineHandle _routine;

    ORVANE_MEMBERS(TimedDisplay, (), _animationFSM)
};

/// A pennant with a text, which it grows to fit.
class BannerDisplay : public TimedDisplay {
protected:
    /// Without a sprite it flies the default one.
    void FillBanner(Picture& banner, Sprite* sprite, std::string_view text, bool hasIcon);
    void Announce(const ToastData& toast);

private:
    Ref<Label> _toastText;
    Sprite* _defaultBanner = nullptr;

    ORVANE_MEMBERS(BannerDisplay, (TimedDisplay), _toastText, _defaultBanner)
};

class SequenceToastDisplay final : public BannerDisplay {
public:
    void Initialise(const ToastData& toast);
    /// With another text than its own.
    void Initialise(const ToastData& toast, std::string_view text);

private:
    Ref<Picture> _iconBackgroundImage;
    Ref<Picture> _iconImage;  // on a child of the background
    Ref<Picture> _bannerImage;

    ORVANE_MEMBERS(SequenceToastDisplay, (BannerDisplay), _iconBackgroundImage, _iconImage, _bannerImage)
};

/// Names the trooper who has the advantage.
class ObjectiveToastDisplay : public BannerDisplay {
public:
    void Initialise(const ObjectiveToastData& toast);

protected:
    void Fill(std::string_view text, Sprite* trooper, Sprite* banner);

private:
    Ref<Picture> _trooperImage;
    Ref<Picture> _advantageBannerImage;

    ORVANE_MEMBERS(ObjectiveToastDisplay, (BannerDisplay), _trooperImage, _advantageBannerImage)
};

/// Tints the ground alone, so that loot and shots keep the colours by which they are known.
class FullScreenWarningDisplay final : public TimedDisplay {
public:
    void Initialise(Colour colour, float duration);
    /// Lets the tint leave early; the display can be used again.
    void Destroy() { Interrupt(); }

    void OnLateFrame() override;
    void OnDisabled() override;

private:
    Ref<WidgetGroup> _fade;  // its clips move this one's alpha, and the tint follows
    Ref<GroundTint> _tint;   // in the world, for as long as the display shows
    Colour _colour;

    ORVANE_MEMBERS(FullScreenWarningDisplay, (TimedDisplay), _fade)
};

}  // namespace Veskar::Mirel::Game
