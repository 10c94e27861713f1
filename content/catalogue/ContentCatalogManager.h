#pragma once

// Knows every pack that this client may use, installed or not, and answers requests with their names. It admits what
// fits the client or the whitelist, and hands each installed pack to the pack manager, unless a buffer holds it back,
// its batch is not complete, or another version of it is mounted. It is populated once, in slices of 200 ms, and is
// then `Ready`; a pack that is installed later comes through `UpdateContentForPack`. Main thread only.

#include "content/catalogue/PackBatches.h"
#include "engine/base/Task.h"

namespace Veskar::Framework::Async {
class YieldAlarmClock;
}

namespace Veskar::Framework::Content {

struct CatalogManifest;
class ClientPermutationSetManager;
class ContentPackManager;

class ContentCatalogManager : public Referable {
public:
    using Names = std::vector<std::string>;

    static constexpr bool AllowRepopulate = false;

    ContentCatalogManager(const ClientPermutationSetManager& clientPermutationSetManager,
                          ContentPackManager& packManager);

    // Before the population.
    /// Lets in packs that do not fit the client. See `RequestUtils::ParseWhitelistEntry`.
    void SetVirtualWhitelist(const std::vector<std::string>& texts);
    void SetVirtualPackBatches(std::vector<VirtualPackBatch> batches) { _virtualPackBatches = std::move(batches); }

    /// Each gives false, with a warning, when a population is under way or over.
    Task<bool> PopulateFromContentCatalogPackList(std::vector<ContentCatalogPack> packs);
    /// Each pack lies below `path`, in a folder of its name. False too for a manifest without "Packs".
    Task<bool> PopulateFromCatalogManifestAndContentPath(CatalogManifest manifest, std::string path);

    /// All packs are admitted, though some may not have been handed over.
    bool PacksRegistered() const { return _packsRegistered; }
    bool Ready() const { return _ready; }

    /// Admits a copy, or gives the known entry its request key and, if it is installed, its path: of several versions
    /// the last that is installed counts, and the last of all is asked for. Hands nothing over.
    bool RegisterPackInCatalog(const ContentCatalogPack& pack);
    /// What is mounted stays.
    void RemovePackFromCatalog(std::string_view name) { _catalog.erase(name); }
    void RemovePackInPackManager(const std::string& path);

    /// Takes its path and request key, and hands it over. A pack that was not admitted is ignored.
    void UpdateContentForPack(const ContentCatalogPack& pack);
    /// For a folder that is about to go.
    void RemoveContentForPack(const ContentCatalogPack& pack);
    /// Without a clock it slices by one of its own.
    Task<> UpdateContentForAllPacks(Async::YieldAlarmClock* yieldAlarmClock = nullptr);

    /// A pack that any filter of any buffer matches waits until none does.
    void AddBuffer(const std::string& name, std::vector<PackFilter> filters);
    void RemoveBuffer(std::string_view name);
    void ClearAllBuffers();
    static bool TestPackAgainstBuffer(const ContentCatalogPack& pack, const std::vector<PackFilter>& filters);

    // Each appends to `list`, in the order of admission. A request that cannot be read is logged and adds nothing.
    Names GetAllPackNames(Names list = {}) const;
    Names GetPackNamesForPermutationSetAndDesignationList(std::optional<PermutationSet> permutations,
                                                          std::optional<DesignationList> designations,
                                                          Names list = {}) const;
    Names GetPackNamesForDesignationList(DesignationList designations, Names list = {}) const;
    Names GetPackNamesForPackRequest(std::string_view request, Names list = {}) const;
    Names GetPackNamesForLocalPackName(std::string_view localName, Names list = {}) const;

    static bool DoesPackMatchPermutationSetAndDesignationList(std::string_view packName,
                                                              std::optional<PermutationSet> permutations,
                                                              std::optional<DesignationList> designations);
    std::optional<std::string> TryGetRequestKeyForPack(std::string_view name) const;
    bool DoesPackExist(std::string_view name) const { return _catalog.contains(name); }
    /// Whether its entry has a path. An entry forgets that once it is handed over, unless it belongs to a batch.
    bool IsPackAvailable(std::string_view name) const;
    bool IsPackMounted(std::string_view name) const;

    /// Once. Its argument, "repopulated", is false.
    Event<bool> OnCatalogReady;

private:
    using Entry = std::shared_ptr<ContentCatalogPack>;

    void InitPackBatches();
    bool Admit(const std::string& name);

    void Apply(Entry entry);
    void HandOver(const ContentCatalogPack& pack);
    void ApplyBufferedPacks();

    const ClientPermutationSetManager& _clientPermutationSetManager;
    ContentPackManager& _packManager;

    OrderedMap<std::string, Entry> _catalog;
    std::vector<PackFilter> _whitelist;
    std::vector<VirtualPackBatch> _virtualPackBatches;
    std::vector<PackBatchState> _batchStates;
    OrderedMap<std::string, std::vector<PackFilter>> _buffers;
    std::vector<Entry> _bufferedPacks;

    bool _populating = false;
    bool _packsRegistered = false;
    bool _ready = false;
};

}  // namespace Veskar::Framework::Content
