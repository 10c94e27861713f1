/*
 * Decides which packs the client may use and when each goes to the pack manager. Population
 * registers the packs, then works out the batches, then sends each entry through `Apply`, where
 * later updates, removals and released buffers arrive too. `Apply` asks in turn whether a buffer,
 * a batch or a mounted version stands in the way. Entries are shared pointers, so the catalogue
 * and the list of held-back packs see the same path and request key. An unbatched entry loses its
 * path once it is handed over, which marks it as done.
 */
#include "content/catalogue/ContentCatalogManager.h"

#include <algorithm>

#include "content/catalogue/ClientPermutationSetManager.h"
#include "content/catalogue/IntegrityUtils.h"
#include "content/catalogue/PackManifest.h"
#include "content/catalogue/RequestUtils.h"
#include "content/packs/ContentPackManager.h"
#include "engine/base/ScopeExit.h"
#include "framework/async/YieldAlarmClock.h"
#include "framework/logging/LogUtils.h"
#include "services/files/FileSystem.h"

namespace Veskar::Framework::Content {
namespace {

constexpr int k_catalogSliceMS = 200;

// An empty path means a pack that is known but not installed. For the others only the folder's
// existence is tested, not what lies in it.
bool ValidatePack(const std::string& path) {
    return !path.empty() && IntegrityUtils::CreateIntegrityReport(path, IntegrityDepth::DirectoryExists).Passed;
}

}  // namespace

ContentCatalogManager::ContentCatalogManager(const ClientPermutationSetManager& clientPermutationSetManager,
                                             ContentPackManager& packManager)
    : _clientPermutationSetManager(clientPermutationSetManager), _packManager(packManager) {}

// Replaces the former list and skips texts that cannot be read. Only `Admit` consults it, so a
// later change does not reach packs that were already turned away.
void ContentCatalogManager::SetVirtualWhitelist(const std::vector<std::string>& texts) {
    _whitelist.clear();
    for (const std::string& text : texts) {
        if (const auto entry = RequestUtils::ParseWhitelistEntry(text))
            _whitelist.push_back({entry->Permutations, entry->Designations});
    }
}

Task<bool> ContentCatalogManager::PopulateFromContentCatalogPackList(std::vector<ContentCatalogPack> packs) {
    // `_populating` covers the time while the coroutine is suspended, `_ready` the time after it.
    if (_ready || _populating) {
        Logging::LogUtils::WarningLog(
            Format("Attempt to repopulate catalog denied because Ready = {0} and AllowRepopulate = {1}", _ready,
                   AllowRepopulate));
        co_return false;
    }

    // The manager may be destroyed while this is suspended. So `self` is tested after each wait,
    // before any member is touched, and in the exit handler too.
    const Ref self(this);
    _populating = true;
    // Also runs when something throws. `_ready` is then still false, so another attempt is let
    // through.
    const ScopeExit over([self] {
        if (self) self->_populating = false;
    });

    _packsRegistered = false;
    Async::YieldAlarmClock clock(k_catalogSliceMS, true, "PopulateFromContentCatalogPackList");
    for (const ContentCatalogPack& pack : packs) {
        // The result is dropped on purpose: a pack that is not admitted is left out and the rest
        // go on.
        RegisterPackInCatalog(pack);
        co_await clock.YieldIfDue();
        if (!self) co_return false;
    }
    _packsRegistered = true;
    // Needs the full catalogue, because filters are resolved against it, and must precede the
    // update, because `Apply` would hand over a batch's packs one by one if it did not know the
    // batch.
    InitPackBatches();

    co_await UpdateContentForAllPacks();
    if (!self) co_return false;

    // Set before the event, so that handlers already find `Ready` true.
    _ready = true;
    OnCatalogReady.Raise(false);
    clock.Finish();
    co_return true;
}

Task<bool> ContentCatalogManager::PopulateFromCatalogManifestAndContentPath(CatalogManifest manifest,
                                                                            std::string path) {
    if (!manifest.Packs) co_return false;

    std::vector<ContentCatalogPack> packs;
    for (const std::string& key : manifest.Packs->Keys()) {
        // Whatever folders the key names are dropped, and ".." is no pack name: so none lies outside `path`.
        const std::string name = Core::FileManagement::FileSystem::GetFileNameWithoutExtension(key);
        // With the path "/data/DLC", the key "x/hero.zip" gives the name "hero" and the folder
        // "/data/DLC/hero", while the request key stays whole. Whether the folder exists is not
        // asked here but in `HandOver`.
        packs.emplace_back(name, key, path + '/' + name);
    }
    co_return co_await PopulateFromContentCatalogPackList(std::move(packs));
}

// Fixes the members of each batch by name: each filter's matches are appended to those before. A
// pack admitted later does not join a batch.
void ContentCatalogManager::InitPackBatches() {
    _batchStates.clear();
    for (const VirtualPackBatch& virtualBatch : _virtualPackBatches) {
        PackBatch batch{virtualBatch.Name};
        for (const std::string& request : virtualBatch.Filters)
            batch.Packs = GetPackNamesForPackRequest(request, std::move(batch.Packs));
        _batchStates.emplace_back(
            batch, [this](const ContentCatalogPack& pack) { HandOver(pack); },
            [this](const ContentCatalogPack& pack) { RemovePackInPackManager(pack.Path); });
    }
}

// A known name skips admission, so the lookup below cannot fail: the entry was there or has just
// been added.
bool ContentCatalogManager::RegisterPackInCatalog(const ContentCatalogPack& pack) {
    if (!DoesPackExist(pack.Name) && !Admit(pack.Name)) return false;

    ContentCatalogPack& entry = *_catalog.at(pack.Name);
    entry.RequestKey = pack.RequestKey;
    // An empty path does not wipe a known one. Copies with key "v1" and path "/p/v1", then key
    // "v2" and no path, leave the entry with "v2" and "/p/v1".
    if (!pack.Path.empty()) entry.Path = pack.Path;
    return true;
}

bool ContentCatalogManager::Admit(const std::string& name) {
    const auto entry = std::make_shared<ContentCatalogPack>(name, "", "");
    // Must come before the permutations are read, since a name that could not be parsed may have
    // none.
    if (!entry->Valid) {
        Logging::LogUtils::ErrorLog(
            Format("Rejecting pack {0} because its permutations and designations could not be parsed", name));
        return false;
    }

    const bool fitsClient = entry->Permutations->CompatibleWith(_clientPermutationSetManager.ActivePermutations);
    // Either is enough. The whitelist is only asked about packs that do not fit the client.
    if (!fitsClient && !TestPackAgainstBuffer(*entry, _whitelist)) return false;

    _catalog.emplace(name, entry);
    return true;
}

void ContentCatalogManager::RemovePackInPackManager(const std::string& path) {
    _packManager.RemovePackWithPath(path, false);
}

// Unlike registration, this takes the path as it comes, so an empty one replaces the old.
void ContentCatalogManager::UpdateContentForPack(const ContentCatalogPack& pack) {
    if (!DoesPackExist(pack.Name)) return;

    const Entry entry = _catalog.at(pack.Name);
    entry->RequestKey = pack.RequestKey;
    entry->Path = pack.Path;
    Apply(entry);
}

void ContentCatalogManager::RemoveContentForPack(const ContentCatalogPack& pack) {
    // Done first and whether or not the catalogue knows the pack, since a mounted pack's entry may
    // have no path any more.
    RemovePackInPackManager(pack.Path);

    // The entry may have kept this path, or that of another version which has waited for its turn.
    if (!IsPackAvailable(pack.Name)) return;
    const Entry entry = _catalog.at(pack.Name);
    // If "/p/v1" goes while the entry holds "/p/v2", the path stays and `Apply` gets another
    // chance to hand over the second version. If the paths are equal, it is cleared and a batch
    // learns of the loss.
    if (entry->Path == pack.Path) entry->Path.clear();
    Apply(entry);
}

Task<> ContentCatalogManager::UpdateContentForAllPacks(Async::YieldAlarmClock* yieldAlarmClock) {
    Async::YieldAlarmClock ownClock(k_catalogSliceMS, true, "UpdateContentForAllPacks");
    // The caller's clock may go away during a wait. The remaining packs are then applied without
    // further pauses.
    const Ref clock(yieldAlarmClock ? yieldAlarmClock : &ownClock);
    const Ref self(this);
    for (const Entry& entry : _catalog.Values()) {
        Apply(entry);
        if (clock) co_await clock->YieldIfDue();
        if (!self) co_return;
    }
    ownClock.Finish();
}

// Takes the shared pointer by value, so the entry lives on even if it is erased from the catalogue
// meanwhile. The buffers come first: a pack that is held back must not reach its batch either.
void ContentCatalogManager::Apply(Entry entry) {
    const auto holdsItBack = [&](const auto& buffer) { return TestPackAgainstBuffer(*entry, buffer.second); };
    if (std::ranges::any_of(_buffers, holdsItBack)) return _bufferedPacks.push_back(entry);

    bool isBatched = false;
    // No early exit: a pack may belong to several batches, and each must hear of it. The path is
    // kept here, as a batch may hand the pack over later through its callback.
    for (PackBatchState& batch : _batchStates) {
        if (!batch.Contains(entry->Name)) continue;
        isBatched = true;
        batch.Update(entry);
    }
    if (isBatched) return;

    // The assets of another version may be in use: this one waits until that goes, or for the next start.
    if (!entry->Path.empty() && IsPackMounted(entry->Name)) return;
    HandOver(*entry);
    entry->Path.clear();  // so that a later pass does not add the folder again
}

// Serves single packs and, as a callback, the batches. A pack whose folder is missing is taken out
// of the pack manager instead of being added.
void ContentCatalogManager::HandOver(const ContentCatalogPack& pack) {
    if (ValidatePack(pack.Path)) {
        _packManager.AddPackWithPath(pack.Path, pack.Name);
    } else {
        RemovePackInPackManager(pack.Path);
    }
}

void ContentCatalogManager::AddBuffer(const std::string& name, std::vector<PackFilter> filters) {
    const bool isReplaced = _buffers.contains(name);
    _buffers.insert_or_assign(name, std::move(filters));
    // New filters may let go of packs that the old ones held. A buffer under a new name can only
    // hold back more, so nothing needs applying. Packs already handed over are not called back.
    if (isReplaced) ApplyBufferedPacks();
}

void ContentCatalogManager::RemoveBuffer(std::string_view name) {
    if (_buffers.erase(name)) ApplyBufferedPacks();
}

void ContentCatalogManager::ClearAllBuffers() {
    _buffers.clear();
    ApplyBufferedPacks();
}

/// Those that are still held back return to the list.
void ContentCatalogManager::ApplyBufferedPacks() {
    // The list is emptied before the loop because `Apply` may append to it, which would otherwise
    // change the vector being walked.
    for (const Entry& entry : std::exchange(_bufferedPacks, {})) Apply(entry);
}

// One matching filter is enough, and an empty list matches nothing: without a whitelist, only
// packs that fit the client get in.
bool ContentCatalogManager::TestPackAgainstBuffer(const ContentCatalogPack& pack,
                                                  const std::vector<PackFilter>& filters) {
    return std::ranges::any_of(filters, [&](const PackFilter& filter) { return filter.Matches(pack); });
}

ContentCatalogManager::Names ContentCatalogManager::GetAllPackNames(Names list) const {
    return GetPackNamesForPermutationSetAndDesignationList(std::nullopt, std::nullopt, std::move(list));
}

// The other name queries end here, so this loop alone settles their order and that they append.
ContentCatalogManager::Names ContentCatalogManager::GetPackNamesForPermutationSetAndDesignationList(
    std::optional<PermutationSet> permutations, std::optional<DesignationList> designations, Names list) const {
    const PackFilter filter{std::move(permutations), std::move(designations)};
    for (const auto& [name, entry] : _catalog) {
        if (filter.Matches(*entry)) list.push_back(name);
    }
    return list;
}

ContentCatalogManager::Names ContentCatalogManager::GetPackNamesForDesignationList(DesignationList designations,
                                                                                   Names list) const {
    return GetPackNamesForPermutationSetAndDesignationList(std::nullopt, std::move(designations), std::move(list));
}

ContentCatalogManager::Names ContentCatalogManager::GetPackNamesForPackRequest(std::string_view request,
                                                                               Names list) const {
    const std::optional<ContentRequest> parsed = RequestUtils::ParseContentRequest(request);
    // What was passed in comes back unchanged, so one unreadable filter does not cost a batch the
    // names found before it.
    if (!parsed) return list;
    return GetPackNamesForPermutationSetAndDesignationList(parsed->Permutations, parsed->Designations, std::move(list));
}

ContentCatalogManager::Names ContentCatalogManager::GetPackNamesForLocalPackName(std::string_view localName,
                                                                                 Names list) const {
    // Any text is a local name, even the empty one.
    const auto parsed = PackUtils::GetPermutationsAndDesignationsFromPackName(localName, {.LocalOnly = true});
    return GetPackNamesForDesignationList(parsed.value().Designations, std::move(list));
}

// Judges by the name alone and never looks in the catalogue, so it also answers for packs that
// were not admitted. A name that cannot be parsed gives false.
bool ContentCatalogManager::DoesPackMatchPermutationSetAndDesignationList(std::string_view packName,
                                                                          std::optional<PermutationSet> permutations,
                                                                          std::optional<DesignationList> designations) {
    const auto parsed = PackUtils::GetPermutationsAndDesignationsFromPackName(packName, {.LogErrors = true});
    if (!parsed) return false;

    // Only the two fields that the filter is to compare are filled in. The path and request key
    // stay unset.
    ContentCatalogPack pack;
    pack.Permutations = parsed->Permutations;
    pack.Designations = parsed->Designations;
    return PackFilter{std::move(permutations), std::move(designations)}.Matches(pack);
}

// None means an unknown pack. A pack registered without a key gives an empty text.
std::optional<std::string> ContentCatalogManager::TryGetRequestKeyForPack(std::string_view name) const {
    const Entry* entry = _catalog.Find(name);
    if (!entry) return std::nullopt;
    return (*entry)->RequestKey;
}

bool ContentCatalogManager::IsPackAvailable(std::string_view name) const {
    const Entry* entry = _catalog.Find(name);
    return entry && !(*entry)->Path.empty();
}

// Asks by name and not by path, so a mounted older version counts as well. `Apply` relies on that
// to make a newer one wait.
bool ContentCatalogManager::IsPackMounted(std::string_view name) const {
    return _packManager.HasPack(name);
}

}  // namespace Veskar::Framework::Content
