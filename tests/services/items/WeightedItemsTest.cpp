#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "engine/json/Json.h"
#include "engine/reflect/TypeRegistry.h"
#include "services/items/Types.h"
#include "services/items/WeightedItemsSO.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Items {
namespace {

using Letters = WeightedCollections::WeightedItemCollection<WeightedCollections::BaseWeightedItem<std::string>>;

/// "a", "b" and so on.
Letters Weighing(std::vector<int> weights) {
    Letters letters;
    for (char letter = 'a'; const int weight : weights) letters.AddItem({{letter++}, weight});
    return letters;
}

struct Coins : ItemAmount {
    std::string ItemName() const override { return "Coins"; }
};

struct Boost : ItemDuration {
    explicit Boost(TimeSpan duration = {}) : ItemDuration(duration) {}
    std::string ItemName() const override { return "Boost"; }
};

void RegisterKinds(TypeRegistry& types) {
    types.Add<Coins>();
    types.Add<Boost>();
}

TEST(WeightedItemCollection, AValueFallsIntoTheShareOfOneItem) {
    const std::tuple<std::vector<int>, int, std::string> cases[] = {
        {{1, 3, 0}, 0, "a"},  {{1, 3, 0}, 1, "b"}, {{1, 3, 0}, 3, "b"}, {{1, 3, 0}, 99, "b"},
        {{1, 3, 0}, -5, "a"}, {{0, 2}, 0, "b"},    {{0, 0, 0}, 0, "a"}, {{INT_MAX, INT_MAX}, 5, "a"},
    };
    for (const auto& [weights, value, expected] : cases) {
        EXPECT_EQ(*Weighing(weights).TryGetItem(value), expected) << Join(weights, " ") << " at " << value;
    }
    EXPECT_EQ(Letters().TryGetItem(0), nullptr);
}

TEST(WeightedItemCollection, DrawsFollowTheWeightsAsLastCounted) {
    TestWorld world;
    Letters letters = Weighing({1, 3, 0});
    letters.Items()[2].Weight = 4;
    const auto shareOf = [&](std::string_view letter) {
        int count = 0;
        for (int draw = 0; draw < 4000; ++draw) count += *letters.TryGetRandomItem() == letter;
        return count / 4000.0;
    };

    EXPECT_NEAR(shareOf("b"), 0.75, 0.03);
    EXPECT_EQ(shareOf("c"), 0);
    letters.Validate();
    EXPECT_NEAR(shareOf("c"), 0.5, 0.03);
}

TEST(WeightedItemCollection, WeightsFromSettingsAreReadyForDraws) {
    const std::string json = R"({"m_items":[{"Item":"a","Weight":0},{"Item":"b","Weight":7}]})";
    const Letters letters = *FromJson<Letters>(json);

    EXPECT_EQ(*letters.TryGetItem(0), "b");
    EXPECT_EQ(*DeepCopy(letters).TryGetItem(0), "b");
    EXPECT_EQ(ToJson(letters), json);
}

TEST(WeightedItemsSO, AnAuthoredListMixesKindsAndIsReadyForDraws) {
    TestWorld world({.Registrations = {RegisterTypes, RegisterKinds}});
    Assets::AddFile("Loot.json", R"({"$type": "WeightedItemsSO", "WeightedItemCollection": {"m_items": [
        {"Item": {"$type": "Coins", "Amount": 25}, "Weight": 2},
        {"Item": {"$type": "Boost", "DurationInSeconds": 90}, "Weight": 1}]}})");
    const auto& loot = Assets::Load<WeightedItemsSO>("Loot")->WeightedItemCollection();

    EXPECT_EQ(dynamic_cast<ItemAmount&>(**loot.TryGetItem(1)).Amount(), 25);
    EXPECT_EQ(dynamic_cast<ItemDuration&>(**loot.TryGetItem(2)).Duration(), TimeSpan::FromSeconds(90));
}

TEST(ItemDuration, DropsFractionsTowardsZero) {
    EXPECT_EQ(Boost(TimeSpan::FromSeconds(90.9)).Duration(), TimeSpan::FromSeconds(90));
    EXPECT_EQ(Boost(TimeSpan::FromSeconds(-1.5)).Duration(), TimeSpan::FromSeconds(-1));
}

}  // namespace
}  // namespace Veskar::Framework::Items
