#pragma once

// Follows one objective through its life. Its place is chosen when the phase is made, and it rises there in the first
// update in which the hero is not in its way. He has a while to reach it, and then a while to meet it, during which it
// runs an enemy timeline of its own and may hold that of the arena. It ends with rewards, or without them when the time
// runs out or the hero goes too far away.

#include <memory>
#include <vector>

#include "game/arena/objectives/Objective.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/arena/timeline/data/PhaseData.h"
#include "game/arena/timeline/phases/EnemyPhase.h"
#include "game/combat/drops/DropPicker.h"

namespace Veskar::Mirel::Game::Indicator {
class ObjectiveIndicatorDisplay;
}

namespace Veskar::Mirel::Game::GameplaySequencing {

class ObjectivePhase final : public IArenaPhase {
public:
    static constexpr float YPosition = 0.05f;  // of the circle, and of rewards around the hero
    static constexpr float WallMargin = 4;     // from the middle of a goal that is placed by the hero
    static constexpr float RisingRoom = 2.5f;  // between its middle and the hero, whom it would wall in
    static constexpr float DropDistance = 3;   // from their slot, for rewards that share one
    static constexpr const char* SpawnOriginSlot = "RewardSlot01";

    /// Throws when the pool has no such objective to give, and then leaves nothing behind.
    ObjectivePhase(const ObjectivePhaseData& data, ObjectiveData& objectiveData, const PhaseSetting& setting,
                   Enemies::ICullingRequester* culling);

    bool IsCompleted() const override { return _isCompleted; }
    bool PauseRequested() const override { return _isActive && _data.ShouldPausePhasesSequencer; }
    bool ClearEnemiesRequested() const override { return _data.DestroyAllEnemiesOnActivation; }
    /// The hero has reached it. That stays so after its end.
    bool IsActive() const { return _isActive; }

    void OnUpdate(float deltaTime) override;
    void OnDropped() override;

private:
    Vector3 ChoosePosition() const;
    void ShowIndicators();
    void RemoveAreaIndicator();
    bool IsLost(float distance) const;

    void Spawn();
    void Activate();
    void ShowActivationMessage() const;
    void UpdateActive(float deltaTime);
    void StartItem(const ObjectiveSequenceItem& item);
    Ref<Transform> SpawnOrigin(const ObjectiveSequenceItem& item);

    void Complete();
    void Lose();
    void End();
    void DropRewards();
    Vector3 DropPosition(const PositionDrop& drop, int index, bool sharesSlot);

    const ObjectivePhaseData& _data;
    ObjectiveData& _objectiveData;
    const PhaseSetting& _setting;
    Enemies::ICullingRequester* _culling;

    Vector3 _position;
    Ref<Objective> _objective;
    Ref<ObjectiveAreaIndicator> _areaIndicator;
    Ref<Indicator::ObjectiveIndicatorDisplay> _indicatorDisplay;

    std::vector<std::unique_ptr<EnemyPhase>> _activePhases;
    std::size_t _index = 0;     // of the item of its own timeline that starts next
    float _timer = 0;           // seconds since it rose
    float _objectiveTimer = 0;  // since the hero reached it
    bool _objectiveSpawned = false;
    bool _isActive = false;
    bool _isCompleted = false;
    bool _hasMissedOriginSlot = false;
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
