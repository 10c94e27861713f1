#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "game/arena/timeline/ArenaRun.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/arena/troopers/SquadMemberUpgradeState.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/hero/Player.h"
#include "game/combat/setup/CombatServices.h"
#include "game/common/pooling/PoolingService.h"
#include "game/common/timescale/TimeScaleService.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// A real sequencer over real pools, and a hero who stands at the origin, neither shoots nor collects, and is not hurt.
class TestArena : public TestWorld, public ISequenceTelemetry, public Referable {
public:
    TestArena();

    /// An arena with these members. Unless they say otherwise it is endless, is won after 1,000 s, has an empty drop
    /// timeline, and its enemies are 0 a thorn that stands still, 1 the flock and 2 the elite.
    ArenaData& Define(const std::string& members);
    /// `Play` does it for a test that has not.
    void MakePools(const ArenaData& arena);
    void Play(ArenaData& arena);
    void Play(const std::string& members) { Play(Define(members)); }

    void RunSeconds(float seconds);
    void MoveHero(Vector3 position);
    std::vector<Ref<Enemy>> Horde() const { return Combat->EnemiesContainer().FindInPlay(); }
    int HordeSize() const { return static_cast<int>(Horde().size()); }
    static std::vector<DroppableController*> LyingDrops() { return Scenes::FindComponents<DroppableController>(); }

    void LogProgress(int seconds, int, std::uint32_t) override { Heard.push_back(Format("progress {0}", seconds)); }
    void TrackElitePhase() override { Heard.push_back("elite"); }
    void TrackObjectiveSpawned() override { Heard.push_back("objective spawned"); }
    void TrackObjectiveAttempted() override { Heard.push_back("objective attempted"); }
    void TrackObjectiveCompleted(std::string_view name, float) override { Heard.push_back(Format("{0} done", name)); }

    Services::TimeScaleService TimeScale;
    std::shared_ptr<Mirel::Services::PoolingService> Pools = std::make_shared<Mirel::Services::PoolingService>();
    ToastTrigger Toasts;
    Ref<Player> Hero;
    Ref<ViewBoundsController> View;
    std::optional<CombatServices> Combat;
    Ref<GameplaySequencer> Sequencer;
    std::vector<Squads::TrooperUpgrades> Squad;  // those who get pools
    ArenaRun Setting;                            // a test adds to it before it plays

    std::vector<std::string> Heard;
    std::vector<std::string> ShownToasts;
    std::vector<int> StartedItems;

private:
    Core::Template::Joystick::InputVariable& _input;
    int _arenaCount = 0;
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
