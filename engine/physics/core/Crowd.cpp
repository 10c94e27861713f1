#include "engine/physics/core/Crowd.h"

#include <cstring>

#include "engine/base/Prefetch.h"

namespace Orvane {
namespace {

constexpr float k_stiffness = 0.15f;     // the share of an overlap by which each of two equals retreats in a step
constexpr float k_usualNeighbours = 6;   // more than these share the stiffness, or their pushes would overshoot
constexpr float k_longestPush = 0.5f;    // in radii a step
constexpr float k_brakingSteps = 2.25f;  // a walker comes to rest over this many of its steps; fewer make it tremble
constexpr float k_leastGive = 0.15f, k_mostGive = 0.6f;  // in radii: the bounds of that braking distance
constexpr std::uint32_t k_longestRun = 24;               // neighbours looked at in one row of cells
constexpr std::size_t k_walkersAhead = 16;

// Four neighbours at a time, on any processor's vector unit.
using Floats = float __attribute__((vector_size(16)));
using Flags = int __attribute__((vector_size(16)));
constexpr std::uint32_t k_lanes = 4;

Floats Load(const std::vector<float>& values, std::uint32_t first) {
    Floats lanes;
    std::memcpy(&lanes, values.data() + first, sizeof lanes);
    return lanes;
}

Floats Where(Flags condition, Floats values) {
    return reinterpret_cast<Floats>(condition & reinterpret_cast<Flags>(values));
}

Floats Root(Floats values) {
    return Floats{std::sqrt(values[0]), std::sqrt(values[1]), std::sqrt(values[2]), std::sqrt(values[3])};
}

float Sum(Floats values) {
    return (values[0] + values[2]) + (values[1] + values[3]);
}

std::uint32_t Scramble(std::uint32_t number) {
    number *= 0x9E3779B1u;
    return (number ^ (number >> 15)) * 0x85EBCA6Bu;
}

/// Less than a millimetre, different for each walker: those in the very same spot then know which way to part.
Vector2 TieBreak(std::uint32_t walker) {
    const std::uint32_t bits = Scramble(walker + 1);
    return Vector2{static_cast<float>(bits >> 16), static_cast<float>(bits & 0xFFFF)} * (0.0005f / 0x10000);
}

}  // namespace

/// What its neighbours do to one walker. Inlined throughout, so that its sums stay in registers.
class Crowd::Pressure {
public:
    Pressure(const Walker& walker, std::uint32_t index)
        : _walker(walker), _position(walker.Position + TieBreak(index)), _index(index) {}

    [[gnu::always_inline]] void Gather(const Tier& tier) {
        const float reach = _walker.Radius + tier.LargestRadius;
        const std::uint32_t limit = _walker.Radius > tier.LargestRadius ? 8 * k_longestRun : k_longestRun;
        const auto feelRun = [&](std::uint32_t begin, std::uint32_t end) __attribute__((always_inline)) {
            if (end - begin > limit) [[unlikely]] {  // in a crush, each walker feels a different few
                begin += Scramble(_index) % (end - begin - limit + 1);
                end = begin + limit;
            }
            // Four are mostly enough. Feeling them even in an empty run spares the processor a guess.
            do {
                Feel(tier, begin, static_cast<int>(end - begin));
                begin += k_lanes;
            } while (begin < end);
        };
        tier.Grid.ForEachRun(_position, {reach, reach}, feelRun);
    }

    Vector2 AllowedStep() const {
        const float pace = _walker.Step.Length();
        const float give = std::clamp(pace * k_brakingSteps, _walker.Radius * k_leastGive, _walker.Radius * k_mostGive);
        const float freedom = std::max(0.f, 1 - Sum(_resistance) / (pace * give + 1e-12f));

        const float stiffness = k_stiffness * k_usualNeighbours / std::max(k_usualNeighbours, Sum(_neighbours));
        const Vector2 push = Vector2{Sum(_pushX), Sum(_pushZ)} * stiffness;
        return _walker.Step * freedom + ClampLength(push, _walker.Radius * k_longestPush);
    }

private:
    [[gnu::always_inline]] void Feel(const Tier& tier, std::uint32_t first, int count) {
        const Floats awayX = _position.x - Load(tier.X, first);
        const Floats awayZ = _position.y - Load(tier.Z, first);
        const Floats distance = Root(awayX * awayX + awayZ * awayZ);
        const Floats overlap = _walker.Radius + Load(tier.Radius, first) - distance;
        const Flags touches = (Flags{0, 1, 2, 3} < count) & (overlap > 0) & (distance > 0) &
                              (Load(tier.Bottom, first) < _walker.Top) & (Load(tier.Top, first) > _walker.Bottom);

        // A neighbour weighs 1 when it is as heavy as the walker, and up to 2 when it is heavier.
        const Floats mass = Load(tier.Mass, first);
        const Floats weightPerMetre = (mass + mass) / ((mass + _walker.Mass) * distance);
        const Floats pushX = Where(touches, awayX * overlap * weightPerMetre);
        const Floats pushZ = Where(touches, awayZ * overlap * weightPerMetre);
        const Floats againstStep = pushX * -_walker.Step.x - pushZ * _walker.Step.y;

        _pushX += pushX;
        _pushZ += pushZ;
        _resistance += Where(againstStep > 0, againstStep);
        _neighbours += Where(touches, weightPerMetre * distance);
    }

    const Walker& _walker;
    Vector2 _position;
    std::uint32_t _index;
    Floats _pushX{}, _pushZ{}, _resistance{}, _neighbours{};
};

void Crowd::Separate(std::span<Walker> walkers) {
    SortIntoTiers(walkers);
    for (const Tier& ownTier : _tiers) {
        const std::vector<std::uint32_t>& order = ownTier.WalkerAt;
        for (std::size_t place = 0; place < order.size(); ++place) {
            if (place + k_walkersAhead < order.size()) Prefetch<2>(&walkers[order[place + k_walkersAhead]]);
            const std::uint32_t index = order[place];
            Pressure pressure(walkers[index], index);
            for (const Tier& tier : _tiers) {
                if (!tier.Members.empty()) pressure.Gather(tier);
            }
            walkers[index].Step = pressure.AllowedStep();
        }
    }
}

void Crowd::SortIntoTiers(std::span<const Walker> walkers) {
    float radii = 0;
    for (const Walker& walker : walkers) radii += walker.Radius;
    const float usual = radii / static_cast<float>(walkers.size());

    for (Tier& tier : _tiers) tier.Members.clear();
    for (std::uint32_t index = 0; index < walkers.size(); ++index) {
        const float radius = walkers[index].Radius;
        _tiers[(radius > 2.5f * usual) + (radius > 8 * usual)].Members.push_back(index);
    }
    for (Tier& tier : _tiers) tier.Sort(walkers);
}

void Crowd::Tier::Sort(std::span<const Walker> walkers) {
    const auto count = static_cast<std::uint32_t>(Members.size());
    WalkerAt.resize(count);
    for (std::vector<float>* column : {&X, &Z, &Radius, &Bottom, &Top, &Mass}) column->resize(count + k_lanes);

    float largest = 0;
    for (const std::uint32_t index : Members) largest = std::max(largest, walkers[index].Radius);
    LargestRadius = largest;

    const auto positionOf = [&](std::uint32_t member) { return walkers[Members[member]].Position; };
    Grid.Sort(count, 2 * largest, positionOf,
              [&](std::uint32_t member, std::uint32_t place) { WalkerAt[place] = Members[member]; });

    for (std::uint32_t place = 0; place < count; ++place) {
        const Walker& walker = walkers[WalkerAt[place]];
        const Vector2 position = walker.Position + TieBreak(WalkerAt[place]);
        X[place] = position.x;
        Z[place] = position.y;
        Radius[place] = walker.Radius;
        Bottom[place] = walker.Bottom;
        Top[place] = walker.Top;
        Mass[place] = walker.Mass;
    }
}

}  // namespace Orvane
