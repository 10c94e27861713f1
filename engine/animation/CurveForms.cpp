/*
 * Reads the short forms of keys and curves from JSON. ReadShortKey leaves k_straight where no
 * slope is written, and SettleKeys replaces it once the neighbours are known.
 */
#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/animation/Curve.h"
#include "engine/json/JsonReader.h"

namespace Orvane {
namespace {

/// Marks a tangent that is to point at the neighbouring key, until all keys have been read.
constexpr float k_straight = std::numeric_limits<float>::quiet_NaN();

void ReadShortKey(JsonReader& reader, CurveKey& key) {
    const auto numbers = reader.ReadAs<std::vector<float>>();
    if (numbers.size() < 2 || numbers.size() > 4) reader.Fail("a key is [time, value] with up to two slopes");

    const bool hasSlope = numbers.size() > 2;
    // A single slope serves both sides, as back() is then the same number as numbers[2].
    key = {numbers[0], numbers[1], hasSlope ? numbers[2] : k_straight, hasSlope ? numbers.back() : k_straight};
}

float SlopeBetween(const CurveKey& from, const CurveKey& to) {
    return to.Time > from.Time ? (to.Value - from.Value) / (to.Time - from.Time) : 0;
}

void SettleKeys(Curve& curve) {
    std::vector<CurveKey>& keys = curve.Keys;
    // Sorting comes first, as slopes are taken from neighbours. For [[0, 0.5], [0.3, 1, 0], [1,
    // 2]] the first key leaves at 0.5 / 0.3, about 1.67, and the last arrives at 1 / 0.7, about
    // 1.43.
    std::ranges::stable_sort(keys, {}, &CurveKey::Time);
    for (size_t index = 0; index < keys.size(); ++index) {
        CurveKey& key = keys[index];
        if (std::isnan(key.InTangent)) key.InTangent = index > 0 ? SlopeBetween(keys[index - 1], key) : 0;
        if (std::isnan(key.OutTangent))
            key.OutTangent = index + 1 < keys.size() ? SlopeBetween(key, keys[index + 1]) : 0;
    }
}

void ReadShortCurve(JsonReader& reader, Curve& curve) {
    if (reader.Token() == JsonToken::StartArray) {
        reader.ReadInto(curve.Keys);
        SettleKeys(curve);
    } else {
        curve = Curve::Constant(reader.AsFloat());
    }
}

}  // namespace

void CurveKey::Describe(RulesOf<CurveKey>& rules) {
    rules.ShortForm(ReadShortKey);
}

void Curve::Describe(RulesOf<Curve>& rules) {
    // Settling a curve that ReadShortCurve has already settled does no harm: it is in order and
    // its markers are replaced.
    rules.ShortForm(ReadShortCurve).AfterRead(SettleKeys);
}

}  // namespace Orvane
