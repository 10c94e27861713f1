/*
 * Keeps two arrays in step, so the index that a component stores for its kind addresses both its
 * membership and its due slot; removal leaves a null hole in both, which Tidy later squeezes out.
 */
#include "engine/scene/CallList.h"

namespace Orvane {

void CallList::Add(Component& component, int kind) {
    component._places[kind] = static_cast<std::uint32_t>(_members.size());
    _members.push_back(&component);
    _due.push_back(nullptr);
}

void CallList::Remove(const Component& component, int kind) {
    _members[component._places[kind]] = _due[component._places[kind]] = nullptr;
    ++_gaps;
}

void CallList::Tidy(int kind) {
    // With 100 slots, 25 gaps are left alone and 26 start the walk.
    if (_gaps * 4 <= _members.size()) return;

    std::uint32_t count = 0;
    for (std::size_t index = 0; index < _members.size(); ++index) {
        if (!_members[index]) continue;
        _members[index]->_places[kind] = count;
        _members[count] = _members[index];
        _due[count++] = _due[index];
    }
    _members.resize(count);
    _due.resize(count);
    _gaps = 0;
}

}  // namespace Orvane
