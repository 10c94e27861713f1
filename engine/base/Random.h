#pragma once

// Chance that can be played again: one seed gives the same numbers on every processor. Not for secrets.

#include <cstdint>
#include <string>
#include <utility>

#include "engine/base/Vector.h"

namespace Orvane {

class RandomGenerator {
public:
    /// Takes its seed from the shared generator.
    RandomGenerator();
    explicit RandomGenerator(std::uint64_t seed) : _state(seed) {}

    /// SplitMix64.
    std::uint64_t NextBits() {
        std::uint64_t bits = _state += 0x9E3779B97F4A7C15;
        bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
        return bits ^ bits >> 31;
    }

    /// From `min` up to, not including, `max`; equal bounds give `min`.
    int Range(int min, int max);
    /// Both ends included.
    float Range(float min, float max);
    /// A place in a list of `count` elements; 0 for an empty one.
    std::size_t Index(std::size_t count);
    /// 0..1, both ends included.
    float Value();
    /// From 0 up to, not including, 1.
    double NextDouble();
    /// Never at 0, always at 1.
    bool Chance(float probability) { return NextDouble() < probability; }

    Vector2 OnUnitCircle();
    Vector2 InsideUnitCircle();
    Vector3 OnUnitSphere();
    Vector3 InsideUnitSphere();
    /// Like "3f2c9a1e-7b40-4d6e-9a35-0c8e5d1b2f47".
    std::string NewId();

    template <class List>
    void Shuffle(List& list) {
        for (std::size_t count = list.size(); count > 1; --count) std::swap(list[count - 1], list[Index(count)]);
    }

private:
    std::uint64_t _state;
};

/// The generator that all of the game shares, on the main thread. Each world starts it with the same seed.
namespace Random {

RandomGenerator& Shared();
void Seed(std::uint64_t seed);

inline int Range(int min, int max) {
    return Shared().Range(min, max);
}
inline float Range(float min, float max) {
    return Shared().Range(min, max);
}
inline std::size_t Index(std::size_t count) {
    return Shared().Index(count);
}
inline float Value() {
    return Shared().Value();
}
inline bool Chance(float probability) {
    return Shared().Chance(probability);
}
inline Vector2 OnUnitCircle() {
    return Shared().OnUnitCircle();
}
inline Vector2 InsideUnitCircle() {
    return Shared().InsideUnitCircle();
}
inline Vector3 OnUnitSphere() {
    return Shared().OnUnitSphere();
}
inline std::string NewId() {
    return Shared().NewId();
}

}  // namespace Random

}  // namespace Orvane
