#pragma once

// Passes what happens to the window on to `Input` and `Lifecycle`: fingers, mouse, keys, the left stick of any
// controller, minimising, focus and closing. Only a run with a window has one, made after the window.

#include <cstdint>
#include <functional>
#include <optional>
#include <vector>

#include "engine/base/Vector.h"

union SDL_Event;

namespace Orvane {

/// The mouse as the system knows it at this moment, whoever is told of it.
struct MouseInTruth {
    bool IsHeld = false;
    bool IsOverWindow = false;

    static MouseInTruth Ask();
};

class EventPump {
public:
    explicit EventPump(std::function<MouseInTruth()> askForMouse = &MouseInTruth::Ask);
    ~EventPump();
    EventPump(const EventPump&) = delete;
    EventPump& operator=(const EventPump&) = delete;

    /// Takes all that has happened since the last call. Positions are scaled to a screen of that many pixels.
    void Pump(Vector2 screenSize);
    /// Sleeps until something happens, but no longer than that.
    void Wait(float seconds);

private:
    void TakeWindowEvent(const SDL_Event& event);
    void TakeMouseEvent(const SDL_Event& event, Vector2 screenSize);
    void TakeFingerEvent(const SDL_Event& event, Vector2 screenSize);
    void TakeControllerEvent(const SDL_Event& event);
    void FollowMouseUnheard(Vector2 screenSize);
    void FollowTyping();

    /// The system's ids of the fingers that are down; the game knows a finger by its place here.
    std::vector<std::optional<std::int64_t>> _fingers;
    bool _hasControllers = false;

    // Without the focus a release over another window is not heard of. SDL then takes the button for held, and passes
    // over its next press.
    enum class Unheard { Nothing, Release, Press };
    std::function<MouseInTruth()> _askForMouse;
    Unheard _unheard = Unheard::Nothing;
    bool _isButtonHeld = false;  // as far as SDL knows
};

}  // namespace Orvane
