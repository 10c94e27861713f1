#pragma once

// The components through which the engine's callbacks enter the framework: one application object for the whole run,
// and one scene object in every scene. These are their bases; the game derives from `AppMono` and `SceneMono`.

#include "engine/base/Event.h"
#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Framework::Mono {

class Mono : public Component {
public:
    /// True from just before the quit subscribers are called.
    bool IsAppQuitting() const { return _isAppQuitting; }

    void OnWake() override { Create(); }
    void OnStart() final { Kickstart(); }
    void OnQuit() override { _isAppQuitting = true; }
    virtual void VeryLateUpdate() {}

protected:
    /// On waking. An override calls its base first.
    virtual void Create() {}
    /// Before the first frame, when everything in the scene has woken.
    virtual void Kickstart() {}

private:
    bool _isAppQuitting = false;

    ORVANE_MEMBERS(Mono, (Component))
};

/// The first to wake becomes the instance and survives scene loads. Any later one destroys itself without `Create`.
/// An exception out of `Create` is logged, takes the scene away before it wakes, and ends the run with exit code 1.
class BaseAppMono : public Mono {
public:
    static constexpr CallTurn Turn = CallTurn::Application;

    /// Null until one has woken.
    static BaseAppMono* Instance();

    void OnWake() override;

    bool SuppressDuplicateInstanceErrors = false;

    ORVANE_MEMBERS(BaseAppMono, (Mono), SuppressDuplicateInstanceErrors)
};

/// The instance from its waking to the end of its scene, unless its `Create` fails. A second one logs an error and is
/// destroyed, after `Create`.
class BaseSceneMono : public Mono {
public:
    static constexpr CallTurn Turn = CallTurn::Scene;

    /// Null between two scenes.
    static BaseSceneMono* Instance();
    /// With the new instance after its `Create`, and with null when it goes.
    static Event<BaseSceneMono*>& SceneMonoChangedEvent();

    void OnWake() override;
    /// Runs the very late step of the application object, then its own.
    void OnLateFrame() override;
    void OnDestroyed() override;

    ORVANE_MEMBERS(BaseSceneMono, (Mono))
};

}  // namespace Veskar::Framework::Mono
