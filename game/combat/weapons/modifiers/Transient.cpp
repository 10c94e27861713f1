#include "game/combat/weapons/modifiers/Transient.h"

#include <unordered_map>

#include "engine/base/Clock.h"
#include "engine/base/Global.h"

namespace Veskar::Mirel::Game::General {
namespace {

struct Shelves {
    std::unordered_map<const void*, std::weak_ptr<TransientShelf>> ByData;
};

}  // namespace

std::shared_ptr<TransientShelf> TransientShelf::For(const void* data) {
    std::weak_ptr<TransientShelf>& known = Global<Shelves>().ByData[data];
    std::shared_ptr<TransientShelf> shelf = known.lock();
    if (!shelf) known = shelf = std::make_shared<TransientShelf>();
    return shelf;
}

void TransientShelf::Put(Transient& spare) {
    _spares.push_back(spare);
}

Transient* TransientShelf::TakeAny() {
    while (!_spares.empty()) {
        Transient* spare = _spares.back().Get();
        _spares.pop_back();
        if (spare && !spare->GetObject().IsDestroyed()) return spare;
    }
    return nullptr;
}

void Transient::Show(float seconds, TransientShelf& shelf) {
    _secondsLeft = seconds;
    _shelf = shelf;
    GetObject().SetActive(true);
}

void Transient::OnPhysicsStep() {
    // It sees out the step in which its time is reached, so that a tick which is due then still happens.
    _secondsLeft -= Clock::StepLength;
    if (!Clock::HasReached(_secondsLeft, 0)) GetObject().SetActive(false);
}

void Transient::OnDisabled() {
    if (_shelf)
        _shelf->Put(*this);
    else
        GetObject().Destroy();
}

}  // namespace Veskar::Mirel::Game::General
