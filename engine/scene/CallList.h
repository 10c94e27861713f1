#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {

/// The components that have one callback, as they were created. Each keeps its place while it is hidden, so showing
/// and hiding is one store, and a walk reads the hidden ones' memory not at all.
class CallList {
public:
    /// `kind` says which of a component's places is the one in this list.
    void Add(Component& component, int kind);
    void Remove(const Component& component, int kind);
    void SetDue(Component& component, int kind, bool isDue) {
        _due[component._places[kind]] = isDue ? &component : nullptr;
    }
    /// Closes the gaps when they are many. Never during a walk.
    void Tidy(int kind);

    /// Null where a component has gone.
    const std::vector<Component*>& Members() const { return _members; }

    /// Those added meanwhile wait for the next walk.
    template <void (Component::*Callback)()>
    void CallDue() const {
        for (std::size_t index = 0, count = _due.size(); index < count; ++index) {
            while (index % k_stride == 0 && index + k_stride < count && AreAllHidden(index)) index += k_stride;
            if (index + 2 * k_lookAhead < count) PrefetchAhead(index, Callback == &Component::OnPhysicsStep);
            Component* component = _due[index];
            if (!component) continue;
            try {
                (component->*Callback)();
            } catch (...) {
                Log::Exception(std::current_exception(), &component->GetObject());
            }
        }
    }

private:
    static constexpr std::size_t k_lookAhead = 12;
    static constexpr std::size_t k_stride = 16;

    /// Most of a pool sleeps for most of a run, and its members lie side by side.
    bool AreAllHidden(std::size_t first) const {
        std::uintptr_t any = 0;
        for (std::size_t step = 0; step < k_stride; ++step) any |= reinterpret_cast<std::uintptr_t>(_due[first + step]);
        return any == 0;
    }

    /// In two stages: a component has to be at hand before it can tell what else it needs.
    void PrefetchAhead(std::size_t index, bool isStep) const {
        if (const Component* far = _due[index + 2 * k_lookAhead]) Prefetch<4>(far);
        const Component* near = _due[index + k_lookAhead];
        if (!near) return;
        near->GetTransform().Prefetch();
        if (isStep) near->PrefetchForStep();
    }

    std::vector<Component*> _members;
    std::vector<Component*> _due;  // beside each member: itself while it is to be called, else null
    std::size_t _gaps = 0;
};

}  // namespace Orvane
