#pragma once

// Plays one run of an arena. It keeps the run's clock, which moves once a physics step, starts the items of the
// timeline as their times pass, drives their phases, culling and the drop timeline, and ends the run at the win time.
// An objective may hold the clock: then nothing but that objective's phase goes on.
//
// The scene keeps it disabled, calls `Initialise`, and enables it.

#include <deque>
#include <memory>
#include <vector>

#include "game/arena/timeline/phases/IArenaPhase.h"
#include "game/common/stats/StatModifier.h"
#include "game/common/variables/Variables.h"
#include "game/common/view/ViewBoundsController.h"

namespace Veskar::Mirel::Game {
class Player;
}
namespace Veskar::Mirel::Game::Components::Objectives {
class ObjectiveProgressView;
}
namespace Veskar::Mirel::Game::Enemies {
class CullingController;
class Enemy;
struct EnemyData;
}  // namespace Veskar::Mirel::Game::Enemies
namespace Veskar::Mirel::Game::Drops::Builder {
class DropSpawner;
}

namespace Veskar::Mirel::Game::GameplaySequencing {

class DropSequencer;
struct ArenaData;
struct ArenaRun;
struct GameplaySequenceItem;
struct IArenaPhaseData;
struct PhaseSetting;
struct SequenceModifier;

struct IArenaTimerProvider {
    virtual ~IArenaTimerProvider() = default;
    virtual float Timer() const = 0;
};

class GameplaySequencer final : public Component, public IArenaTimerProvider {
public:
    /// A run that begins at a later item begins so many seconds before it.
    static constexpr float MockTimerOffset = 1;

    GameplaySequencer();
    ~GameplaySequencer() override;

    /// For a scene that is put together in code; otherwise these are authored. The last may be null.
    void Connect(Ref<ViewBoundsController> viewBoundsController, Core::Template::Joystick::InputVariable* inputVariable,
                 Variables::FloatVariable* arenaTimer, Ref<Player> player,
                 Ref<Components::Objectives::ObjectiveProgressView> objectiveProgressView);
    /// Applies the arena's stat modifiers, which nobody here takes off again.
    void Initialise(const ArenaRun& run);

    /// Seconds; 0 again from the outro on.
    float Timer() const override { return _timer; }
    /// The timer, except that a won run has lasted its win time.
    float SecondsSurvived() const;
    bool IsObjectivePhaseActive() const;

    static void ApplyStatModifiers(const std::vector<Stats::StatModifier>& modifiers);
    static void RemoveStatModification(const std::vector<Stats::StatModifier>& modifiers);

    /// For testers.
    bool IsInitialised() const { return _setting != nullptr; }
    /// The item that started last. Before the first they are -1 and null.
    int CurrentSequenceIndex() const { return _currentSequenceItem ? _index - 1 : -1; }
    const GameplaySequenceItem* CurrentSequenceItem() const { return _currentSequenceItem; }
    void DebugWinViaTimer();
    void SpawnEnemy(Enemies::EnemyData& enemyData, float distFromPlayer);

    void OnStart() override;
    void OnPhysicsStep() override;
    void OnFrame() override;

    /// Once in a run, with true, a step after the win time.
    static Event<bool>& OnArenaOutro();
    /// Index, arena time, the item before (null for the first), and the item that starts.
    Event<int, float, const GameplaySequenceItem*, const GameplaySequenceItem&> OnArenaSequenceSpawned;

private:
    ArenaData& Arena() const;
    GameplaySequenceItem* NextItem() const;
    void HandleCompletedPhases();
    void CheckHold();
    void Advance(float deltaTime);
    void StartNextItemIfDue();
    void ReportProgress(float timestamp);
    void SwitchSequenceModifiers(int index);
    void StartPhases(const GameplaySequenceItem& item);
    bool StartPhase(const IArenaPhaseData* data, float timestamp);
    void EndEnemyPhases();
    void DestroyAllEnemies();
    void ShowOutro();

    Ref<ViewBoundsController> _viewBoundsController;
    Core::Template::Joystick::InputVariable* _inputVariable = nullptr;
    Variables::FloatVariable* _arenaTimer = nullptr;
    Ref<Player> _player;
    Ref<Components::Objectives::ObjectiveProgressView> _objectiveProgressView;

    std::unique_ptr<Drops::Builder::DropSpawner> _dropSpawner;
    std::unique_ptr<PhaseSetting> _setting;         // null until it is initialised
    std::unique_ptr<DropSequencer> _dropSequencer;  // null in an arena without a drop timeline

    float _timer = 0;
    int _index = 0;  // of the item that starts next
    GameplaySequenceItem* _currentSequenceItem = nullptr;
    std::vector<std::unique_ptr<Enemies::CullingController>> _cullingControllers;  // they outlive their phases
    std::vector<std::unique_ptr<IArenaPhase>> _activePhases;
    std::vector<const SequenceModifier*> _appliedModifiers;
    std::deque<Ref<Enemies::Enemy>> _doomedEnemies;  // each handle ends with the life in which it was queued
    int _nextLogTime = 0;
    bool _isPaused = false;
    bool _arenaCompleted = false;
    bool _showingOutro = false;

    ORVANE_MEMBERS(GameplaySequencer, (), _viewBoundsController, _inputVariable, _arenaTimer, _player,
                   _objectiveProgressView)
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing

namespace Veskar::Mirel::Game {
using GameplaySequencing::GameplaySequencer;
}
