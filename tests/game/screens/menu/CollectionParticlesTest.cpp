#include "engine/ui/FlyingIcons.h"
#include "engine/ui/Label.h"
#include "game/screens/widgets/CollectionParticleHandler.h"
#include "game/screens/widgets/CurrencyDisplays.h"
#include "game/screens/widgets/ParticleTargets.h"
#include "tests/support/shell/MenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

class CollectionParticles : public testing::Test {
protected:
    static SceneObject& CounterOf(CurrencyType type) {
        return *Scenes::FindObject("MainMenu/Top/CurrencyBar/" + EnumName(type), Include::Inactive);
    }
    static std::string Shown(CurrencyType type) {
        return CounterOf(type).FindChild("Text")->GetComponent<Label>()->Text();
    }
    static std::size_t Bursts() { return Scenes::FindComponents<FlyingIcons>().size(); }

    void Buy(CurrencyType type, int amount) {
        _game.Account().Inventory.ModifyQuantity(type, amount, {CurrencyChangeReason::ShopPurchase});
    }
    void Collect(CurrencyType type, int amount) {
        auto& handler = *Scenes::FindComponent<CollectionParticleHandler>();
        handler.CollectCurrencyParticles(handler.GetTransform(), amount, type);
    }

    Phone _phone;
    MenuWorld _game{_phone};
};

TEST_F(CollectionParticles, ShareAPurchaseAmongAtMostThirtyIcons) {
    using Steps = std::vector<std::pair<int, std::int64_t>>;  // so many icons of so much each
    const std::pair<std::vector<int>, Steps> cases[] = {
        {{5}, {{5, 1}}}, {{31}, {{29, 1}, {1, 2}}}, {{100}, {{20, 3}, {10, 4}}}, {{2, 62}, {{32, 2}}}};

    Steps steps;
    CounterOf(CurrencyType::Gem)
        .FindChild("Icon")
        ->GetComponent<CurrencyParticleTarget>()
        ->ReceiverAction.Subscribe([&](std::int64_t share) {
            if (steps.empty() || steps.back().second != share) steps.emplace_back(0, share);
            ++steps.back().first;
        });
    int held = 0;
    for (const auto& [payouts, expected] : cases) {
        steps.clear();
        const std::string before = Shown(CurrencyType::Gem);
        for (const int amount : payouts) {
            Buy(CurrencyType::Gem, amount);
            Collect(CurrencyType::Gem, amount);
            held += amount;
        }
        EXPECT_EQ(Shown(CurrencyType::Gem), before);
        _game.Run(2);
        EXPECT_EQ(steps, expected);
        EXPECT_EQ(Shown(CurrencyType::Gem), std::to_string(held));
        EXPECT_EQ(Bursts(), 0u);
    }
}

TEST_F(CollectionParticles, NeverCountMoreThanIsHeld) {
    Buy(CurrencyType::Energy, 10);
    Collect(CurrencyType::Energy, 10);
    Buy(CurrencyType::Gem, 60);
    Collect(CurrencyType::Gem, 60);
    _game.Account().Inventory.ModifyQuantity(CurrencyType::Gem, -20, {CurrencyChangeReason::Spend});

    EXPECT_FALSE(_game.RunUntil(
        [] { return std::stoi(Shown(CurrencyType::Energy)) > 40 || std::stoi(Shown(CurrencyType::Gem)) > 40; }, 2));
    EXPECT_EQ(Shown(CurrencyType::Energy), "40/30");
    EXPECT_EQ(Shown(CurrencyType::Gem), "40");
}

TEST_F(CollectionParticles, ACounterCatchesUpAtOnceWhenNothingFlies) {
    Buy(CurrencyType::Gem, 7);
    Collect(CurrencyType::Gem, 0);
    EXPECT_EQ(Bursts(), 0u);
    EXPECT_EQ(Shown(CurrencyType::Gem), "7");
}

TEST_F(CollectionParticles, AHiddenTargetLosesItsIconsAndOwesNothingAfterwards) {
    SceneObject& counter = CounterOf(CurrencyType::Gem);
    Buy(CurrencyType::Gem, 300);
    Collect(CurrencyType::Gem, 300);
    ASSERT_TRUE(_game.RunUntil([] { return Shown(CurrencyType::Gem) == "10"; }, 2));

    counter.SetActive(false);
    Collect(CurrencyType::Gem, 5);
    _game.RunFrames();
    EXPECT_EQ(Bursts(), 0u);
    EXPECT_EQ(Shown(CurrencyType::Gem), "10");

    counter.SetActive(true);
    counter.GetComponent<CurrencyInventoryDisplay>()->Initialise(&_game.Account().Inventory);
    Buy(CurrencyType::Gem, 2);
    Collect(CurrencyType::Gem, 2);
    EXPECT_TRUE(_game.RunUntil([] { return Shown(CurrencyType::Gem) == "301"; }, 2));
}

TEST_F(CollectionParticles, EveryCurrencyHasAnIconAndSomewhereToFly) {
    for (const CurrencyType type : EnumValues<CurrencyType>()) {
        if (type == CurrencyType::Empty) continue;
        Collect(type, 1);
        ASSERT_EQ(Bursts(), 1u) << EnumName(type);
        EXPECT_NE(Scenes::FindComponent<FlyingIcons>()->Icon, nullptr);
        _game.Run(1);
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
