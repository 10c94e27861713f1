#pragma once

// Marks for objects that a developer leaves in a scene.

#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Game {

/// Of several objects that bear it, only the first stays.
class DebugMenuButtonCanvas final : public Component {
public:
    /// Null while there is none.
    static DebugMenuButtonCanvas* Instance();

    void OnWake() override;

    ORVANE_MEMBERS(DebugMenuButtonCanvas, ())
};

}  // namespace Veskar::Game

namespace Veskar::Game::Debug {

/// Hides its object.
class DebugObject final : public Component {
public:
    /// What the tester has asked for. It shows nothing by itself.
    static bool Showing();
    static void SetShowing(bool showing);

    void OnWake() override { GetObject().SetActive(false); }

    ORVANE_MEMBERS(DebugObject, ())
};

/// No display of the frame rate stays in a scene.
class DebugFPSObject final : public Component {
public:
    void OnWake() override;

    ORVANE_MEMBERS(DebugFPSObject, ())
};

class DebugInputBlocker final : public Component {
public:
    /// An operation for authored calls, not the engine's callback.
    void OnAwake() { GetObject().SetActive(false); }

    ORVANE_MEMBERS(DebugInputBlocker, ())
};

}  // namespace Veskar::Game::Debug
