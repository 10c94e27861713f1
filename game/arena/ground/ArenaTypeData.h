#pragma once

// The lie of an arena: its ground, its camera and its walls, within which enemies, goals and drops have their places.

#include <memory>

#include "engine/base/Bounds.h"
#include "game/arena/ground/ChunkControllerData.h"
#include "game/common/view/Axis.h"
#include "game/common/view/Fov.h"
#include "game/common/view/Walls.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

struct IArenaTypeData {
    virtual ~IArenaTypeData() = default;

    std::shared_ptr<IFovData> FovData;
    Axis AxisLock = Axis::None;
    Vector2 EnemyPersistenceOffset;  ///< how far beyond the view enemies stay alive

    virtual const IChunkControllerData* ChunkControllerData() const = 0;
    virtual Walls GetWalls() const { return {}; }

    ORVANE_MEMBERS(IArenaTypeData, (), FovData, AxisLock, EnemyPersistenceOffset)
};

/// An arena that has edges.
struct ICulledArenaTypeData : IArenaTypeData {
    Axis CullingLock = Axis::None;  ///< counts in a vertical arena only
    Bounds EnvironmentBounds;

    Walls GetWalls() const override { return Walls(EnvironmentBounds); }

    ORVANE_MEMBERS(ICulledArenaTypeData, (IArenaTypeData), CullingLock, EnvironmentBounds)
};

/// Random ground in all directions.
struct InfiniteArenaTypeData final : IArenaTypeData {
    ChunkSystem::RandomChunkControllerData* ChunkData = nullptr;

    const IChunkControllerData* ChunkControllerData() const override { return ChunkData; }

    ORVANE_MEMBERS(InfiniteArenaTypeData, (IArenaTypeData), ChunkData)
};

/// A closed field.
struct ConfinedArenaTypeData final : ICulledArenaTypeData {
    ChunkSystem::CustomChunkControllerData* ChunkData = nullptr;
    Vector2 EnvironmentEdgeOffset{5, 5};

    const IChunkControllerData* ChunkControllerData() const override { return ChunkData; }

    ORVANE_MEMBERS(ConfinedArenaTypeData, (ICulledArenaTypeData), ChunkData, EnvironmentEdgeOffset)
};

/// A corridor that scrolls along one axis.
struct VerticalArenaTypeData final : ICulledArenaTypeData {
    ChunkSystem::RandomChunkControllerData* ChunkData = nullptr;
    Bounds EnvironmentalBounceBounds;  ///< the corridor of the view

    const IChunkControllerData* ChunkControllerData() const override { return ChunkData; }
    /// Beside it only, whatever length it has.
    Walls GetWalls() const override {
        const Vector3 across{CullingLock == Axis::Y ? 0.f : 1, 1, CullingLock == Axis::X ? 0.f : 1};
        return Walls({EnvironmentBounds.Centre, Scaled(EnvironmentBounds.Extents, across)});
    }

    ORVANE_MEMBERS(VerticalArenaTypeData, (ICulledArenaTypeData), ChunkData, EnvironmentalBounceBounds)
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing

namespace Veskar::Mirel::Game {
using GameplaySequencing::ConfinedArenaTypeData;
using GameplaySequencing::IArenaTypeData;
using GameplaySequencing::ICulledArenaTypeData;
using GameplaySequencing::InfiniteArenaTypeData;
using GameplaySequencing::VerticalArenaTypeData;
}  // namespace Veskar::Mirel::Game
