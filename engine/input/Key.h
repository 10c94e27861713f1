#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {

/// A key by its code. A key that prints has the ASCII code of its unshifted sign; letters lie where a US keyboard has
/// them. Scenes and input scripts store these numbers.
enum class Key {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Escape = 27,
    Space = 32,
    // clang-format off
    Digit0 = '0', Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    BackQuote = '`',
    A = 'a', B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    Up = 273, Down, Right, Left, Insert, Home, End, PageUp, PageDown,
    F1 = 282, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    RightShift = 303, LeftShift, RightControl, LeftControl, RightAlt, LeftAlt,
    // clang-format on
};

/// Every key code is below this.
inline constexpr int KeyCodeLimit = 512;

}  // namespace Orvane
