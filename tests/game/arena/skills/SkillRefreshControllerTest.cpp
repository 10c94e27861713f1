#include "tests/game/arena/skills/SkillWorld.h"

namespace Veskar::Mirel::Game {
namespace {

struct Reroll : SkillWorld, testing::Test {
    SkillRefreshController& Controller() { return Skills->GetSkillRefreshController(); }
    ISkillRefreshPaymentMethod& Method(int index) { return *Config.RefreshPaymentMethods[index]; }
};

TEST_F(Reroll, GetsDearerUntilNoneIsLeft) {
    Purse.Held = {{CurrencyType::Gold, 1000}, {CurrencyType::Gem, 20}};

    std::vector<std::array<int, 3>> leftGoldAndGems;
    while (Controller().CanRefreshSkills(1)) {
        EXPECT_EQ(Controller().RefreshSkills(1).size(), 3u);
        leftGoldAndGems.push_back(
            {Controller().RemainingRefreshAmount(), Purse.Held[CurrencyType::Gold], Purse.Held[CurrencyType::Gem]});
    }

    EXPECT_EQ(leftGoldAndGems,
              (decltype(leftGoldAndGems){{4, 980, 20}, {3, 960, 20}, {2, 810, 20}, {1, 660, 20}, {0, 660, 15}}));
    EXPECT_EQ(Controller().CurrentPaymentMethod(), &Method(2));
}

TEST_F(Reroll, IsOfferedOnlyWithinItsLevelsAndToThoseWhoCanPay) {
    Purse.Held[CurrencyType::Gold] = 19;
    EXPECT_FALSE(Controller().CanRefreshSkills(1));

    Purse.Held[CurrencyType::Gold] = 20;
    for (const auto& [level, isOffered] : {std::pair{0u, false}, {1u, true}, {99u, true}, {100u, false}})
        EXPECT_EQ(Controller().CanRefreshSkills(level), isOffered) << level;
}

TEST_F(Reroll, WaitsOutACooldownButNotThatOfAnotherMethod) {
    Purse.Held[CurrencyType::Gold] = 1000;
    Method(0).CooldownSeconds = Method(1).CooldownSeconds = 2;

    Controller().RefreshSkills(1);
    SkillWorld::Run(1.9);
    EXPECT_FALSE(Controller().CanRefreshSkills(1));
    SkillWorld::Run(0.2);
    EXPECT_TRUE(Controller().CanRefreshSkills(1));

    Controller().RefreshSkills(1);
    EXPECT_TRUE(Controller().CanRefreshSkills(1));
}

TEST_F(Reroll, StaysWithAMethodThatIsNotLimited) {
    Purse.Held[CurrencyType::Gold] = 1000;
    Method(0).IsLimited = false;

    while (Controller().CanRefreshSkills(1)) Controller().RefreshSkills(1);

    EXPECT_EQ(Purse.Held[CurrencyType::Gold], 1000 - 5 * 20);
}

TEST_F(Reroll, KeepsTheOfferAndCountsNothingWhenThePaymentFails) {
    const SkillEntries offer = Skills->GetSkillSelection(5);

    EXPECT_EQ(IdsOf(Controller().RefreshSkills(5)), IdsOf(offer));
    EXPECT_EQ(Controller().RemainingRefreshAmount(), 5);
    EXPECT_TRUE(offer[0].State->IsNew);
}

TEST_F(Reroll, IsNotToBeHadWithoutAMethod) {
    Config.RefreshPaymentMethods.clear();
    StartAnew();
    const SkillEntries offer = Skills->GetSkillSelection(5);

    EXPECT_FALSE(Controller().CanRefreshSkills(5));
    EXPECT_EQ(Controller().CurrentPaymentMethod(), nullptr);
    EXPECT_EQ(IdsOf(Controller().RefreshSkills(5)), IdsOf(offer));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
