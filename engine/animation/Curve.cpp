/*
 * Evaluates curves made of keys. Curve::Evaluate brings a time outside the keys back among them
 * with Wrap, finds the two keys around it and lets Between work out the cubic stretch. It relies
 * on Keys being in order of time, which AddKey keeps by inserting at the sorted place.
 */
#include "engine/animation/Curve.h"

#include <algorithm>
#include <cmath>

namespace Orvane {
namespace {

constexpr float k_plainWeight = 1.f / 3.f;

float Bezier(float start, float first, float second, float end, float along) {
    const float rest = 1 - along;
    return rest * rest * (rest * start + 3 * along * first) + along * along * (3 * rest * second + along * end);
}

/// Where on a weighted stretch the given part of its time has passed.
float FindAlong(float fraction, float outWeight, float inWeight) {
    // Time does not turn back along the stretch, as both weights are within 0..1, so halving
    // closes in on the right place; 24 halvings leave an interval of 2^-24.
    float low = 0;
    float high = 1;
    for (int halving = 0; halving < 24; ++halving) {
        const float middle = (low + high) / 2;
        (Bezier(0, outWeight, 1 - inWeight, 1, middle) < fraction ? low : high) = middle;
    }
    return (low + high) / 2;
}

float Between(const CurveKey& from, const CurveKey& to, float time) {
    if (std::isinf(from.OutTangent) || std::isinf(to.InTangent)) return from.Value;

    const bool weighsOut = from.WeightedMode == WeightedMode::Out || from.WeightedMode == WeightedMode::Both;
    const bool weighsIn = to.WeightedMode == WeightedMode::In || to.WeightedMode == WeightedMode::Both;
    const float outWeight = weighsOut ? std::clamp(from.OutWeight, 0.f, 1.f) : k_plainWeight;
    const float inWeight = weighsIn ? std::clamp(to.InWeight, 0.f, 1.f) : k_plainWeight;

    const float span = to.Time - from.Time;
    const float fraction = (time - from.Time) / span;
    // With both weights a third, time passes evenly along the stretch and needs no search. From
    // value 0 to 1 with flat tangents, a quarter of the way gives 0.15625.
    const float along = weighsOut || weighsIn ? FindAlong(fraction, outWeight, inWeight) : fraction;
    return Bezier(from.Value, from.Value + from.OutTangent * outWeight * span,
                  to.Value - to.InTangent * inWeight * span, to.Value, along);
}

}  // namespace

float Wrap(float time, float length, WrapMode mode) {
    if (length <= 0) return 0;
    // Rounding down makes negative times count back from the end: -0.5 in a length of 2 gives 1.5.
    if (mode == WrapMode::Loop) return std::clamp(time - std::floor(time / length) * length, 0.f, length);
    // Folds a loop of twice the length: 3 in a length of 2 gives 2 - |3 - 2| = 1.
    if (mode == WrapMode::PingPong) return length - std::abs(Wrap(time, 2 * length, WrapMode::Loop) - length);
    return std::clamp(time, 0.f, length);
}

Curve Curve::Constant(float value) {
    return {.Keys = {{.Value = value}}};
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
    if (startTime == endTime) return Constant(startValue);

    const float slope = (endValue - startValue) / (endTime - startTime);
    Curve curve;
    curve.AddKey({startTime, startValue, slope, slope});
    curve.AddKey({endTime, endValue, slope, slope});
    return curve;
}

int Curve::AddKey(const CurveKey& key) {
    const auto place = std::ranges::lower_bound(Keys, key.Time, {}, &CurveKey::Time);
    if (place != Keys.end() && place->Time == key.Time) return -1;

    const int index = static_cast<int>(place - Keys.begin());
    Keys.insert(place, key);
    return index;
}

float Curve::Evaluate(float time) const {
    if (Keys.empty()) return 0;

    const float start = Keys.front().Time;
    const float end = Keys.back().Time;
    if (time < start) time = start + Wrap(time - start, end - start, PreWrapMode);
    if (time > end) time = start + Wrap(time - start, end - start, PostWrapMode);

    // The key found lies after the time and the one before it does not, so Between gets a span
    // above 0. Of several keys at one time, the last counts.
    const auto next = std::ranges::upper_bound(Keys, time, {}, &CurveKey::Time);
    if (next == Keys.begin()) return Keys.front().Value;
    if (next == Keys.end()) return Keys.back().Value;
    return Between(*(next - 1), *next, time);
}

}  // namespace Orvane
