/*
 * Keeps a slot for each pack of a batch and hands the packs over together once all slots are
 * filled. Update changes one slot and works out anew whether the batch is complete;
 * SetAddedToCatalog acts only when that answer flips.
 */
#include "content/catalogue/PackBatches.h"

#include <algorithm>

#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {

PackBatchState::PackBatchState(const PackBatch& batch, PackAction handOver, PackAction takeBack)
    : _name(batch.Name), _handOver(std::move(handOver)), _takeBack(std::move(takeBack)) {
    // A name listed twice gets one slot.
    for (const std::string& packName : batch.Packs) _pendingPacks.try_emplace(packName);
}

void PackBatchState::Update(const std::shared_ptr<const ContentCatalogPack>& pack) {
    std::shared_ptr<const ContentCatalogPack>& slot = _pendingPacks.at(pack->Name);
    if (pack->Path.empty()) {
        if (!slot) Logging::LogUtils::WarningLog(Format("Batch {0} is still without pack {1}", _name, pack->Name));
        slot = nullptr;
    } else if (slot) {
        // The pack already held stays in the slot; the new object is not taken.
        Logging::LogUtils::WarningLog(Format("Batch {0} already holds pack {1}", _name, pack->Name));
    } else {
        slot = pack;
    }
    SetAddedToCatalog(
        std::ranges::all_of(_pendingPacks, [](const auto& pending) { return pending.second != nullptr; }));
}

void PackBatchState::SetAddedToCatalog(bool added) {
    if (std::exchange(_addedToCatalog, added) == added) return;

    // The slots are already up to date. The one that was just emptied is null and skipped, so only
    // the remaining packs go to _takeBack.
    for (const auto& pack : _pendingPacks.Values()) {
        if (pack) added ? _handOver(*pack) : _takeBack(*pack);
    }
}

}  // namespace Veskar::Framework::Content
