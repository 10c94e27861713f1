#include "game/arena/timeline/phases/ObjectivePhase.h"

#include <algorithm>
#include <limits>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/objectives/ObjectiveProgressView.h"
#include "game/arena/timeline/phases/PhaseFactory.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/common/indicators/IndicatorDisplay.h"
#include "game/common/utils/VectorUtils.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

using Mirel::Utils::VectorUtils;

ObjectivePhase::ObjectivePhase(const ObjectivePhaseData& data, ObjectiveData& objectiveData,
                               const PhaseSetting& setting, Enemies::ICullingRequester* culling)
    : _data(data),
      _objectiveData(objectiveData),
      _setting(setting),
      _culling(culling),
      _objective(setting.Pooling->Get<Objective>(&objectiveData)) {
    if (!_objective) throw InvalidOperationError(Format("The objective {0} cannot be had", objectiveData.Name()));

    _position = ChoosePosition();
    if (_setting.Telemetry) _setting.Telemetry->TrackObjectiveSpawned();
}

Vector3 ObjectivePhase::ChoosePosition() const {
    switch (_data.PositionSourceType) {
        case PositionSourceType::Origin: {
            const Vector3 hero = _setting.Player ? _setting.Player->Position() : Vector3{};
            return _setting.ViewBounds.GetWalls().Keep(hero + _data.Offset, WallMargin);
        }
        case PositionSourceType::World: return _data.Position;
        case PositionSourceType::Slot:
            return _setting.Chunks ? _setting.Chunks->GetEmptyChunk(_data.MinDistance) : Vector3{};
    }
    return {};
}

void ObjectivePhase::ShowIndicators() {
    const Template* area = Assets::Load<Template>(_objectiveData.AreaIndicatorPath);
    if (area && area->GetComponent<ObjectiveAreaIndicator>()) {
        const Placement flatOnTheGround{.Position = _position.WithY(YPosition),
                                        .Rotation = Quaternion::Euler(90, 0, 0)};
        _areaIndicator = area->Instantiate(flatOnTheGround).GetComponent<ObjectiveAreaIndicator>();
        _areaIndicator->Initialise(_objectiveData.ActivationDistance);
    } else {
        Log::Error("Wrong path for the objective's area indicator: " + _objectiveData.AreaIndicatorPath);
    }

    if (!_setting.Indicators) return;
    _indicatorDisplay = _setting.Indicators->TrackIndicator<Indicator::ObjectiveIndicatorDisplay>(
        *_objective, {}, true, std::numeric_limits<float>::max());
    if (_indicatorDisplay) _indicatorDisplay->Set(_objectiveData.ActivatedIndicatorIcon, _objectiveData.ReachDuration);
}

void ObjectivePhase::RemoveAreaIndicator() {
    if (const Ref indicator = std::exchange(_areaIndicator, nullptr)) indicator->Dispose();
}

void ObjectivePhase::OnUpdate(float deltaTime) {
    if (!_setting.Player || _isCompleted) return;
    if (!_objective) return End();

    const float distance = Distance(_setting.Player->Position(), _position);
    if (!_objectiveSpawned && distance < RisingRoom) return;

    _timer += deltaTime;
    if (_objective->IsCompleted()) return Complete();
    if (IsLost(distance)) return Lose();

    if (!_objectiveSpawned)
        Spawn();
    else if (!_isActive && distance <= _objectiveData.ActivationDistance)
        Activate();
    if (_isActive) UpdateActive(deltaTime);
}

void ObjectivePhase::OnDropped() {
    if (!_isCompleted) Lose();
}

bool ObjectivePhase::IsLost(float distance) const {
    if (distance >= _objectiveData.FailureDistance) return true;
    return _isActive ? _objectiveTimer >= _objectiveData.Duration : _timer >= _objectiveData.ReachDuration;
}

void ObjectivePhase::Spawn() {
    _objectiveSpawned = true;
    _setting.Toasts->ShowToast(_objectiveData.SpawnToastData);
    _objective->Initialise(_setting.ProgressView.Get(), _position, *_setting.Pooling);
    if (_setting.Actions) _setting.Actions->RequestSpawn(_objective->ActionSlots());
    ShowIndicators();
}

void ObjectivePhase::Activate() {
    _isActive = true;
    if (_indicatorDisplay) _indicatorDisplay->Activate();
    ShowActivationMessage();
    RemoveAreaIndicator();
    if (_setting.Telemetry) _setting.Telemetry->TrackObjectiveAttempted();
    _objective->DoStart();
}

void ObjectivePhase::ShowActivationMessage() const {
    SceneObject* parent = _setting.ToastParent ? _setting.ToastParent->GetToastParent() : nullptr;
    if (!parent) return;

    const ObjectiveMessageData& message = _objectiveData.ActivationObjectiveMessageData;
    const Template* view = Assets::Load<Template>(message.ToastPath);
    if (!view || !view->GetComponent<IObjectiveMessageDisplay>())
        return Log::Error("Wrong path for Objective Toast UI: " + message.ToastPath);

    SceneObject& toast = view->Instantiate(parent);
    toast.GetComponent<IObjectiveMessageDisplay>()->Initialise(message);
    toast.DestroyAfter(message.Duration);
}

void ObjectivePhase::UpdateActive(float deltaTime) {
    const float timeBefore = std::exchange(_objectiveTimer, _objectiveTimer + deltaTime);
    _objective->OnUpdate(_objectiveTimer);

    std::erase_if(_activePhases, [](const auto& phase) { return phase->IsCompleted(); });
    const std::vector<ObjectiveSequenceItem>& sequence = _objectiveData.Sequence;
    if (_index < sequence.size() && timeBefore > sequence[_index].Timestamp)
        Guarded([&] { StartItem(sequence[_index++]); });
    UpdatePhases(_activePhases, deltaTime);
}

void ObjectivePhase::StartItem(const ObjectiveSequenceItem& item) {
    if (item.DestroyAllEnemiesOnPhaseStart) {
        for (const Ref<Enemy>& enemy : _setting.Enemies->FindInPlay())
            if (enemy) enemy->GetDamageReceiver().Destroy();
    }
    for (const auto& data : item.Spawns)
        _activePhases.push_back(
            PhaseFactory::GetEnemyPhase(data.get(), {_setting, SpawnOrigin(item), item.Timestamp, _culling}));
}

Ref<Transform> ObjectivePhase::SpawnOrigin(const ObjectiveSequenceItem& item) {
    if (!item.UseObjectiveAsSpawnOrigin) return _setting.Player;

    const Ref<RewardSlot>* slot = _objective->RewardSlotsDictionary().Find(SpawnOriginSlot);
    if (slot && *slot) return (*slot)->GetTransform();

    if (!std::exchange(_hasMissedOriginSlot, true)) {
        Log::Error(Format("[Objective Phase] {0} has no {1}, spawning enemies around the player", _objectiveData.Name(),
                          SpawnOriginSlot));
    }
    return _setting.Player;
}

void ObjectivePhase::End() {
    _isCompleted = true;
    RemoveAreaIndicator();
    if (_objective && _setting.Indicators) _setting.Indicators->UntrackIndicator(*_objective);
}

void ObjectivePhase::Complete() {
    End();
    _objective->DoComplete();
    _setting.Toasts->ShowToast(_objectiveData.SuccessToastData);
    if (_setting.Telemetry) _setting.Telemetry->TrackObjectiveCompleted(_objectiveData.ObjectiveName, _objectiveTimer);
    DropRewards();
}

void ObjectivePhase::Lose() {
    End();
    _setting.Toasts->ShowToast(_objectiveData.FailToastData);
    // Slots are known by their place, and one that was never put in its place has been offered to nobody.
    if (_objectiveSpawned && _setting.Actions) _setting.Actions->RequestRemove(_objective->ActionSlots());
    if (_isActive)
        _objective->DoFail();
    else
        _objective->DoRemove();
}

void ObjectivePhase::DropRewards() {
    std::vector<const PositionDrop*> picked;
    DropPicker().GetRandomDrop(_objectiveData.Drops, [&](const PositionDrop& drop) { picked.push_back(&drop); });

    for (int index = 0; index < std::ssize(picked); ++index) {
        const PositionDrop& drop = *picked[index];
        const bool sharesSlot = std::ranges::count(picked, drop.ID, &PositionDrop::ID) > 1;
        if (drop.Drop) _setting.Drops.Spawn(drop.Drop, DropPosition(drop, index, sharesSlot));
    }
}

Vector3 ObjectivePhase::DropPosition(const PositionDrop& drop, int index, bool sharesSlot) {
    const Vector3 player = _setting.Player->Position();
    if (drop.IsSourceFromWorld()) return drop.Position;
    if (drop.IsSourceFromOrigin())
        return IDropSpawner::PlaceAround(player, drop.MinDistance, drop.MaxDistance).WithY(YPosition);

    const IObjective::RewardSlots& slots = _objective->RewardSlotsDictionary();
    if (slots.empty()) {
        Log::Error("[Objective Phase] Reward slots dictionary is null or empty, spawning rewards on player");
        return player;
    }

    // A slot may have gone with the unit that carried it.
    const Ref<RewardSlot> slot = slots.contains(drop.ID) ? slots.at(drop.ID) : slots.begin()->second;
    const Vector3 place = slot ? slot->GetTransform().Position() : _position;
    return sharesSlot ? VectorUtils::GetLocalVectorsByDistance(index, DropDistance, place) : place;
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
