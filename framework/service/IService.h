#pragma once

// A service is any object that says it is an `IService`. For each callback it wants it adds a subscriber interface:
//
//     class EnergyService : public IService, public IUpdateSubscriber, public Referable { ... };
//
// The interfaces have no base in common, so any of them combine. One that owns event subscriptions adds `Referable`,
// which a component is already. An interface that is itself a service inherits `virtual IService`.

#include "engine/base/DateTime.h"

namespace Veskar::Framework::Service {

struct IService {
    virtual ~IService() = default;
};

struct IUpdateSubscriber {
    virtual ~IUpdateSubscriber() = default;
    /// Once a frame.
    virtual void Update() = 0;
};

struct IFixedUpdateSubscriber {
    virtual ~IFixedUpdateSubscriber() = default;
    /// Once a physics step.
    virtual void FixedUpdate() = 0;
};

struct ILateUpdateSubscriber {
    virtual ~ILateUpdateSubscriber() = default;
    /// Once a frame, after all per-frame work.
    virtual void LateUpdate() = 0;
};

struct IVeryLateUpdateSubscriber {
    virtual ~IVeryLateUpdateSubscriber() = default;
    /// Once a frame, after the late step of both registries; never while there is no scene object.
    virtual void VeryLateUpdate() = 0;
};

/// Has no effect by itself: inherit one of the two precisions below.
struct IScheduledUpdateSubscriber {
    virtual ~IScheduledUpdateSubscriber() = default;
    virtual void ScheduledUpdate(DateTime now) = 0;
    /// In UTC. Read on registration and after every `ScheduledUpdate`, at no other time.
    virtual DateTime NextScheduledUpdateTime() const = 0;
};

/// Looked at whenever the UTC second changes.
struct ISecondPrecisionScheduledUpdateSubscriber : virtual IScheduledUpdateSubscriber {};

/// Looked at whenever the UTC minute changes.
struct IMinutePrecisionScheduledUpdateSubscriber : virtual IScheduledUpdateSubscriber {};

struct IAppPauseSubscriber {
    virtual ~IAppPauseSubscriber() = default;
    virtual void AppPaused() = 0;
    virtual void AppResumed() = 0;
};

struct IAppFocusSubscriber {
    virtual ~IAppFocusSubscriber() = default;
    virtual void AppLostFocus() = 0;
    virtual void AppGainedFocus() = 0;
};

struct IAppQuitSubscriber {
    virtual ~IAppQuitSubscriber() = default;
    virtual void AppQuit() = 0;
};

}  // namespace Veskar::Framework::Service
