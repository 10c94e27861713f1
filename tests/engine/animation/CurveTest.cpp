#include <gtest/gtest.h>

#include "engine/animation/Curve.h"
#include "engine/json/Json.h"

namespace Orvane {
namespace {

TEST(Curve, IsReadBetweenAndBeyondItsKeys) {
    const struct {
        const char* Json;
        float Time, Value;
    } cases[] = {
        {"[]", 1, 0},
        {"4", -3, 4},
        {"[[1, 10], [0, 0], [3, 0]]", 0.25f, 2.5f},
        {"[[1, 10], [0, 0], [3, 0]]", 2.5f, 2.5f},
        {"[[0, 0, 0], [2, 1, 0]]", 0.5f, 0.15625f},
        {"[[0, 0, 4], [1, 0, -4]]", 0.5f, 1},
        {"[[1, 2], [2, 5]]", -7, 2},
        {"[[1, 2], [2, 5]]", 7, 5},
        {R"([[0, 0, "Infinity"], [1, 1]])", 0.9f, 0},
        {R"({"Keys": [[1, 0], [3, 2]], "PostWrapMode": "Loop"})", 5.5f, 0.5f},
        {R"({"Keys": [[1, 0], [3, 2]], "PostWrapMode": "PingPong"})", 3.5f, 1.5f},
        {R"({"Keys": [[1, 0], [3, 2]], "PreWrapMode": "Loop"})", 0.5f, 1.5f},
        // Half-way along, this stretch has used 3/4 of its time.
        {R"([{"OutWeight": 1, "WeightedMode": "Out"}, [1, 1, 0]])", 0.75f, 0.5f},
    };
    for (const auto& [json, time, value] : cases) {
        EXPECT_NEAR(FromJson<Curve>(json)->Evaluate(time), value, 1e-4) << json << " at " << time;
    }
}

TEST(Curve, KeepsAddedKeysInOrderAndRefusesTwins) {
    Curve curve = Curve::Linear(0, 0, 2, 2);
    EXPECT_EQ(curve.AddKey({1, 7}), 1);
    EXPECT_EQ(curve.AddKey({1, 9}), -1);
    EXPECT_EQ(curve.Evaluate(1), 7);
}

}  // namespace
}  // namespace Orvane
