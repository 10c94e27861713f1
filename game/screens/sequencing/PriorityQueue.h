#pragma once

// A heap with four children to a node, which gives out the lowest priority first. Equals do not keep their order: three
// that came as 1, 2, 3 leave as 1, 3, 2. Players see that order, so no other heap will do.

#include <algorithm>
#include <vector>

#include "engine/base/Errors.h"

namespace Veskar::Mirel::Game::Sequencing {

template <class T>
class PriorityQueue {
public:
    bool IsEmpty() const { return _nodes.empty(); }
    void Clear() { _nodes.clear(); }

    void Enqueue(T element, int priority) {
        _nodes.push_back({std::move(element), priority});
        for (std::size_t at = _nodes.size() - 1; at > 0 && priority < _nodes[ParentOf(at)].Priority; at = ParentOf(at))
            std::swap(_nodes[at], _nodes[ParentOf(at)]);
    }

    T Dequeue() {
        if (IsEmpty()) throw InvalidOperationError("The queue is empty.");
        std::swap(_nodes.front(), _nodes.back());
        T lowest = std::move(_nodes.back().Element);
        _nodes.pop_back();

        for (std::size_t at = 0; FirstChildOf(at) < _nodes.size();) {
            const std::size_t child = LowestChildOf(at);
            if (_nodes[at].Priority <= _nodes[child].Priority) break;
            std::swap(_nodes[at], _nodes[child]);
            at = child;
        }
        return lowest;
    }

private:
    static constexpr std::size_t k_arity = 4;

    struct Node {
        T Element;
        int Priority;
    };

    static std::size_t ParentOf(std::size_t index) { return (index - 1) / k_arity; }
    static std::size_t FirstChildOf(std::size_t index) { return index * k_arity + 1; }

    /// The first of equals.
    std::size_t LowestChildOf(std::size_t index) const {
        std::size_t lowest = FirstChildOf(index);
        const std::size_t end = std::min(lowest + k_arity, _nodes.size());
        for (std::size_t child = lowest + 1; child < end; ++child)
            if (_nodes[child].Priority < _nodes[lowest].Priority) lowest = child;
        return lowest;
    }

    std::vector<Node> _nodes;
};

}  // namespace Veskar::Mirel::Game::Sequencing
