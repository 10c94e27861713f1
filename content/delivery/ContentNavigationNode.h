#pragma once

// The map of where a player can go, in terms of content: a tree of named nodes, with routes between them, and at each
// what entering it needs. The map's provider owns all nodes; they only point at each other.

#include "content/delivery/ContentDependency.h"

namespace Veskar::Framework::Content {

class ContentNavigationNode {
public:
    /// Parent and generator may be null. An entry point can be entered from nowhere.
    ContentNavigationNode(std::string name, const ContentNavigationNode* parent, bool entryPoint,
                          std::shared_ptr<const IVirtualDependencyGenerator> dependencyGenerator);
    ContentNavigationNode(const ContentNavigationNode&) = delete;

    const std::string& Name() const { return _name; }
    const ContentNavigationNode* Parent() const { return _parent; }
    bool EntryPoint() const { return _entryPoint; }
    /// "A/B" for B below A below a root without a name.
    std::string Path() const;
    std::string GetFullPathForRelativePath(const std::string& relativePath) const;

    // False for null, and for a node that is there already.
    bool AddSubNode(const ContentNavigationNode* node) { return _subNodes.Add(node); }
    bool AddRoute(const ContentNavigationNode* node) { return _routes.Add(node); }

    int SubNodeCount() const { return _subNodes.Count(); }
    int RouteCount() const { return _routes.Count(); }
    // Null when there is none.
    const ContentNavigationNode* GetIndexedSubNode(int index) const { return _subNodes.At(index); }
    const ContentNavigationNode* GetIndexedRoute(int index) const { return _routes.At(index); }
    const ContentNavigationNode* GetSubNodeWithName(std::string_view name) const { return _subNodes.Named(name); }
    const ContentNavigationNode* GetRouteWithName(std::string_view name) const { return _routes.Named(name); }
    bool ValidRouteExists(const ContentNavigationNode* node) const { return _routes.Contains(node); }

    /// What this node and all above it ask for; for one request the nearest wins.
    VirtualContentDependency GetEntryDependencies(const IDependencyGeneratorParameters* parameters = nullptr) const;

private:
    struct NodeList {
        bool Add(const ContentNavigationNode* node);
        bool Contains(const ContentNavigationNode* node) const { return std::ranges::count(Nodes, node) > 0; }
        int Count() const { return static_cast<int>(Nodes.size()); }
        const ContentNavigationNode* At(int index) const {
            return index >= 0 && index < Count() ? Nodes[index] : nullptr;
        }
        const ContentNavigationNode* Named(std::string_view name) const;

        std::vector<const ContentNavigationNode*> Nodes;
    };

    std::string _name;
    const ContentNavigationNode* _parent;
    bool _entryPoint;
    std::shared_ptr<const IVirtualDependencyGenerator> _dependencyGenerator;
    NodeList _subNodes;
    NodeList _routes;
};

struct IContentNavigationMapProvider {
    virtual ~IContentNavigationMapProvider() = default;

    virtual const ContentNavigationNode& GetRootNode() const = 0;
};

namespace NavigationUtils {

inline constexpr char k_navigationPathSeparator = '/';
inline constexpr const char* k_defaultEntryDependencySuffix = "Entry";

/// "A/B" goes from the root of the node's tree, and "/B" from the node itself. Null when a step is missing.
const ContentNavigationNode* GetNodeWithPath(const ContentNavigationNode* node, std::string_view path);

}  // namespace NavigationUtils
}  // namespace Veskar::Framework::Content
