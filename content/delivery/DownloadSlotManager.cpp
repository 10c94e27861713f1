/*
 * Shares a fixed set of download slots among the packs of highest priority. `UpdateSlots` runs
 * when the downloader reports a state change or the pack list is reordered. It first frees the
 * slots whose packs no longer wait or download, then fills the vacant ones in order of rank. A
 * pack with a critical error rests for a while before its error is cleared.
 */
#include "content/delivery/DownloadSlotManager.h"

#include <algorithm>

#include "content/catalogue/PackPriorityManager.h"
#include "content/delivery/IContentDownloader.h"
#include "content/delivery/PriorityUtils.h"
#include "engine/base/Tasks.h"
#include "engine/net/Network.h"

namespace Veskar::Framework::Content::Download {

namespace {

constexpr double k_usualRest = 120;  // seconds, like the next
constexpr double k_restAfterCostlyError = 3600;

}  // namespace

using enum ContentDownloadState;

DownloadSlotManager::DownloadSlotManager(IContentDownloader& downloader, PackPriorityManager& packPriorityManager)
    : _downloader(downloader),
      _packPriorityManager(packPriorityManager),
      _slots{{{PriorityUtils::k_immediateDependencyPriority},
              {PriorityUtils::k_immediateDependencyPriority},
              {PriorityUtils::k_midDependencyPriority},
              {downloader.DownloadThresholdPriority()}}} {
    // Highest minimum first, so the first slot that fits a pack is the most demanding one, and
    // slots with a low minimum stay free for lesser packs.
    std::ranges::sort(_slots, std::greater(), &DownloadSlot::MinPriority);
    downloader.OnPackStateChanged.Subscribe(this, &DownloadSlotManager::UpdateSlots);
    packPriorityManager.OnPackPriorityListReordered.Subscribe(this, &DownloadSlotManager::UpdateSlots);
}

void DownloadSlotManager::UpdateSlots() {
    for (DownloadSlot& slot : _slots) {
        if (!slot.Vacant()) ReviewSlot(slot);
    }
    FillAvailableSlots();
}

void DownloadSlotManager::ReviewSlot(DownloadSlot& slot) {
    switch (_downloader.TryGetPackDownloadState(slot.Pack).value_or(None)) {
        case Queued:
            // Back in the queue after it had begun, the pack gives up its slot;
            // `FillAvailableSlots` then gives it no new one while it still has a priority in the
            // downloader.
            if (slot.HasBegun) return slot.Vacate();
            // A file that begins again forgets the priority that it was given on the way in.
            _downloader.TrySetPackPriority(slot.Pack, _packPriorityManager.TryGetPackPriority(slot.Pack).value_or(0));
            break;
        case Downloading: slot.HasBegun = true; break;
        default: slot.Vacate();
    }
}

void DownloadSlotManager::FillAvailableSlots() {
    std::vector<DownloadSlot*> available = GetAvailableSlots();
    for (int rank = 0; rank < _packPriorityManager.PrioritizedPackCount() && !available.empty(); ++rank) {
        const PrioritizedPack& pack = *_packPriorityManager.GetPrioritizedPackWithPriorityRank(rank);
        if (std::ranges::count(_slots, pack.Name, &DownloadSlot::Pack) > 0) continue;

        const auto state = _downloader.TryGetPackDownloadState(pack.Name);
        if (state == CriticalError) BeginAgainAfterRest(pack.Name);
        // A critical error stops here too, so the pack takes no slot while it rests. So does a
        // pack that the downloader does not know.
        if (state != Initialise && state != ReadyToDownload && state != Queued) continue;
        if (state == Queued && _downloader.TryGetPackPriority(pack.Name) > 0) {  // it will try again
            _downloader.TrySetPackPriority(pack.Name, pack.Priority);
            continue;
        }

        const auto fitting = std::ranges::find_if(
            available, [&](const DownloadSlot* slot) { return slot->MinPriority <= pack.Priority; });
        // The walk goes on, as lower ranks may still have an error to rest from or a priority to
        // renew, which takes no slot.
        if (fitting == available.end()) continue;

        (*fitting)->Pack = pack.Name;
        _downloader.TrySetPackPriority(pack.Name, pack.Priority);
        available.erase(fitting);
    }
}

// The name is taken by value, as the list that it comes from can change during the wait.
Task<> DownloadSlotManager::BeginAgainAfterRest(std::string pack) {
    // Later updates find the same failed pack again; the set keeps it to one rest at a time.
    if (!_restingPacks.insert(pack).second) co_return;

    const Ref self(this);
    const auto error = _downloader.TryGetPackDownloadErrorType(pack);
    co_await Delay(error && IsCostly(*error) ? k_restAfterCostlyError : k_usualRest);
    while (Network::GetReachability() == Reachability::None) co_await Delay(1);
    // The manager may be gone after the waits, so no member is touched between the first of them
    // and this check.
    if (!self) co_return;

    // Taken out first, so that a new failure reported during the clearing can start a new rest.
    _restingPacks.erase(pack);
    _downloader.TryClearPackError(pack);
}

float DownloadSlotManager::GetIndexedSlotMinimumPriority(int index) const {
    return index >= 0 && index < SlotCount ? _slots[index].MinPriority : 0;
}

std::string DownloadSlotManager::GetIndexedSlotPackName(int index) const {
    return index >= 0 && index < SlotCount ? _slots[index].Pack : "";
}

// The pointers lead into `_slots` and keep its order, on which the search for a fitting slot
// relies.
std::vector<DownloadSlot*> DownloadSlotManager::GetAvailableSlots() {
    std::vector<DownloadSlot*> available;
    for (DownloadSlot& slot : _slots) {
        if (slot.Vacant()) available.push_back(&slot);
    }
    return available;
}

}  // namespace Veskar::Framework::Content::Download
