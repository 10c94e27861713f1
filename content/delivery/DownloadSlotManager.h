#pragma once

// Decides which packs are fetched: a file gets its pack's priority only through one of four slots. Two are kept for the
// highest priority and one for 0.6 and above, so the background never has more than one. A pack has at most one, and
// leaves it with the end of its first attempt: if that has failed, it tries again beside the others. No failure is
// final: a pack that was given up begins again after a rest, once there is a network.

#include <array>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Task.h"

namespace Veskar::Framework::Content {

struct IContentDownloader;
class PackPriorityManager;

namespace Download {

struct DownloadSlot {
    bool Vacant() const { return Pack.empty(); }
    void Vacate() { *this = {MinPriority}; }

    float MinPriority;
    std::string Pack;
    bool HasBegun = false;  // to download it
};

class DownloadSlotManager : public Referable {
public:
    static constexpr int SlotCount = 4;

    /// Updates itself whenever a pack changes its state or the priority list its order.
    DownloadSlotManager(IContentDownloader& downloader, PackPriorityManager& packPriorityManager);

    void UpdateSlots();

    // 0, or an empty name, outside the range.
    float GetIndexedSlotMinimumPriority(int index) const;
    std::string GetIndexedSlotPackName(int index) const;
    /// The vacant ones, the most demanding first.
    std::vector<DownloadSlot*> GetAvailableSlots();

private:
    void ReviewSlot(DownloadSlot& slot);
    void FillAvailableSlots();
    /// Does nothing while the pack rests already.
    Task<> BeginAgainAfterRest(std::string pack);

    IContentDownloader& _downloader;
    const PackPriorityManager& _packPriorityManager;
    std::array<DownloadSlot, SlotCount> _slots;
    std::set<std::string> _restingPacks;
};

}  // namespace Download
}  // namespace Veskar::Framework::Content
