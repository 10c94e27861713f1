#pragma once

// What somebody needs. A virtual dependency is a list of requests, such as "DATA"; which packs those mean depends on
// the catalogue. Resolving it gives a dependency of pack names. Its name is its identity everywhere.

#include <algorithm>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Veskar::Framework::Content {

class ContentCatalogManager;
class VirtualContentDependency;

/// How much a pack matters within its dependency: 0 to 1.
class PackWeight {
public:
    float Priority() const { return _priority; }
    void SetPriority(float priority) { _priority = std::clamp(priority, 0.f, 1.f); }

protected:
    static constexpr float k_defaultPriority = 0;

    explicit PackWeight(float priority) { SetPriority(priority); }

private:
    float _priority;
};

struct PackDependency : PackWeight {
    explicit PackDependency(std::string name, float priority = k_defaultPriority)
        : PackWeight(priority), Name(std::move(name)) {}

    std::string CreateReportString() const;

    std::string Name;
};

struct VirtualPackDependency : PackWeight {
    explicit VirtualPackDependency(std::string request, float priority = k_defaultPriority)
        : PackWeight(priority), Request(std::move(request)) {}

    /// None until the catalogue is ready. A request that does not parse gives no packs.
    std::optional<std::vector<PackDependency>> TryResolve(const ContentCatalogManager& catalog) const;

    std::string Request;
};

class ContentDependency {
public:
    ContentDependency(std::string name, std::vector<PackDependency> packs)
        : _name(std::move(name)), _packs(std::move(packs)) {}

    const std::string& Name() const { return _name; }
    const std::vector<PackDependency>& Packs() const { return _packs; }
    int PackCount() const { return static_cast<int>(_packs.size()); }

    // A bad index is logged, and gives an empty name or 0.
    std::string GetIndexedPackName(int index) const;
    float GetIndexedPackPriority(int index) const;

    std::string CreateReportString() const;

private:
    std::string _name;
    std::vector<PackDependency> _packs;
};

/// Gates, navigation and priorities share one; every resolution makes a new one.
using ResolvedDependency = std::shared_ptr<const ContentDependency>;

struct IDependencyGeneratorParameters {
    virtual ~IDependencyGeneratorParameters() = default;

    virtual std::optional<std::string> Name() const = 0;
};

struct IVirtualDependencyGenerator {
    virtual ~IVirtualDependencyGenerator() = default;

    /// The parameters may be null.
    virtual void AddVirtualDependencyRequests(VirtualContentDependency& vcd,
                                              const IDependencyGeneratorParameters* parameters) const = 0;
};

class VirtualContentDependency {
public:
    struct GeneratorCall {
        const IVirtualDependencyGenerator& Generator;
        const IDependencyGeneratorParameters* Parameters = nullptr;
    };

    explicit VirtualContentDependency(std::string name) : _name(std::move(name)) {}
    static VirtualContentDependency Create(std::string name, const std::vector<GeneratorCall>& dependencyGenerators);

    const std::string& Name() const { return _name; }
    int RequestCount() const { return static_cast<int>(_requests.size()); }

    /// The first request for a text wins: a later one is dropped, whatever its priority.
    bool AddRequest(VirtualPackDependency request);

    /// Each pack once, where it was first named, with the highest weight that any request gave it. Null until the
    /// catalogue is ready.
    ResolvedDependency TryResolve(const ContentCatalogManager& catalog) const;

private:
    std::string _name;
    std::vector<VirtualPackDependency> _requests;
};

}  // namespace Veskar::Framework::Content
