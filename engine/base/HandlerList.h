#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Ref.h"

namespace Orvane {

/// Names one subscription of one event, for `Unsubscribe`.
enum class Subscription : std::uint64_t { None };

namespace Detail {

/// What to call, without its types. Small handlers lie in `Data`, others in a box that `Data` points to.
struct HandlerCall {
    void (*Invoke)() = nullptr;
    alignas(void*) std::byte Data[3 * sizeof(void*)] = {};
};

/// The bookkeeping behind every `Event`. While a raise is under way entries are only added at the end or marked as
/// removed, so the raise needs no copy of the list to see it as it stood.
class HandlerList {
public:
    HandlerList() = default;
    HandlerList(const HandlerList& other);
    HandlerList(HandlerList&& other) noexcept : _entries(other._entries) { other._entries = nullptr; }
    HandlerList& operator=(HandlerList other) noexcept;
    ~HandlerList();

    Subscription Add(Identity owner, const HandlerCall& call, std::shared_ptr<void> box);
    void AddAll(const HandlerList& other);
    void Remove(Subscription subscription);
    void RemoveAll(Identity owner);
    void Clear();
    Subscription Find(Identity owner, const HandlerCall& call) const;
    int Count() const;
    bool IsEmpty() const;

    template <class Visit>
    void ForEach(Visit visit) const {
        if (!_entries || _entries->All.empty()) return;

        const Raising raising(*_entries);
        const std::uint64_t removalsBefore = raising.List.Removals;
        for (std::size_t index = 0, count = raising.List.All.size(); index < count; ++index) {
            const Entry& entry = raising.List.All[index];
            if (entry.RemovedAt <= removalsBefore || !entry.Owner.IsAlive()) continue;
            visit(HandlerCall(entry.Call));  // a copy: the handler may make the list grow and move
        }
    }

private:
    static constexpr std::uint64_t k_notRemoved = UINT64_MAX;

    struct Entry {
        HandlerCall Call;
        Identity Owner;
        std::uint64_t RemovedAt = k_notRemoved;
        Subscription Id = Subscription::None;
        std::shared_ptr<void> Box;

        bool IsPresent() const { return RemovedAt == k_notRemoved && Owner.IsAlive(); }
    };

    struct Entries {
        std::vector<Entry> All;
        std::uint64_t Removals = 0;
        std::size_t Marked = 0;
        int Raises = 0;
        bool IsOrphan = false;  // its event died during a raise, which deletes it when it is over

        void Mark(Entry& entry);
        void Settle();
        void Sweep();
    };

    struct Raising {
        explicit Raising(Entries& list) : List(list) { ++List.Raises; }
        ~Raising() {
            if (--List.Raises == 0 && (List.IsOrphan || List.Marked != 0)) List.Settle();
        }
        Entries& List;
    };

    Entries* _entries = nullptr;
};

}  // namespace Detail
}  // namespace Orvane
