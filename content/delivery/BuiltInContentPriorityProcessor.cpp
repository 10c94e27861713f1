/*
 * Hands the needs of gates and of navigation to the priority manager as resolved dependencies. A
 * bump raises the gate's dependency at once if the gate has one, and otherwise waits for the
 * gate's own event. A retry goes to the downloader instead, pack by pack, and then to the download
 * slots. The routes are gone through again after each successful move.
 */
#include "content/delivery/BuiltInContentPriorityProcessor.h"

#include "content/delivery/ContentGate.h"
#include "content/delivery/ContentNavigationService.h"
#include "content/delivery/DependencyPriorityManager.h"
#include "content/delivery/DownloadSlotManager.h"
#include "content/delivery/PriorityUtils.h"

namespace Veskar::Framework::Content {

BuiltInContentPriorityProcessor::BuiltInContentPriorityProcessor(ContentNavigationService& navigationService,
                                                                 DependencyPriorityManager& dependencyPriorityManager,
                                                                 const ContentCatalogManager& catalogManager,
                                                                 IContentDownloader& contentDownloader,
                                                                 Download::DownloadSlotManager& downloadSlotManager)
    : _navigationService(navigationService),
      _dependencyPriorityManager(dependencyPriorityManager),
      _catalogManager(catalogManager),
      _contentDownloader(contentDownloader),
      _downloadSlotManager(downloadSlotManager) {
    navigationService.OnSuccessfulMove.Subscribe(
        this, &BuiltInContentPriorityProcessor::PrioritizeNeighbouringNodeDependencies);
}

void BuiltInContentPriorityProcessor::OnGateBumped(ContentGate& gate) {
    if (gate.ResolvedContentDependency())
        SetPriorityToImmediateForGateDependency(gate);
    else
        gate.OnDependencyResolved.Subscribe(this, &BuiltInContentPriorityProcessor::OnGateDependencyResolved);
}

void BuiltInContentPriorityProcessor::OnGateDependencyResolved(ContentGate& gate) {
    // One resolution is all the bump waits for, so the subscription ends here. The gate stores its
    // dependency before it raises the event, so the pointer is set by now.
    gate.OnDependencyResolved.Unsubscribe(this, &BuiltInContentPriorityProcessor::OnGateDependencyResolved);
    SetPriorityToImmediateForGateDependency(gate);
}

void BuiltInContentPriorityProcessor::SetPriorityToImmediateForGateDependency(const ContentGate& gate) {
    // A bump asks only for an increase, while the call for neighbouring nodes passes no such
    // option.
    _dependencyPriorityManager.SetDependencyPriority(
        gate.ResolvedContentDependency(), PriorityUtils::GetSpatialPriorityLevelValue(SpatialPriorityLevel::Local),
        {.IncreaseOnly = true});
}

void BuiltInContentPriorityProcessor::OnGateRetryRequested(ContentGate& gate) {
    // Before it is resolved, a gate has no pack names whose errors could be cleared, and the
    // pointer is null.
    if (gate.ResolvedContentDependency()) ClearErrorsOnGateDependencies(gate);
}

void BuiltInContentPriorityProcessor::ClearErrorsOnGateDependencies(const ContentGate& gate) {
    // NOLINTNEXTLINE(performance-unnecessary-copy-initialization): a listener may drop the gate
    const ResolvedDependency dependency = gate.ResolvedContentDependency();
    // The results are ignored, so one pack that cannot be cleared does not keep the others from
    // being tried. The slots are updated once, after the last pack.
    for (const PackDependency& pack : dependency->Packs()) _contentDownloader.TryClearPackError(pack.Name);
    _downloadSlotManager.UpdateSlots();
}

void BuiltInContentPriorityProcessor::PrioritizeNeighbouringNodeDependencies() {
    const float priority = PriorityUtils::GetSpatialPriorityLevelValue(SpatialPriorityLevel::Neighbouring);
    // There has to be a current node, which is why this runs as the handler of a successful move.
    const ContentNavigationNode& node = *_navigationService.CurrentNode();
    for (int route = 0; route < node.RouteCount(); ++route) {
        // A route whose dependencies do not resolve is passed over, and this class looks at it
        // again only after another move.
        if (const auto dependency = node.GetIndexedRoute(route)->GetEntryDependencies().TryResolve(_catalogManager))
            _dependencyPriorityManager.SetDependencyPriority(dependency, priority);
    }
}

}  // namespace Veskar::Framework::Content
