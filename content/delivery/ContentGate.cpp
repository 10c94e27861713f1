/*
 * Moves a gate along its states, as far as one call of `ProgressGate` can take it. Both steps
 * refresh the status first, then enter the new state, and raise their own event last.
 */
#include "content/delivery/ContentGate.h"

#include "content/catalogue/BaseContentService.h"
#include "content/delivery/ContentAvailabilityManager.h"
#include "content/delivery/IContentDLCService.h"

namespace Veskar::Framework::Content {

ContentGate::ContentGate(std::string name, VirtualContentDependency virtualContentDependency,
                         const IContentDLCService& contentDLCService)
    : _name(std::move(name)),
      _virtualContentDependency(std::move(virtualContentDependency)),
      _contentDLCService(contentDLCService) {}

void ContentGate::ProgressGate() {
    // Handlers may drop the last outside reference, and members are still used after the events.
    const auto self = shared_from_this();
    if (_state == ContentGateState::WaitingForDependencyResolution) TryResolve();
    // The state is read again, so a gate can resolve and open in one call, while one cancelled by
    // a handler stays shut.
    if (_state == ContentGateState::WaitingForDependencyFulfilment) TryOpen();
}

void ContentGate::TryResolve() {
    // No packs are known yet, so this covers only the catalogue, and handlers of
    // `OnDependencyResolved` see a status without packs.
    RefreshStatus();
    _resolvedContentDependency =
        _virtualContentDependency.TryResolve(_contentDLCService.ContentService().CatalogManager());
    if (!_resolvedContentDependency) return;

    Enter(ContentGateState::WaitingForDependencyFulfilment);
    OnDependencyResolved.Raise(*this);
}

void ContentGate::TryOpen() {
    RefreshStatus();
    // The worst state counts, so one pack that lags behind keeps the gate shut.
    if (_status.GetMostPessimisticAvailabilityState() != AvailabilityState::Available) return;

    Enter(ContentGateState::Open);
    OnGateOpened.Raise();
}

void ContentGate::RefreshStatus() {
    _contentDLCService.AvailabilityManager().PopulateAggregateAvailabilityStatus(_status,
                                                                                 _resolvedContentDependency.get());
}

void ContentGate::Enter(ContentGateState state) {
    _state = state;
    OnGateStateChanged.Raise(state);
}

}  // namespace Veskar::Framework::Content
