/*
 * Lets a test spawn real drops from pools without a whole arena. The constructor registers every
 * drop found in the data folder and sets the pools going, `Fill` runs frames until they are ready,
 * and only then should `Spawn` be used.
 */
#pragma once

#include "engine/assets/Assets.h"
#include "game/combat/drops/DropBuilder.h"
#include "game/common/pooling/PoolingService.h"
#include "game/common/timescale/TimeScaleService.h"

namespace Veskar::Mirel::Game {

/// Pools for the drops below "Data/Drops", and a spawner that draws on them.
class DropPools {
public:
    explicit DropPools(std::shared_ptr<Drops::Builder::IDropFactory> factory, IIndicatorService* indicators = nullptr)
        : _builder(std::move(factory)), _spawner(_pools, indicators) {
        const auto items = std::make_shared<Mirel::Services::Pooling::PoolItemBuilder>();
        // The builder hands each drop the spawner, and the lambda holds `this`, so the object must
        // stay where it was made.
        items->For<DropData>([this](DropData& data) { return _builder.Build(data, _spawner); });
        const auto config = std::make_shared<Mirel::Services::Config::ListedPoolingConfig>();
        // Each drop gets a default behaviour; one without an entry would not be listed for
        // pooling.
        for (DropData* data : Assets::LoadAll<DropData>("Data/Drops")) config->Behaviours[data] = {};
        _pools.Set(config, items, _timeScale);
        _pools.Initialise();
    }

    /// `runFrame` makes the time pass in which the pools are made.
    template <class RunFrame>
    void Fill(RunFrame runFrame) {
        while (!_pools.IsReady()) runFrame(), _pools.Update();
    }

    template <class Kind = DropData>
    static Kind& DataOf(const std::string& name) {
        return *Ref(Assets::Load<Kind>("Data/Drops/" + name));
    }

    template <class Controller = CollectableController>
    Controller& Spawn(const std::string& name, Vector3 position = {}) {
        return *Ref(As<Controller>(_spawner.Spawn(&DataOf(name), position)));
    }

    DropSpawner& Spawner() { return _spawner; }

private:
    // The order matters: the spawner is built on the pools, so it comes after them and is
    // destroyed before them.
    Services::TimeScaleService _timeScale;
    Mirel::Services::PoolingService _pools;
    DropBuilder _builder;
    DropSpawner _spawner;
};

}  // namespace Veskar::Mirel::Game
