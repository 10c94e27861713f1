/*
 * Changes the current node and its entry dependency together once a move is allowed; a refused
 * move leaves both as they were. The other two methods end in the `MoveToNode` that takes a
 * pointer.
 */
#include "content/delivery/ContentNavigationIterator.h"

#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {

void ContentNavigationIterator::EnterAtNode(const ContentNavigationNode& node, ResolvedDependency entryDependency,
                                            bool bypassEntry) {
    // The entry check is done here, so the route check is bypassed; otherwise a node without a
    // route from the current one would be refused.
    if (bypassEntry || node.EntryPoint()) MoveToNode(&node, std::move(entryDependency), /*bypassRoutes=*/true);
}

bool ContentNavigationIterator::MoveToNode(const ContentNavigationNode* node, ResolvedDependency entryDependency,
                                           bool bypassRoutes) {
    const bool isReachable = _currentNode ? _currentNode->ValidRouteExists(node) : node && node->EntryPoint();
    if (!isReachable && !bypassRoutes) return false;

    _currentNode = node;
    _entryDependency = std::move(entryDependency);
    return true;
}

bool ContentNavigationIterator::MoveToNode(const std::string& nodePath, ResolvedDependency entryDependency,
                                           bool bypassRoutes) {
    if (!_currentNode) {
        Logging::LogUtils::ErrorLog("Can't move to new node " + nodePath + " from null node");
        return false;
    }
    // A path that leads nowhere gives null, to which no node has a route, so it is refused unless
    // routes are bypassed.
    return MoveToNode(NavigationUtils::GetNodeWithPath(_currentNode, nodePath), std::move(entryDependency),
                      bypassRoutes);
}

}  // namespace Veskar::Framework::Content
