#pragma once

// Decides which packs are fetched: a file gets its pack's priority only through one of four slots. Two are kept for the
// highest priority and one for 0.6 and above, so the background never has more than one. A pack has at most one, and
// leaves it when it is downloaded, gone or has failed. No failure is final: after a rest, and once there is a network,
// the pack begins again.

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
    void Vacate() { Pack.clear(); }

    float MinPriority;
    std::string Pack;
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
