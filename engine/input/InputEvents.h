#pragma once

// What can be fed to `Input`, by the window, an input script or a test. Positions are pixels from the bottom left.

#include <string>
#include <variant>

#include "engine/base/Vector.h"
#include "engine/input/Key.h"

namespace Orvane {

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };
enum class MouseAction { Down, Move, Up, Cancel };
enum class KeyAction { Down, Repeat, Up };
enum class Axis { Horizontal, Vertical };

struct TouchEvent {
    int Finger = 0;
    TouchPhase Phase = TouchPhase::Began;
    Vector2 Position;
};

/// The mouse has one button, the primary one.
struct MouseEvent {
    MouseAction Action = MouseAction::Move;
    Vector2 Position;
};

struct WheelEvent {
    Vector2 Notches;  // +y is away from the user, +x to the right
};

struct KeyEvent {
    Key Code = Key::None;
    KeyAction Action = KeyAction::Down;
};

struct TextEvent {
    std::string Text;  // UTF-8
};

/// A stick's position, which holds until the next such event.
struct AxisEvent {
    Axis Which = Axis::Horizontal;
    float Value = 0;
};

using InputEvent = std::variant<TouchEvent, MouseEvent, WheelEvent, KeyEvent, TextEvent, AxisEvent>;

}  // namespace Orvane
