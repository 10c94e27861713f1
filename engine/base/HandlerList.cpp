#include "engine/base/HandlerList.h"

#include <algorithm>
#include <cstring>
#include <utility>

namespace Orvane::Detail {
namespace {

// One count for all events: a subscription that is handed to the wrong one then removes nothing.
std::uint64_t g_lastSubscription = 0;

}  // namespace

HandlerList::HandlerList(const HandlerList& other) {
    AddAll(other);
}

HandlerList& HandlerList::operator=(HandlerList other) noexcept {
    std::swap(_entries, other._entries);
    return *this;
}

HandlerList::~HandlerList() {
    if (!_entries) return;
    Entries& list = *std::exchange(_entries, nullptr);
    list.IsOrphan = true;
    list.Settle();
}

Subscription HandlerList::Add(Identity owner, const HandlerCall& call, std::shared_ptr<void> box) {
    if (!_entries) _entries = new Entries;

    // Owners die without telling: look for them before the list grows, and leave room so that this stays rare.
    std::vector<Entry>& all = _entries->All;
    if (all.size() == all.capacity() && _entries->Raises == 0) {
        _entries->Sweep();
        all.reserve(all.size() * 2);
    }
    const auto id = Subscription{++g_lastSubscription};
    all.push_back({call, owner, k_notRemoved, id, std::move(box)});
    return id;
}

void HandlerList::AddAll(const HandlerList& other) {
    if (!other._entries) return;
    const Raising steady(*other._entries);
    for (std::size_t index = 0, count = steady.List.All.size(); index < count; ++index) {
        const Entry entry = steady.List.All[index];
        if (entry.IsPresent()) Add(entry.Owner, entry.Call, entry.Box);
    }
}

void HandlerList::Remove(Subscription subscription) {
    if (!_entries) return;
    const auto found = std::ranges::lower_bound(_entries->All, subscription, {}, &Entry::Id);
    if (found == _entries->All.end() || found->Id != subscription) return;
    _entries->Mark(*found);
    _entries->Settle();
}

void HandlerList::RemoveAll(Identity owner) {
    if (!_entries) return;
    for (Entry& entry : _entries->All)
        if (entry.Owner == owner) _entries->Mark(entry);
    _entries->Settle();
}

void HandlerList::Clear() {
    if (!_entries) return;
    for (Entry& entry : _entries->All) _entries->Mark(entry);
    _entries->Settle();
}

Subscription HandlerList::Find(Identity owner, const HandlerCall& call) const {
    if (!_entries) return Subscription::None;
    for (const Entry& entry : _entries->All)
        if (entry.Owner == owner && entry.IsPresent() && std::memcmp(&entry.Call, &call, sizeof call) == 0)
            return entry.Id;
    return Subscription::None;
}

int HandlerList::Count() const {
    return _entries ? static_cast<int>(std::ranges::count_if(_entries->All, &Entry::IsPresent)) : 0;
}

bool HandlerList::IsEmpty() const {
    return !_entries || std::ranges::none_of(_entries->All, &Entry::IsPresent);
}

void HandlerList::Entries::Mark(Entry& entry) {
    if (entry.RemovedAt != k_notRemoved) return;
    entry.RemovedAt = ++Removals;
    ++Marked;
}

void HandlerList::Entries::Settle() {
    if (Raises != 0) return;
    if (IsOrphan) return delete this;
    if (Marked * 2 >= All.size()) Sweep();
}

void HandlerList::Entries::Sweep() {
    // What a handler has captured may own this very event: let go of it only when the list is in order again.
    std::vector<std::shared_ptr<void>> boxes;
    for (Entry& entry : All)
        if (entry.Box && !entry.IsPresent()) boxes.push_back(std::move(entry.Box));
    std::erase_if(All, [](const Entry& entry) { return !entry.IsPresent(); });
    Marked = 0;
}

}  // namespace Orvane::Detail
