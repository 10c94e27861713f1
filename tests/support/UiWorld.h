#pragma once

#include <string>
#include <string_view>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "player/localisation/Types.h"
#include "tests/support/TestWorld.h"

namespace Orvane {

/// A world whose screen is 720 x 1280, so that a unit is a pixel, with canvases authored in the test. It knows the
/// labels of the kit, unless it is given other types.
class UiWorld : public TestWorld {
public:
    explicit UiWorld(const WorldSettings& settings = {.Registrations = {Veskar::Core::Localisation::RegisterTypes}})
        : TestWorld(settings) {
        Screen::SetSize({720, 1280});
    }

    /// A canvas with these children, given as the inside of a JSON list.
    SceneObject& Show(const std::string& children, const std::string& canvasMembers = "") {
        _canvas = Place(R"({"Name": "Canvas", "Components": [{"$type": "Canvas")" + canvasMembers +
                        R"(}], "Children": [)" + children + "]}");
        return *_canvas;
    }

    /// On the canvas that was shown last.
    SceneObject& Object(std::string_view path) { return *Ref(_canvas->FindChild(path)); }
    template <class T>
    T& Get(std::string_view path) {
        return *Ref(Object(path).GetComponent<T>());
    }
    Rect AreaOf(std::string_view path) { return Rectangle::Of(Object(path)).ScreenArea(); }

    void Finger(TouchPhase phase, Vector2 at, int finger = 0) { Feed(TouchEvent{finger, phase, at}); }
    void Tap(Vector2 at) {
        Finger(TouchPhase::Began, at);
        Finger(TouchPhase::Ended, at);
    }
    /// Comes to rest before it lifts, so nothing is flung.
    void Drag(Vector2 from, Vector2 to) {
        Finger(TouchPhase::Began, from);
        Finger(TouchPhase::Moved, to);
        Run(1);
        Finger(TouchPhase::Ended, to);
    }
    void Strike(Key key) {
        Feed(KeyEvent{key, KeyAction::Down});
        Feed(KeyEvent{key, KeyAction::Up});
    }
    void Feed(InputEvent event) {
        Input::Feed(std::move(event));
        RunFrames();
    }

private:
    Ref<SceneObject> _canvas;
};

MATCHER_P4(IsArea, x, y, width, height, "") {
    *result_listener << "is " << arg.x << ", " << arg.y << ", " << arg.width << " x " << arg.height;
    return Distance(arg.Min(), Vector2(x, y)) < 0.01f && Distance(arg.Size(), Vector2(width, height)) < 0.01f;
}

}  // namespace Orvane
