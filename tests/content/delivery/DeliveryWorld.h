/*
 * Sets up a complete delivery in one object, so that a test only has to publish packs, start the
 * world and let it run. PlaceWith fills the server before DeliveryWorld is built on it, and
 * TownMap supplies the destinations to move between. Inside DeliveryWorld the parts hold
 * references to one another: priorities lead to downloads, and bumps and retries travel from the
 * gating system to the priority processor as events.
 */
#pragma once

// All of the delivery over a real DLC service and server, with a gating system, and without a background. Packs go by
// their designation: "A" is "V1_ALL_ANY_UNI_A".

#include "content/catalogue/BaseContentService.h"
#include "content/catalogue/ClientPermutationSetManager.h"
#include "content/catalogue/ContentCatalogManager.h"
#include "content/catalogue/PackPriorityManager.h"
#include "content/delivery/BuiltInContentDownloader.h"
#include "content/delivery/BuiltInContentPriorityProcessor.h"
#include "content/delivery/ContentAvailabilityManager.h"
#include "content/delivery/ContentGatingSystem.h"
#include "content/delivery/ContentNavigationService.h"
#include "content/delivery/DependencyPriorityManager.h"
#include "content/delivery/DownloadSlotManager.h"
#include "content/packs/ContentPackManager.h"
#include "standins/http/Faults.h"
#include "tests/support/dlc/DlcWorld.h"
#include "tests/support/packs/PackBuilder.h"

namespace Veskar::Framework::Content {

using testing::ElementsAre;
using testing::IsEmpty;

// The permutations are the universal ones, so these packs fit a client of any platform, quality or
// language.
inline std::string Named(const std::string& designation) {
    return "V1_ALL_ANY_UNI_" + designation;
}

// The data file is named after the designation and contains it: pack "A" has A.txt with the text
// A. Different packs therefore never share a data path.
inline std::string ArchiveOf(const std::string& designation) {
    return ZipOf(PackBuilder(Named(designation)).Data(designation + ".txt", designation).Files());
}

inline VirtualContentDependency Needing(const std::string& request) {
    VirtualContentDependency dependency(request);
    dependency.AddRequest(VirtualPackDependency(request, 1));
    return dependency;
}

// The folder and the ending _1.zip are a convention shared with DeliveryWorld::FileOf, which looks
// a file up by the same name. Change both together.
struct PlaceWith : Core::DLCService::DlcPlace {
    PlaceWith(std::initializer_list<std::string> designations) {
        for (const std::string& it : designations) Publish("dlc/1.0/" + Named(it) + "_1.zip", ArchiveOf(it));
    }
};

struct HighQualityContent final : BaseContentService {
    struct Resolver final : IClientQualityResolver {
        void InitForPlatform(ContentPlatform) override {}
        ContentQuality GetClientQuality() const override { return ContentQuality::High; }
    };

    // Create is called here and not left to the base constructor, where a virtual call would not
    // yet reach the override below.
    HighQualityContent() { Create(); }
    std::unique_ptr<IClientQualityResolver> CreateClientQualityResolver() override {
        return std::make_unique<Resolver>();
    }
};

/// Below the root lie Town and Arena, and below Town its Shop. Each needs the pack of its name. Routes lead from Town
/// to both others.
struct TownMap final : IContentNavigationMapProvider {
    struct Asks final : IVirtualDependencyGenerator {
        explicit Asks(std::string request) : Request(std::move(request)) {}
        void AddVirtualDependencyRequests(VirtualContentDependency& vcd,
                                          const IDependencyGeneratorParameters*) const override {
            vcd.AddRequest(VirtualPackDependency(Request, 1));
        }
        std::string Request;
    };

    // The nodes refer to each other by address, so a copied TownMap would still lead into the
    // original.
    TownMap() {
        Root.AddSubNode(&Town), Root.AddSubNode(&Arena), Town.AddSubNode(&Shop);
        Town.AddRoute(&Shop), Town.AddRoute(&Arena);
    }
    const ContentNavigationNode& GetRootNode() const override { return Root; }

    // Parents are declared before their children, so each one is already constructed when its
    // address is handed on.
    ContentNavigationNode Root{"", nullptr, true, nullptr};
    ContentNavigationNode Town{"Town", &Root, true, std::make_shared<Asks>("TOWN")};
    ContentNavigationNode Arena{"Arena", &Root, false, std::make_shared<Asks>("ARENA")};
    ContentNavigationNode Shop{"Shop", &Town, false, std::make_shared<Asks>("SHOP")};
};

struct DeliveryWorld : Core::DLCService::DlcWorld, IContentDLCService {
    explicit DeliveryWorld(const Core::DLCService::DlcPlace& place) : DlcWorld(place, {.UseChecksum = false}) {
        // Gating is constructed before Processor, so the two can be joined only here, when both
        // exist.
        Gating.OnGateBumped.Subscribe(&Processor, &BuiltInContentPriorityProcessor::OnGateBumped);
        Gating.OnGateRetryRequested.Subscribe(&Processor, &BuiltInContentPriorityProcessor::OnGateRetryRequested);
    }
    // Quit has to run while the members are still alive. They are destroyed right afterwards, and
    // the base with the Dlc that Downloader uses goes last.
    ~DeliveryWorld() override { Quit(); }

    const ContentAvailabilityManager& AvailabilityManager() const override { return Availability; }
    IContentService& ContentService() const override { return Service; }
    IContentGateBumpResponder& ContentPriorityProcessor() const override { return Processor; }

    bool IsMounted(const std::string& designation) { return Service.PackManager().HasPack(Named(designation)); }
    Core::DLCService::DLCFile& FileOf(const std::string& designation) { return File(Named(designation) + "_1.zip"); }
    // Sets the priority of the pack directly, without a gate or a dependency in between.
    void Want(const std::string& designation, float priority) {
        PackPriorities.SetPackPriority(Named(designation), priority);
    }

    // Members are constructed in the order of declaration and take references to earlier ones, so
    // moving a line can hand out an object that doesn't exist yet. Service and Processor are
    // mutable because the const accessors above return them as non-const references.
    mutable HighQualityContent Service;
    ContentCatalogManager& Catalog = Service.CatalogManager();
    PackPriorityManager& PackPriorities = Service.PackPriorityManager();
    DependencyPriorityManager Priorities{PackPriorities};
    BuiltInContentDownloader Downloader{Catalog, *Dlc, PackPriorities, 1e-5f};
    Download::DownloadSlotManager Slots{Downloader, PackPriorities};
    ContentAvailabilityManager Availability{Catalog, Downloader};
    TownMap Map;
    // Gating receives the whole world while Navigation and Processor are still unbuilt, so it may
    // keep the reference but must not ask for them in its constructor.
    ContentGatingSystem Gating{*this};
    ContentNavigationService Navigation{Map, &Gating, Priorities};
    mutable BuiltInContentPriorityProcessor Processor{Navigation, Priorities, Catalog, Downloader, Slots};
};

}  // namespace Veskar::Framework::Content
