#pragma once

// Makes a drop a beacon. When the hero has stood in it for its duration, it calls a trooper, of its own kind or a
// random one, or it offers a choice. Then it goes back to its pool. While the squad is full it does not notice him.

#include <vector>

#include "engine/base/Event.h"
#include "engine/physics/ContactListener.h"
#include "engine/scene/SceneObject.h"
#include "game/common/actors/Observable.h"

namespace Veskar::Mirel::Game {
class DroppableController;
}
namespace Veskar::Mirel::Game::Drops::Data {
struct SquadDropData;
}

namespace Veskar::Mirel::Game::Squads {

class SquadService;
struct TrooperData;

class SquadZoneSpawner final : public Component, public IContactListener, public IObserver<DestroyObserverParams> {
public:
    /// A beacon offers these kinds, never none. Whoever listens lets the player pick one for `SpawnTrooper`.
    static Event<const std::vector<TrooperData*>&>& OnSquadObtained();

    /// The droppable is of its own object.
    void Initialize(SquadService& squadService, DroppableController& droppable, const Drops::Data::SquadDropData& data);

    void OnContactEntered(Collider& other) override;
    void OnContactLeft(Collider& other) override;
    void OnFrame() override;
    /// It returns to its pool, perhaps from under the hero's feet.
    void OnNext(const DestroyObserverParams&) override { Reset(); }
    void OnDestroyed() override { Reset(); }

private:
    bool Notices(const Collider& other) const;
    /// As if the hero had never come.
    void Reset();
    void CallTrooper();
    void TriggerSquadSelector(int amount) const;

    Ref<SquadService> _squadService;
    DroppableController* _droppableController = nullptr;
    const Drops::Data::SquadDropData* _squadData = nullptr;
    LayerMask _playerLayer;
    Ref<SceneObject> _ring;  // shown while he stands inside
    float _timer = 0;
    bool _insideZone = false;

    ORVANE_MEMBERS(SquadZoneSpawner, ())
};

}  // namespace Veskar::Mirel::Game::Squads

namespace Veskar::Mirel::Game {
using Squads::SquadZoneSpawner;
}
