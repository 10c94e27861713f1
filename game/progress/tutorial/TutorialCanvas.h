#pragma once

// What a running tutorial draws on, above the screens. It may hold back every touch but those on one button.

#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Pointer.h"

namespace Orvane {
class Picture;
class Rectangle;
}  // namespace Orvane

namespace Veskar::Framework::Animation {
class AnimationFSMMono;
}

namespace Veskar::Mirel::Game::Tutorial {

/// Owns routines, which end with its object.
class TutorialMono final : public Component {
    ORVANE_MEMBERS(TutorialMono, (Component))
};

class TutorialRaycastFilter final : public Component, public IPointerFilter {
public:
    /// Touches in there go through to what lies beneath; with null, none does.
    void SetRectTransformToIgnore(Rectangle* rectangle);
    bool CatchesPointerAt(Vector2 screenPoint) override;

private:
    Ref<Rectangle> _rectangleToIgnore;

    ORVANE_MEMBERS(TutorialRaycastFilter, (Component))
};

class TutorialCanvas final : public Component {
public:
    void Enter();
    void Exit();
    void Dispose() { GetObject().Destroy(); }

    Ref<Tutorial::TutorialMono> TutorialMono;
    Ref<TutorialRaycastFilter> RaycastFilter;
    Ref<Picture> ClickImage;  // covers the screen

private:
    Ref<Framework::Animation::AnimationFSMMono> _animator;

    ORVANE_MEMBERS(TutorialCanvas, (Component), TutorialMono, RaycastFilter, ClickImage, _animator)
};

}  // namespace Veskar::Mirel::Game::Tutorial
