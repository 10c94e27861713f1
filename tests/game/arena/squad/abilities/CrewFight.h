#pragma once

#include "game/arena/actions/CoverSlot.h"
#include "game/arena/actions/Progressable.h"
#include "game/arena/actions/Turret.h"
#include "game/arena/squad/SquadService.h"
#include "game/combat/drops/ICollectable.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "tests/support/AccountWorld.h"
#include "tests/support/arena/TestArena.h"
#include "tests/support/game/KeptEvents.h"

namespace Veskar::Mirel::Game::Squads {

/// The shipped troopers on an empty field, with the pools that a run would have. They go by the names of their assets.
class CrewFight : public GameplaySequencing::TestArena {
public:
    /// An enemy that stands still and never falls.
    struct Post final : IObserver<DamageObserverParams> {
        void OnNext(const DamageObserverParams& hit) override { Hits.push_back(hit.Damage); }
        std::vector<float> Hits;
    };

    /// The player has won every arena, and can afford anything.
    CrewFight();

    /// Before anybody is called.
    void BuyLevels(const std::string& kind, int levels);
    /// He has landed when it returns. The first call begins the run.
    TrooperController& Call(const std::string& kind);
    void Begin();

    const Post& AddPost(Vector3 position);
    Enemy& AddCrab(Vector3 position);
    CoverSlot& AddCover(Vector3 position);
    /// False once it has left the arena.
    Ref<ICollectable> AddDrop(const std::string& drop, Vector3 position);
    /// False once it is back in its pool.
    Ref<Interactables::ActionItem> AddAction(const std::string& action, Vector3 position);
    /// An objective is being fought for the next ten seconds.
    void ReachObjective();

    static TrooperData& Kind(const std::string& kind) { return *Assets::Load<TrooperData>("Data/Squads/" + kind); }
    static Vector3 PlaceOf(const Component& thing) { return thing.GetTransform().Position(); }
    static int CountLying(const std::string& drop);

    MemoryAccountService Accounts;
    std::optional<SquadUpgradeService> Levels;
    std::optional<SquadService> Crew;

private:
    KeptEvents _events;
    Stat _postHealth = 1e7f;
};

}  // namespace Veskar::Mirel::Game::Squads
