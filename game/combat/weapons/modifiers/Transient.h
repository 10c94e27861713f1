#pragma once

// Areas and shock waves outlive the shot or enemy that left them, and have no pool in the arena's configuration. One
// whose time is up is hidden and shelved, and serves whoever next needs one made from the same data.

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game::General {

class Transient;

class TransientShelf : public Referable {
public:
    /// The one shelf for this data, which lasts as long as somebody holds it.
    static std::shared_ptr<TransientShelf> For(const void* data);

    /// A hidden one; null when there is none. All on one shelf are of the same kind.
    template <std::derived_from<Transient> Kind>
    Kind* Take() {
        return static_cast<Kind*>(TakeAny());
    }
    void Put(Transient& spare);

    /// When there is none, `build` makes as many hidden ones again as it has made so far: a fight soon has enough.
    template <std::derived_from<Transient> Kind>
    Kind& TakeOrBuild(auto build) {
        if (Kind* spare = Take<Kind>()) return *spare;
        const std::size_t more = std::max<std::size_t>(_built, 1);
        _spares.reserve(_built += more);
        for (std::size_t count = 0; count < more; ++count) Put(build());
        return *Take<Kind>();
    }

private:
    Transient* TakeAny();

    std::vector<Ref<Transient>> _spares;
    std::size_t _built = 0;
};

class Transient : public Component {
public:
    /// For that many game seconds. Hidden earlier, it goes to the shelf just the same.
    void Show(float seconds, TransientShelf& shelf);

    void OnPhysicsStep() override;
    void OnDisabled() override;

private:
    double _secondsLeft = 0;
    Ref<TransientShelf> _shelf;
};

}  // namespace Veskar::Mirel::Game::General
