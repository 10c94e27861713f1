#include "engine/animation/Curve.h"
#include "framework/serialisation/JsonUtils.h"
#include "framework/serialisation/jsonconverters/JsonConverters.h"

namespace Veskar::Framework::Serialisation::JsonConverters {
namespace {

// Every member may be null, which counts as 0.
struct StoredKey {
    std::optional<float> time, value, inTangent, outTangent, inWeight, outWeight;
    std::optional<int> tangentMode;
    std::optional<WeightedMode> weightedMode;
    ORVANE_MEMBERS(StoredKey, (), time, value, inTangent, outTangent, inWeight, outWeight, tangentMode, weightedMode)

    static StoredKey Of(const CurveKey& key) {
        return {key.Time,     key.Value,     key.InTangent,   key.OutTangent,
                key.InWeight, key.OutWeight, key.TangentMode, key.WeightedMode};
    }

    CurveKey ToKey() const {
        return {time.value_or(0),        value.value_or(0),
                inTangent.value_or(0),   outTangent.value_or(0),
                inWeight.value_or(0),    outWeight.value_or(0),
                tangentMode.value_or(0), weightedMode.value_or(WeightedMode::None)};
    }
};

void ReadKeys(JsonReader& reader, std::vector<StoredKey>& keys) {
    if (reader.Token() == JsonToken::Null) return;

    StoredKey working;
    reader.ForEachElement([&] {
        reader.ReadInto(working);
        keys.push_back(working);
    });
}

struct StoredCurve {
    std::vector<StoredKey> keys;
    std::optional<WrapMode> preWrapMode, postWrapMode;
    ORVANE_MEMBERS(StoredCurve, (), keys, preWrapMode, postWrapMode)

    static void Describe(RulesOf<StoredCurve>& rules) { rules.Member(&StoredCurve::keys).Form(ReadKeys); }
};

}  // namespace

// Both ways the curve is a document of its own, so that the settings of the one around it rename nothing.

void AnimationCurveConverter::Read(JsonReader& reader, Curve& curve) {
    const StoredCurve stored = JsonUtils::Deserialise<StoredCurve>(reader.RawValue()).value_or(StoredCurve());
    curve = {.PreWrapMode = stored.preWrapMode.value_or(WrapMode::Clamp),
             .PostWrapMode = stored.postWrapMode.value_or(WrapMode::Clamp)};
    for (const StoredKey& key : stored.keys) curve.AddKey(key.ToKey());
}

void AnimationCurveConverter::Write(JsonWriter& writer, const Curve& curve) {
    StoredCurve stored{.preWrapMode = curve.PreWrapMode, .postWrapMode = curve.PostWrapMode};
    for (const CurveKey& key : curve.Keys) stored.keys.push_back(StoredKey::Of(key));
    writer.Raw(JsonUtils::ConvertToString(stored));
}

}  // namespace Veskar::Framework::Serialisation::JsonConverters
