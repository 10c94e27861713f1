#pragma once

// Keeps a horde from standing in one spot. Its members are upright cylinders, and two rules act on those that overlap:
// they drift apart, the lighter one faster, and whoever walks into the other holds back.
//
// The second rule is what carries thousands. With springs alone, the pressure of every rank adds up towards the middle
// until the pile collapses or boils. Here each rank stops pressing once it has sunk a little into the one ahead, so
// a pile is as loose and as calm at its heart as at its rim, after a single pass a step.

#include <array>
#include <span>

#include "engine/physics/core/CellGrid.h"

namespace Orvane {

struct Walker {
    Vector2 Position;  // on the ground
    Vector2 Step;      // the way it wants to go in this step; afterwards the way it may
    float Radius = 0.5f;
    float Bottom = 0, Top = 1;
    float Mass = 1;  // above 0
};

class Crowd {
public:
    /// Changes every `Step`. The work for one walker is bounded, however many stand around it.
    void Separate(std::span<Walker> walkers);

private:
    /// Walkers of like size in the order of their grid, so that one giant does not widen everybody's search.
    struct Tier {
        std::vector<std::uint32_t> Members;
        CellGrid Grid;
        float LargestRadius = 0;
        std::vector<std::uint32_t> WalkerAt;
        std::vector<float> X, Z, Radius, Bottom, Top, Mass;

        void Sort(std::span<const Walker> walkers);
    };
    class Pressure;

    void SortIntoTiers(std::span<const Walker> walkers);

    std::array<Tier, 3> _tiers;
};

}  // namespace Orvane
