#include "engine/base/Random.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Global.h"

namespace Orvane {
namespace {

struct SharedRandom {
    RandomGenerator Generator{1};
};

}  // namespace

RandomGenerator::RandomGenerator() : _state(Random::Shared().NextBits()) {}

int RandomGenerator::Range(int min, int max) {
    const std::int64_t span = std::int64_t{max} - min;
    const auto steps = static_cast<std::int64_t>(Index(std::abs(span)));
    return static_cast<int>(span < 0 ? min - steps : min + steps);
}

float RandomGenerator::Range(float min, float max) {
    return Clamp(LerpUnclamped(min, max, Value()), std::min(min, max), std::max(min, max));
}

std::size_t RandomGenerator::Index(std::size_t count) {
    const std::uint64_t bits = NextBits();
    return count == 0 ? 0 : bits % count;
}

float RandomGenerator::Value() {
    return static_cast<float>(NextBits() >> 40) / 0xFFFFFF;
}

double RandomGenerator::NextDouble() {
    return static_cast<double>(NextBits() >> 11) * 0x1p-53;
}

// Points are drawn from the square or cube around the shape until one fits, which needs no sines.

Vector2 RandomGenerator::InsideUnitCircle() {
    while (true) {
        const Vector2 point{Range(-1.f, 1.f), Range(-1.f, 1.f)};
        if (point.SquaredLength() <= 1 && !point.IsZero()) return point;
    }
}

Vector3 RandomGenerator::InsideUnitSphere() {
    while (true) {
        const Vector3 point{Range(-1.f, 1.f), Range(-1.f, 1.f), Range(-1.f, 1.f)};
        if (point.SquaredLength() <= 1 && !point.IsZero()) return point;
    }
}

Vector2 RandomGenerator::OnUnitCircle() {
    return InsideUnitCircle().Normalised();
}

Vector3 RandomGenerator::OnUnitSphere() {
    return InsideUnitSphere().Normalised();
}

std::string RandomGenerator::NewId() {
    // A UUID of version 4: six of its bits say so.
    const std::uint64_t high = (NextBits() & ~0xF000ull) | 0x4000;
    const std::uint64_t low = NextBits() >> 2 | 1ull << 63;
    return Format("{0:x8}-{1:x4}-{2:x4}-{3:x4}-{4:x12}", high >> 32, high >> 16 & 0xFFFF, high & 0xFFFF, low >> 48,
                  low & 0xFFFF'FFFF'FFFF);
}

RandomGenerator& Random::Shared() {
    return Global<SharedRandom>().Generator;
}

void Random::Seed(std::uint64_t seed) {
    Shared() = RandomGenerator(seed);
}

}  // namespace Orvane
