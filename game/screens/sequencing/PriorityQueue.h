#pragma once

// Gives out the lowest priority first, and equals in the order in which they came.

#include <map>

#include "engine/base/Errors.h"

namespace Veskar::Mirel::Game::Sequencing {

template <class T>
class PriorityQueue {
public:
    bool IsEmpty() const { return _entries.empty(); }
    void Clear() { _entries.clear(); }

    void Enqueue(T element, int priority) { _entries.emplace(priority, std::move(element)); }

    T Dequeue() {
        if (IsEmpty()) throw InvalidOperationError("The queue is empty.");
        return std::move(_entries.extract(_entries.begin()).mapped());
    }

private:
    std::multimap<int, T> _entries;
};

}  // namespace Veskar::Mirel::Game::Sequencing
