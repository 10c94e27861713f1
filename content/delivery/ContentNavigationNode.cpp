/*
 * Finds nodes by path and gathers what entering one needs. Paths are built by climbing parents and
 * read by descending through sub-nodes, so the two links must agree. Routes play no part in
 * either.
 */
#include "content/delivery/ContentNavigationNode.h"

#include "engine/base/Text.h"

namespace Veskar::Framework::Content {

// Naming a parent does not add the node to that parent; without `AddSubNode` there,
// `GetNodeWithPath` cannot reach it.
ContentNavigationNode::ContentNavigationNode(std::string name, const ContentNavigationNode* parent, bool entryPoint,
                                             std::shared_ptr<const IVirtualDependencyGenerator> dependencyGenerator)
    : _name(std::move(name)),
      _parent(parent),
      _entryPoint(entryPoint),
      _dependencyGenerator(std::move(dependencyGenerator)) {}

std::string ContentNavigationNode::Path() const {
    const std::string above = _parent ? _parent->Path() : "";
    // Without the first case, "A" below a root with no name would become "/A", which
    // `GetNodeWithPath` reads from the given node instead of the root.
    return above.empty() ? _name : above + NavigationUtils::k_navigationPathSeparator + _name;
}

std::string ContentNavigationNode::GetFullPathForRelativePath(const std::string& relativePath) const {
    return Path() + NavigationUtils::k_navigationPathSeparator + relativePath;
}

VirtualContentDependency ContentNavigationNode::GetEntryDependencies(
    const IDependencyGeneratorParameters* parameters) const {
    const std::optional<std::string> suffix = parameters ? parameters->Name() : std::nullopt;
    VirtualContentDependency dependency(_name + "_" + suffix.value_or(NavigationUtils::k_defaultEntryDependencySuffix));
    // Climbs from this node to the root, so nearer generators put in their requests first.
    for (const ContentNavigationNode* node = this; node; node = node->_parent) {
        if (node->_dependencyGenerator)
            node->_dependencyGenerator->AddVirtualDependencyRequests(dependency, parameters);
    }
    return dependency;
}

bool ContentNavigationNode::NodeList::Add(const ContentNavigationNode* node) {
    // Duplicates are told by address, not by name; of two nodes with the same name, `Named` finds
    // the one added first.
    if (!node || Contains(node)) return false;
    Nodes.push_back(node);
    return true;
}

const ContentNavigationNode* ContentNavigationNode::NodeList::Named(std::string_view name) const {
    const auto found = std::ranges::find(Nodes, name, &ContentNavigationNode::Name);
    return found == Nodes.end() ? nullptr : *found;
}

const ContentNavigationNode* NavigationUtils::GetNodeWithPath(const ContentNavigationNode* node,
                                                              std::string_view path) {
    if (!node || path.empty()) return node;

    // From the node at "A/B", the path "A/C" climbs to the root and then looks for A and C, while
    // "/C" looks for C right below B. The root's own name is no part of a path.
    if (path.starts_with(k_navigationPathSeparator)) {
        path.remove_prefix(1);
    } else {
        while (node->Parent()) node = node->Parent();
    }
    for (const std::string& name : Split(path, k_navigationPathSeparator)) {
        if (node) node = node->GetSubNodeWithName(name);
    }
    return node;
}

}  // namespace Veskar::Framework::Content
