#pragma once

// The formations of groups and flocks. Angles run clockwise from +z.

#include <vector>

#include "game/combat/enemies/data/EnemyPhaseData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// One in the middle, and rings around it that lie `Spacing` + 1 metres apart.
struct CircleShapeData : IShapeData {
    int Radius() const { return static_cast<int>(EnemiesDistribution.size()); }
    std::vector<Vector3> GetPositions(Vector3 center) const override;

    std::vector<int> EnemiesDistribution;  // by ring; the first lies on the middle
    float Spacing = 0;
    float AngleOffset = 0.5f;  // the share of a step by which every second ring is turned

    ORVANE_MEMBERS(CircleShapeData, (), EnemiesDistribution, Spacing, AngleOffset)
};

/// A full grid that has its corner at the centre.
struct SquareShapeData : IShapeData {
    std::vector<Vector3> GetPositions(Vector3 center) const override;

    int EnemiesCount = 0;  // rounded up to a square
    Vector2 Spacing;

    ORVANE_MEMBERS(SquareShapeData, (), EnemiesCount, Spacing)
};

/// The outline of a grid.
struct FrameContourShapeData : IShapeData {
    std::vector<Vector3> GetPositions(Vector3 center) const override;

    Vector2 Shape;  // cells along x and z, rounded down
    Vector2 Spacing;

    ORVANE_MEMBERS(FrameContourShapeData, (), Shape, Spacing)
};

struct RingContourShapeData : IShapeData {
    std::vector<Vector3> GetPositions(Vector3 center) const override;

    int Count = 0;
    float Radius = 0;

    ORVANE_MEMBERS(RingContourShapeData, (), Count, Radius)
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
