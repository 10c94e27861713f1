#pragma once

// The three kinds of ground, as designers describe them. The class of the asset chooses the controller.

#include <optional>
#include <vector>

#include "engine/base/Colour.h"
#include "engine/render/Material.h"
#include "game/arena/ground/ChunkData.h"

namespace Veskar::Mirel::Game::ChunkSystem {

/// Any other value lays out nothing.
enum class ChunkSystemSpawnBehaviour { SpawnEntireMap };
ORVANE_ENUM(ChunkSystemSpawnBehaviour, SpawnEntireMap)

/// What all kinds share: the frame in which their chunks lie.
struct IChunkControllerData : Asset {
    /// The templates of all that may be laid. Some may be null or come twice.
    virtual std::vector<Ref<Chunk>> GetChunks() const { return {}; }

    ChunkSystemSpawnBehaviour SpawnBehaviour = ChunkSystemSpawnBehaviour::SpawnEntireMap;
    Vector3 ChunkRootOffset;
    Vector3 WorldRotation;  ///< degrees
    /// Shows between the marks of the chunks. It becomes the main camera's background, which costs nothing to draw.
    std::optional<Colour> GroundColour;
    /// All grounds share their marks, which are drawn in greys and with this material. It takes on `MarkColour`.
    Material* MarkMaterial = nullptr;
    Colour MarkColour = Colour::White();

    ORVANE_MEMBERS(IChunkControllerData, (Asset), SpawnBehaviour, ChunkRootOffset, WorldRotation, GroundColour,
                   MarkMaterial, MarkColour)
};

/// A grid of random chunks whose paths meet. It is laid once and never grows.
struct RandomChunkControllerData : IChunkControllerData {
    std::vector<Ref<Chunk>> GetChunks() const override {
        return ChunkData ? ChunkData->AllChunks() : std::vector<Ref<Chunk>>();
    }

    int WorldWidth = 0;   ///< columns
    int WorldHeight = 0;  ///< one less than the rows; with both even, a chunk's middle lies at the origin
    /// A chunk is shown while its middle is nearer to the hero than this. To leave no holes, it exceeds the way to the
    /// corner of the view by half a chunk's diagonal and the tolerance of the checks.
    float ChunkActivationDistance = 0;
    /// Only chunks within this radius are checked. It exceeds the activation distance by both tolerances.
    float LocalChunkMapSize = 0;
    float PlayerMovementToleranceToTriggerLocalChunkMapCreation = 0;
    float PlayerMovementToleranceToTriggerActivationChecks = 0;
    ChunkSystem::ChunkData* ChunkData = nullptr;

    ORVANE_MEMBERS(RandomChunkControllerData, (IChunkControllerData), WorldWidth, WorldHeight, ChunkActivationDistance,
                   LocalChunkMapSize, PlayerMovementToleranceToTriggerLocalChunkMapCreation,
                   PlayerMovementToleranceToTriggerActivationChecks, ChunkData)
};

/// Ground that is placed by hand.
struct CustomChunkControllerData : IChunkControllerData {
    ORVANE_MEMBERS(CustomChunkControllerData, (IChunkControllerData))
};

struct GroupChunkData {
    Ref<ChunkSystem::Chunk> Chunk;
    Vector3 LocalPosition;

    ORVANE_MEMBERS(GroupChunkData, (), Chunk, LocalPosition)
};

struct GroupChunkControllerData : CustomChunkControllerData {
    std::vector<Ref<Chunk>> GetChunks() const override {
        std::vector<Ref<Chunk>> chunks;
        for (const GroupChunkData& placed : GroupChunks) chunks.push_back(placed.Chunk);
        return chunks;
    }

    float ChunkActivationDistance = 0;
    float PlayerMovementToleranceToTriggerActivationChecks = 0;
    Vector2 ChunkSize;  ///< along x and z
    std::vector<GroupChunkData> GroupChunks;

    ORVANE_MEMBERS(GroupChunkControllerData, (CustomChunkControllerData), ChunkActivationDistance,
                   PlayerMovementToleranceToTriggerActivationChecks, ChunkSize, GroupChunks)
};

struct SingleChunkControllerData : CustomChunkControllerData {
    std::vector<Ref<ChunkSystem::Chunk>> GetChunks() const override { return {Chunk}; }

    Ref<ChunkSystem::Chunk> Chunk;
    float ChunkWidth = 0;
    float ChunkHeight = 0;

    ORVANE_MEMBERS(SingleChunkControllerData, (CustomChunkControllerData), Chunk, ChunkWidth, ChunkHeight)
};

}  // namespace Veskar::Mirel::Game::ChunkSystem

namespace Veskar::Mirel::Game {
using ChunkSystem::IChunkControllerData;
}
