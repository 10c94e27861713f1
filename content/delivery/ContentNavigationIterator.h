#pragma once

// A place in the navigation map, with the packs that were needed to get there.

#include "content/delivery/ContentNavigationNode.h"

namespace Veskar::Framework::Content {

class ContentNavigationIterator {
public:
    explicit ContentNavigationIterator(const ContentNavigationNode* startNode = nullptr) : _currentNode(startNode) {}

    const ContentNavigationNode* CurrentNode() const { return _currentNode; }
    const ResolvedDependency& EntryDependency() const { return _entryDependency; }

    /// Does nothing for a node that is no entry point, unless that is bypassed.
    void EnterAtNode(const ContentNavigationNode& node, ResolvedDependency entryDependency, bool bypassEntry);
    /// Along a route, or from nowhere to an entry point; with `bypassRoutes` anywhere, even to null.
    bool MoveToNode(const ContentNavigationNode* node, ResolvedDependency entryDependency, bool bypassRoutes);
    /// The path is read from the current node, which it needs.
    bool MoveToNode(const std::string& nodePath, ResolvedDependency entryDependency, bool bypassRoutes);

private:
    const ContentNavigationNode* _currentNode;
    ResolvedDependency _entryDependency;
};

}  // namespace Veskar::Framework::Content
