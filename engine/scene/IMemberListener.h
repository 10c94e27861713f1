#pragma once

namespace Orvane {

/// For a component that works something out from its listed members. Clips write those directly, past any setter.
struct IMemberListener {
    virtual ~IMemberListener() = default;
    /// Comes in every frame in which a clip has written one.
    virtual void OnMemberWritten() = 0;
};

}  // namespace Orvane
