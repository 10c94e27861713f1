/*
 * Turns requests into weighted pack names. Generators add their requests to a virtual dependency,
 * and resolving it asks the catalogue for the packs of each request and merges the answers under
 * the same name. Nothing resolves before the catalogue is ready, and a resolved dependency does
 * not follow later changes of the catalogue.
 */
#include "content/delivery/ContentDependency.h"

#include "content/catalogue/ContentCatalogManager.h"
#include "engine/base/OrderedMap.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {

using Logging::LogUtils;

std::string PackDependency::CreateReportString() const {
    return Format("{0}: Priority {1}", Name, Priority());
}

std::optional<std::vector<PackDependency>> VirtualPackDependency::TryResolve(
    const ContentCatalogManager& catalog) const {
    if (!catalog.Ready()) return std::nullopt;

    std::vector<PackDependency> packs;
    // Each pack takes over the weight of its request. A list without packs is still an answer,
    // unlike `nullopt`.
    for (const std::string& name : catalog.GetPackNamesForPackRequest(Request)) packs.emplace_back(name, Priority());
    return packs;
}

std::string ContentDependency::GetIndexedPackName(int index) const {
    if (index >= 0 && index < PackCount()) return _packs[index].Name;
    LogUtils::ErrorLog(Format("Invalid pack name index {0}", index));
    return "";
}

float ContentDependency::GetIndexedPackPriority(int index) const {
    if (index >= 0 && index < PackCount()) return _packs[index].Priority();
    LogUtils::ErrorLog(Format("Invalid pack priority index {0}", index));
    return 0;
}

std::string ContentDependency::CreateReportString() const {
    std::string report = _name + " packs:";
    // Comparing addresses finds the first pack, which gets no comma: "menu packs: A: Priority 0.5,
    // B: Priority 0.25".
    for (const PackDependency& pack : _packs)
        report += (&pack == &_packs.front() ? " " : ", ") + pack.CreateReportString();
    return report;
}

VirtualContentDependency VirtualContentDependency::Create(std::string name,
                                                          const std::vector<GeneratorCall>& dependencyGenerators) {
    VirtualContentDependency dependency(std::move(name));
    // The order of the generators matters: where two ask for the same text, the earlier one sets
    // the weight.
    for (const auto& [generator, parameters] : dependencyGenerators)
        generator.AddVirtualDependencyRequests(dependency, parameters);
    return dependency;
}

bool VirtualContentDependency::AddRequest(VirtualPackDependency request) {
    // Texts are compared as they stand, so two spellings of one request are both kept, and their
    // packs are merged only in `TryResolve`.
    if (std::ranges::count(_requests, request.Request, &VirtualPackDependency::Request) > 0) return false;
    _requests.push_back(std::move(request));
    return true;
}

ResolvedDependency VirtualContentDependency::TryResolve(const ContentCatalogManager& catalog) const {
    if (!catalog.Ready()) return nullptr;

    OrderedMap<std::string, PackDependency> packs;
    for (const VirtualPackDependency& request : _requests) {
        const auto named = request.TryResolve(catalog);
        // The catalogue was found ready above, so there is a list to dereference, if only an empty
        // one.
        for (const PackDependency& pack : *named) {
            PackDependency& kept = packs.try_emplace(pack.Name, pack).first->second;
            // `try_emplace` leaves an entry that is already there alone, so the weight is raised
            // here: a pack named with 0.3 and then 0.8 ends at 0.8, and so it does the other way
            // round.
            kept.SetPriority(std::max(kept.Priority(), pack.Priority()));
        }
    }
    return std::make_shared<ContentDependency>(_name, packs.Values());
}

}  // namespace Veskar::Framework::Content
