#pragma once

// A value that changes along keys, smoothly between two of them as their tangents say. A curve can be read anywhere:
// before its first key and after its last the wrap modes decide.
//
//     "SpeedCurve": [[0, 0.5], [0.3, 1, 0], [1, 2]]
//
// A key is authored as [time, value], with straight lines to both sides, as [time, value, slope], or as [time, value,
// slope on arrival, slope on leaving]. A lone number is a constant.

#include <vector>

#include "engine/reflect/Members.h"

namespace Orvane {

enum class WrapMode {
    Clamp,     ///< Stays at the end.
    Loop,      ///< Starts over.
    PingPong,  ///< Runs back and forth.
};
ORVANE_ENUM(WrapMode, Clamp, Loop, PingPong)

/// Brings `time` into 0..length.
float Wrap(float time, float length, WrapMode mode);

/// Which of a key's weights count. One that does not is a third.
enum class WeightedMode { None, In, Out, Both };
ORVANE_ENUM(WeightedMode, None, In, Out, Both)

struct CurveKey {
    float Time = 0;
    float Value = 0;
    float InTangent = 0;   ///< Slope on arrival.
    float OutTangent = 0;  ///< Slope on leaving. An infinite tangent at either end makes a stretch a step.
    float InWeight = 0;    ///< How far into its stretch the tangent reaches, 0..1.
    float OutWeight = 0;
    int TangentMode = 0;  ///< Kept for editing tools; it has no effect on the values.
    Orvane::WeightedMode WeightedMode = WeightedMode::None;

    bool operator==(const CurveKey&) const = default;

    ORVANE_MEMBERS(CurveKey, (), Time, Value, InTangent, OutTangent, InWeight, OutWeight, TangentMode, WeightedMode)
    static void Describe(RulesOf<CurveKey>& rules);
};

struct Curve {
    std::vector<CurveKey> Keys;  ///< In order of time.
    WrapMode PreWrapMode = WrapMode::Clamp;
    WrapMode PostWrapMode = WrapMode::Clamp;

    static Curve Constant(float value);
    static Curve Linear(float startTime, float startValue, float endTime, float endValue);

    /// Puts the key in its place and tells which that is; -1, and nothing changes, when there is a key at that time.
    int AddKey(const CurveKey& key);

    /// 0 for a curve without keys.
    float Evaluate(float time) const;

    bool operator==(const Curve&) const = default;

    ORVANE_MEMBERS(Curve, (), Keys, PreWrapMode, PostWrapMode)
    static void Describe(RulesOf<Curve>& rules);
};

}  // namespace Orvane
