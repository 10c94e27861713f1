#pragma once

// The sounds of an actor's life. Without a service or without a sound an observer is silent; the service must outlive
// it.

#include "game/combat/damage/DamageReceiver.h"
#include "game/common/actors/Observable.h"
#include "player/audio/IAudioService.h"

namespace Veskar::Mirel::Game {

/// Plays at every notice.
template <class Params>
class AudioObserver : public IObserver<Params> {
public:
    AudioObserver(Framework::Audio::IAudioService* audioService, Framework::Audio::IAudioData* audioData)
        : _audioService(audioService), _audioData(audioData) {}

    void OnNext(const Params&) override {
        if (_audioService && _audioData) _audioService->Play(_audioData);
    }

private:
    Framework::Audio::IAudioService* _audioService;
    Framework::Audio::IAudioData* _audioData;
};

using AudioDamageHitObserver = AudioObserver<DamageObserverParams>;
using AudioDestroyObserver = AudioObserver<DestroyObserverParams>;
using AudioSpawnObserver = AudioObserver<SpawnObserverParams>;
using AudioCollectObserver = AudioObserver<CollectObserverParams>;

/// Plays at each hit or healing that leaves no more than the share `triggerValue` of the health.
class AudioLowHealthObserver final : public AudioDamageHitObserver {
public:
    AudioLowHealthObserver(Framework::Audio::IAudioService* audioService, Framework::Audio::IAudioData* audioData,
                           float triggerValue, Ref<IHealthProvider> healthProvider)
        : AudioObserver(audioService, audioData), _triggerValue(triggerValue), _healthProvider(healthProvider) {}

    void OnNext(const DamageObserverParams& hit) override {
        if (_healthProvider && _healthProvider->Health() / _healthProvider->MaxHealth() <= _triggerValue)
            AudioObserver::OnNext(hit);
    }

private:
    float _triggerValue;
    Ref<IHealthProvider> _healthProvider;
};

}  // namespace Veskar::Mirel::Game
