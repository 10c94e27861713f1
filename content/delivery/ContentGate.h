#pragma once

// Holds something back until its content is installed.
//
//     WaitingForDependencyResolution -> WaitingForDependencyFulfilment -> Open
//
// A gate only watches: it asks for no download, and moves only in `ProgressGate`. It is always held by a `shared_ptr`,
// so a handler may cancel it or let go of it.

#include "content/delivery/AvailabilityStatus.h"
#include "content/delivery/ContentDependency.h"

namespace Veskar::Framework::Content {

struct IContentDLCService;

enum class ContentGateState {
    Uninitialized,
    WaitingForDependencyResolution,
    WaitingForDependencyFulfilment,
    Open,
    Cancelled,
};

struct IContentGate {
    virtual ~IContentGate() = default;

    /// 0 to 1, by bytes.
    virtual float Progress() const = 0;
};

class ContentGate final : public IContentGate, public std::enable_shared_from_this<ContentGate> {
public:
    ContentGate(std::string name, VirtualContentDependency virtualContentDependency,
                const IContentDLCService& contentDLCService);

    Event<ContentGateState> OnGateStateChanged;
    Event<ContentGate&> OnDependencyResolved;
    Event<> OnGateOpened;

    const std::string& Name() const { return _name; }
    ContentGateState State() const { return _state; }
    /// Null until the gate has found the catalogue ready.
    const ResolvedDependency& ResolvedContentDependency() const { return _resolvedContentDependency; }
    /// As of the last update.
    const AggregateAvailabilityStatus& Status() const { return _status; }
    float Progress() const override { return _status.GetAggregate().Progress; }

    void ProgressGate();
    /// From any state, and for good.
    void Cancel() { Enter(ContentGateState::Cancelled); }

private:
    void TryResolve();
    void TryOpen();
    void RefreshStatus();
    void Enter(ContentGateState state);

    std::string _name;
    VirtualContentDependency _virtualContentDependency;
    const IContentDLCService& _contentDLCService;
    ResolvedDependency _resolvedContentDependency;
    ContentGateState _state = ContentGateState::WaitingForDependencyResolution;
    AggregateAvailabilityStatus _status;
};

}  // namespace Veskar::Framework::Content
