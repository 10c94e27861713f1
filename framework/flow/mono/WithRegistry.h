#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Global.h"
#include "framework/mono/Mono.h"
#include "framework/service/ServiceManager.h"

namespace Veskar::Framework::Flow::Mono {

/// What the application object and the scene object have in common: each owns a registry, and passes the engine's
/// callbacks on to it.
template <class Self, class Base>
class WithRegistry : public Base {
public:
    /// Null while none is registered. Throws when the registered one is no `Self`.
    static Self* Instance() {
        Base* instance = Base::Instance();
        if (!instance) return nullptr;

        // Every look-up of a service comes through here, so an instance is asked for its class only once.
        Ref<Self>& known = Global<Ref<Self>>();
        if (known.Get() != instance) known = &dynamic_cast<Self&>(*instance);
        return known.Get();
    }

    Service::ServiceManager& ServiceManager() { return _services; }

    void OnPhysicsStep() final { _services.FixedUpdateServices(); }

    void OnFrame() final {
        _services.UpdateServices();
        _services.CheckScheduledUpdateServices(Clock::UtcNow());
    }

    void OnLateFrame() override {
        _services.LateUpdateServices();
        Base::OnLateFrame();
    }

    void VeryLateUpdate() override { _services.VeryLateUpdateServices(); }
    void OnPause(bool isPaused) final { isPaused ? _services.AppPausedServices() : _services.AppResumedServices(); }

    void OnFocus(bool hasFocus) final {
        hasFocus ? _services.AppGainedFocusServices() : _services.AppLostFocusServices();
    }

    void OnQuit() override {
        Base::OnQuit();
        _services.AppQuitServices();
    }

private:
    Service::ServiceManager _services;
};

}  // namespace Veskar::Framework::Flow::Mono
