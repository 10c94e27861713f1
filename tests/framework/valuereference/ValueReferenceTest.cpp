#include <cmath>

#include "engine/assets/Assets.h"
#include "engine/json/Json.h"
#include "framework/valuereference/BaseReference.h"
#include "framework/valuereference/Types.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Utils::ValueReference {
namespace {

struct Wallet {
    IntReference Coins;
    FloatReference Luck;
    ORVANE_MEMBERS(Wallet, (), Coins, Luck)
};

TEST(ValueReference, TellsOnlyOfRealChanges) {
    TestWorld world({.Registrations = {SOVariables::RegisterTypes}});
    Assets::AddFile("Test/Volume.json", R"({"$type": "FloatReference", "valueRef": 2})");
    auto& asset = *Assets::Load<SOVariables::FloatReference>("Test/Volume");
    std::string heard;
    asset.ValueChanged().Subscribe([&](float value) { heard += Format("{0} ", value); });
    for (const float value : {2.f, 5.f, 5.f, std::nanf(""), std::nanf(""), 0.f}) asset.SetValue(value);
    EXPECT_EQ(heard, "5 NaN 0 ");
}

TEST(ValueReference, IsABareNumberInJson) {
    constexpr std::string_view k_json = R"({"Coins":3,"Luck":0.5})";
    const Wallet wallet = FromJson<Wallet>(k_json).value();
    EXPECT_EQ(wallet.Coins.Value(), 3);
    EXPECT_EQ(ToJson(wallet), k_json);
}

}  // namespace
}  // namespace Veskar::Framework::Utils::ValueReference
