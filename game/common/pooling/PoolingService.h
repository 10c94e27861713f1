#pragma once

// The pools of one arena. It spreads making them over the two seconds in which the arena starts, grows them to their
// target sizes while a screen pauses the game, and in between builds only when a pool runs dry. It never destroys an
// item: they go with the scene.

#include <deque>
#include <memory>
#include <optional>
#include <unordered_map>
#include <unordered_set>

#include "game/common/pooling/IPoolingConfig.h"
#include "game/common/pooling/IPoolingService.h"
#include "game/common/pooling/PoolItemBuilder.h"

namespace Veskar::Mirel::Game::Services {
class TimeScaleService;
}

namespace Veskar::Mirel::Services {

class PoolingService : public IPoolingService, public Framework::Service::IUpdateSubscriber, public Referable {
public:
    void Set(std::shared_ptr<const Config::IPoolingConfig> poolingConfig,
             std::shared_ptr<Pooling::IPoolItemBuilder> poolItemBuilder,
             Game::Services::TimeScaleService& timeScaleService);
    void Initialise();
    /// Makes those that are still missing at once, where there is no start to spread the work over.
    void CreateAllPools();
    void Update() override;

    /// Every configured pool exists.
    bool IsReady() const { return _isReady; }

protected:
    Pooling::IPoolItem* GetItem(Pooling::IPoolData* data) override;

private:
    struct Growth {
        Pooling::IPoolData* Data;
        std::uint32_t Count;
    };

    void PlanGrowth();
    void CreateNextPool();
    void GrowInPause();
    Pooling::IPool& CreatePool(Pooling::IPoolData* data, const Config::PoolBehaviour& behaviour);
    void GrowPool(Pooling::IPool& pool, Pooling::IPoolData* data, std::uint32_t count);

    std::shared_ptr<const Config::IPoolingConfig> _poolingConfig;
    std::shared_ptr<Pooling::IPoolItemBuilder> _poolItemBuilder;
    std::unordered_map<const Pooling::IPoolData*, std::unique_ptr<Pooling::IPool>> _poolsDictionary;
    std::unordered_set<const Pooling::IPoolData*> _unbuildable;  // the builder has said why, and is not asked again
    std::deque<Pooling::IPoolData*> _initialPoolSpawnQueue;
    std::deque<Growth> _growPoolQueue;
    bool _isReady = false;
    float _currentSpawnDelay = 0;
    float _nextStartSpawnDelay = 0;
    std::optional<float> _currentPauseDelaySpawn;  // none while no screen pauses the game
};

}  // namespace Veskar::Mirel::Services
