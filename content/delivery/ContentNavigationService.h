#pragma once

// Keeps the player's place in the navigation map. A move waits at a gate until the content of its destination is
// installed, and only one move waits at a time. The first leads anywhere, entry point or not.

#include <functional>

#include "content/delivery/ContentNavigationIterator.h"
#include "engine/base/Event.h"

namespace Veskar::Framework::Content {

class ContentGatingSystem;
class DependencyPriorityManager;

// With the path of the destination. A move fails when its gate is cancelled.
using MoveSuccessDelegate = std::function<void(const std::string& destination)>;
using MoveFailureDelegate = MoveSuccessDelegate;

struct ContentMove {
    const IDependencyGeneratorParameters* DependencyParameters = nullptr;
    bool BypassRoutes = false;
    bool BypassGating = false;
    MoveSuccessDelegate OnSuccess;
    MoveFailureDelegate OnFailure;
};

class ContentNavigationService : public Referable {
public:
    /// Without a gating system, only moves that bypass gating are possible.
    ContentNavigationService(const IContentNavigationMapProvider& mapProvider, ContentGatingSystem* gatingSystem,
                             DependencyPriorityManager& dependencyPriorityManager);

    Event<const std::string&> OnSuccessfulMove;

    const ContentNavigationNode& RootNode() const { return _rootNode; }
    // None before the first move.
    const ContentNavigationNode* CurrentNode() const { return _iterator.CurrentNode(); }
    std::optional<std::string> CurrentNodePath() const;

    // True when the move has begun; it may have ended too. A refused move is logged, and calls nothing.
    /// By the name of a route of the current node or, bypassing routes, by a path.
    bool AttemptMoveToNode(const std::string& path, const ContentMove& move);
    /// Asks for no route.
    bool AttemptMoveToNode(const ContentNavigationNode& destinationNode, const ContentMove& move);

private:
    const ContentNavigationNode* FindDestination(const std::string& path, bool bypassRoutes) const;
    void OnGatePassed(const ContentNavigationNode& destination, const ResolvedDependency& entryDependency,
                      const ContentMove& move);

    const ContentNavigationNode& _rootNode;
    ContentGatingSystem* _gatingSystem;
    DependencyPriorityManager& _dependencyPriorityManager;
    ContentNavigationIterator _iterator;
};

}  // namespace Veskar::Framework::Content
