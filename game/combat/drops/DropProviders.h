#pragma once

// A provider makes the objects of one drop for its pool. That of a pick-up is also its effect, and lives as long as
// the objects it has made. Without an audio service drops are silent.

#include <memory>

#include "game/combat/drops/CollectableController.h"
#include "game/combat/drops/DropSpawner.h"
#include "game/combat/drops/ISquadProvider.h"

namespace Veskar::Framework::Audio {
struct IAudioService;
}

namespace Veskar::Mirel::Game {

struct IDroppableProvider {
    virtual ~IDroppableProvider() = default;
    /// Null when the data names no template that fits.
    virtual DroppableController* Spawn(Vector3 position) = 0;
};

/// The base of the pick-ups' providers. To spawn, it must be held by a `shared_ptr`.
class CollectableProvider : public ICollectableProvider,
                            public IDroppableProvider,
                            public std::enable_shared_from_this<CollectableProvider> {
public:
    CollectableProvider(const CollectData& data, Framework::Audio::IAudioService* audioService)
        : _collectData(data), _audioService(audioService) {}

    const CollectData& GetCollectData() const final { return _collectData; }
    CollectableController* Spawn(Vector3 position) override;

private:
    const CollectData& _collectData;
    Framework::Audio::IAudioService* _audioService;
};

/// Makes crates. One that breaks may throw out a pick-up, bursts, and goes back to its pool.
class BreakableObjectProvider final : public IDroppableProvider {
public:
    BreakableObjectProvider(const Drops::Data::BreakableDropData& data, const DropSpawner& dropSpawner,
                            Framework::Audio::IAudioService* audioService)
        : _breakableDropData(data), _dropSpawner(dropSpawner), _audioService(audioService) {}

    DroppableController* Spawn(Vector3 position) override;

private:
    const Drops::Data::BreakableDropData& _breakableDropData;
    DropSpawner _dropSpawner;
    Framework::Audio::IAudioService* _audioService;
};

/// Makes beacons. Without a squad they call nobody.
class SquadDropProvider final : public IDroppableProvider {
public:
    SquadDropProvider(const Drops::Data::SquadDropData& data, ISquadProvider* squadService,
                      Framework::Audio::IAudioService* audioService)
        : _squadDropData(data), _squadService(squadService), _audioService(audioService) {}

    DroppableController* Spawn(Vector3 position) override;

private:
    const Drops::Data::SquadDropData& _squadDropData;
    ISquadProvider* _squadService;
    Framework::Audio::IAudioService* _audioService;
};

}  // namespace Veskar::Mirel::Game
