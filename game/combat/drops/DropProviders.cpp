/*
 * Copies a drop's template into the scene and fits the copy out for its kind: a pick-up gets its
 * effect, reveal animation and sounds, a crate gets health and observers of its destruction, a
 * beacon is handed to the squad. When a crate breaks, its observer draws the content by chance,
 * spawns it through a spawner of its own and sends it flying, then returns the crate. A template
 * that cannot be loaded gives null, before anything is attached.
 */
#include "game/combat/drops/DropProviders.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "game/combat/drops/DropPicker.h"
#include "game/combat/drops/DropRevealAnimationController.h"
#include "game/combat/feedback/AudioObservers.h"
#include "game/common/effects/VfxTrigger.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game {

namespace {

using Drops::Data::BreakableDropData;

template <class Controller>
Controller* CopyTemplate(const DropData& data, Vector3 position) {
    // Loading by the controller's type makes a path without a fitting template end in null here.
    const auto* original = Assets::Load<Controller>(data.PrefabPath);
    if (!original) return nullptr;
    SceneObject& copy = Instantiate(original->GetObject(), {.Position = position, .Rotation = Quaternion{}});
    return copy.GetComponent<Controller>();
}

void SoundSpawns(DroppableController& drop, const DropData& data, Framework::Audio::IAudioService* audioService) {
    if (data.PlaySfxOnSpawn)
        drop.SpawnObservers().Subscribe(std::make_shared<AudioSpawnObserver>(audioService, data.SpawnSfx));
}

class BreakableObjectDestroyObserver final : public IObserver<DestroyObserverParams> {
public:
    BreakableObjectDestroyObserver(const BreakableDropData& data, DroppableController& crate,
                                   const DropSpawner& dropSpawner)
        : _data(data),
          _breakableObject(crate),
          _dropSpawner(dropSpawner),
          _destroyVfx(Assets::Load<Template>(data.DestroyVfxPath)) {}

    void OnNext(const DestroyObserverParams&) override {
        // A crate that has already gone back must not burst or throw out its content again.
        if (_breakableObject.IsFree()) return;
        const Vector3 position = _breakableObject.GetTransform().Position();
        // With chances of 0.5 and 0.25, a roll of 0.4 takes the first entry, 0.6 the second as the
        // sum reaches 0.75, and 0.9 leaves the crate empty.
        if (const auto* content = Drops::FirstReaching(_data.Drops, _random.NextDouble()))
            Reveal(content->CollectData, position);
        if (_destroyVfx) VfxTrigger::Play(*_destroyVfx, {.Position = position});
        _breakableObject.Return();
    }

private:
    void Reveal(CollectData* content, Vector3 start) {
        DroppableController* drop = _dropSpawner.Spawn(content, start);
        // CollectableProvider adds this component to its pick-ups; a drop without it stays where
        // the crate stood.
        auto* reveal = drop ? drop->GetComponent<DropRevealAnimationController>() : nullptr;
        if (!reveal) return;

        const Vector3 target = DropSpawner::PlaceAround(start, _data.MinDistance, _data.MaxDistance);
        reveal->CurveLerp(_data.DropRevealVerticalMovementCurve, _data.DropRevealScaleCurve, _data.DropRevealDuration,
                          start, _dropSpawner.PlaceFor(target), _data.DropRevealAnimationSpeed);
    }

    const BreakableDropData& _data;
    DroppableController& _breakableObject;  // its receiver owns the observer
    // A copy, so that the observer does not depend on how long the caller's spawner lives.
    DropSpawner _dropSpawner;
    const Template* _destroyVfx;
    RandomGenerator _random;
};

}  // namespace

CollectableController* CollectableProvider::Spawn(Vector3 position) {
    auto* pickUp = CopyTemplate<CollectableController>(_collectData, position);
    if (!pickUp) return nullptr;

    // The pick-up takes a share in this provider, which is also its effect. DropBuilder's own
    // pointer ends with the call to Spawn, so a plain pointer here could be left dangling.
    pickUp->Initialise(shared_from_this(), pickUp->GetObject().AddComponent<DropRevealAnimationController>());
    SoundSpawns(*pickUp, _collectData, _audioService);
    if (_collectData.PlaySfxOnCollect) {
        pickUp->CollectObservers().Subscribe(
            std::make_shared<AudioCollectObserver>(_audioService, _collectData.CollectSfx));
    }
    return pickUp;
}

DroppableController* BreakableObjectProvider::Spawn(Vector3 position) {
    auto* crate = CopyTemplate<DroppableController>(_breakableDropData, position);
    if (!crate) return nullptr;

    auto& receiver = crate->GetObject().AddComponent<DamageReceiver>();
    receiver.SetMaxHealth(_breakableDropData.Health);
    // The observer gets the data and the spawner rather than this provider, which may be gone by
    // the time the crate breaks.
    receiver.DestroyObservers().Subscribe(
        std::make_shared<BreakableObjectDestroyObserver>(_breakableDropData, *crate, _dropSpawner));
    receiver.DestroyObservers().Subscribe(
        std::make_shared<AudioDestroyObserver>(_audioService, _breakableDropData.DestroyCrateSfx));
    crate->InitialiseDamageReceiver(receiver);
    return crate;
}

DroppableController* SquadDropProvider::Spawn(Vector3 position) {
    auto* beacon = CopyTemplate<DroppableController>(_squadDropData, position);
    if (!beacon) return nullptr;

    SoundSpawns(*beacon, _squadDropData, _audioService);
    // The data goes along with the beacon, as nothing here stores its duration or trooper on the
    // object.
    if (_squadService) _squadService->AddBeaconZone(*beacon, _squadDropData);
    return beacon;
}

}  // namespace Veskar::Mirel::Game
