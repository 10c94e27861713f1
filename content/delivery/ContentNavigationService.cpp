/*
 * Turns a request to move into a gate, and the opening of that gate into a new place on the map. A
 * path is first resolved to a node; the node's entry dependencies then go to the gating system,
 * whose callback ends in `OnGatePassed`. Moves that bypass gating go there directly.
 */
#include "content/delivery/ContentNavigationService.h"

#include "content/delivery/ContentGatingSystem.h"
#include "content/delivery/DependencyPriorityManager.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {

using Logging::LogUtils;

ContentNavigationService::ContentNavigationService(const IContentNavigationMapProvider& mapProvider,
                                                   ContentGatingSystem* gatingSystem,
                                                   DependencyPriorityManager& dependencyPriorityManager)
    : _rootNode(mapProvider.GetRootNode()),
      _gatingSystem(gatingSystem),
      _dependencyPriorityManager(dependencyPriorityManager) {}

std::optional<std::string> ContentNavigationService::CurrentNodePath() const {
    return CurrentNode() ? std::optional(CurrentNode()->Path()) : std::nullopt;
}

bool ContentNavigationService::AttemptMoveToNode(const std::string& path, const ContentMove& move) {
    if (const ContentNavigationNode* destination = FindDestination(path, move.BypassRoutes))
        return AttemptMoveToNode(*destination, move);

    LogUtils::ErrorLog("Can't move to node at " + path + " because it couldn't be found or a route doesn't exist");
    return false;
}

const ContentNavigationNode* ContentNavigationService::FindDestination(const std::string& path,
                                                                       bool bypassRoutes) const {
    const ContentNavigationNode* current = CurrentNode();
    if (bypassRoutes) return NavigationUtils::GetNodeWithPath(current ? current : &_rootNode, path);
    // Before the first move there is no current node and so no route; a move by path then needs
    // `BypassRoutes`.
    return current ? current->GetRouteWithName(path) : nullptr;
}

bool ContentNavigationService::AttemptMoveToNode(const ContentNavigationNode& destinationNode,
                                                 const ContentMove& move) {
    if (move.BypassGating) {
        // Without a gate there is no resolved dependency, so leaving this node later removes
        // nothing from the priorities.
        OnGatePassed(destinationNode, nullptr, move);
        return true;
    }

    const std::string path = destinationNode.Path();
    if (!_gatingSystem) {
        LogUtils::ErrorLog("Can't move to node at " + path + " because there is no gating system");
        return false;
    }

    // The callback can run long after this call, so it copies the move and checks that the service
    // still exists. The node is held by reference, and must live as long as the gate can still
    // open.
    const auto passed = [self = Ref(this), &destinationNode, move](const ResolvedDependency& entryDependency) {
        if (self) self->OnGatePassed(destinationNode, entryDependency, move);
    };
    // Stays null without an `OnFailure`, which makes `CanCancelActiveGate` false for this move.
    ContentGatingSystem::GateCancelledDelegate cancelled;
    if (move.OnFailure) cancelled = [onFailure = move.OnFailure, path](const ResolvedDependency&) { onFailure(path); };
    return _gatingSystem->TryOpenGate(path, destinationNode.GetEntryDependencies(move.DependencyParameters), passed,
                                      cancelled);
}

void ContentNavigationService::OnGatePassed(const ContentNavigationNode& destination,
                                            const ResolvedDependency& entryDependency, const ContentMove& move) {
    // Must come before the iterator moves, as that overwrites the old entry dependency.
    _dependencyPriorityManager.RemoveDependency(_iterator.EntryDependency());
    _iterator.EnterAtNode(destination, entryDependency, /*bypassEntry=*/true);

    const std::string path = destination.Path();
    // The iterator has moved by now, so handlers see the new place. After a gated move its gate is
    // still the active one here, and a gated move begun from a handler is refused.
    OnSuccessfulMove.Raise(path);
    if (move.OnSuccess) move.OnSuccess(path);
}

}  // namespace Veskar::Framework::Content
