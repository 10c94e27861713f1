#pragma once

#include "game/arena/squad/SquadService.h"
#include "game/arena/troopers/TrooperData.h"
#include "game/combat/damage/DamageReceiver.h"
#include "tests/support/arena/TestArena.h"
#include "tests/support/game/SilentAudio.h"

namespace Veskar::Mirel::Game::Squads {

/// The shipped troopers, unarmed and without abilities, around a hero who sets off triggers. Kinds go by the names of
/// their assets, and all are unlocked.
class SquadWorld : public GameplaySequencing::TestArena, public ISquadTelemetry, public testing::Test {
public:
    SquadWorld();

    /// Makes the squad, and plays an arena whose timeline lays these beacons on the x axis at once.
    void Begin(const std::vector<std::pair<std::string, int>>& beacons = {});
    /// He is still in the air. The first call begins the run.
    TrooperController& Call(const std::string& kind);
    TrooperController& Land(const std::string& kind);
    /// A thorn that stands still and has 1,000 health.
    DamageReceiver& AddEnemy(Vector3 position);

    static TrooperData& Kind(const std::string& kind) { return *Assets::Load<TrooperData>("Data/Squads/" + kind); }
    static Vector3 PlaceOf(const Component& thing) { return thing.GetTransform().Position(); }
    static void Hurt(TrooperController& trooper, float damage = 1e6f);
    bool IsTarget(const TrooperController& trooper) const;
    /// All that switches with him is on; a failure when only some of it is.
    bool Fights(const TrooperController& trooper) const;

    void TrackSquadMemberSelected(std::string_view name) override { Selected.emplace_back(name); }
    void TrackSquadMemberActiveTime(std::string_view, float seconds) override { ActiveTimes.push_back(seconds); }

    SilentAudio Audio;
    IIndicatorService* Indicators = nullptr;
    std::optional<SquadService> Crew;
    std::vector<std::string> Selected;
    std::vector<float> ActiveTimes;

private:
    Stat _enemyHealth = 1000;
};

}  // namespace Veskar::Mirel::Game::Squads
