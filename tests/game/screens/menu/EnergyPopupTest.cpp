#include "engine/net/Network.h"
#include "engine/ui/Label.h"
#include "framework/flow/FlowStack.h"
#include "game/economy/account/UnlockedFeaturesState.h"
#include "game/economy/energy/EnergyService.h"
#include "game/screens/menu/ComingSoonPopup.h"
#include "game/shell/MainSceneMono.h"
#include "tests/support/Follows.h"
#include "tests/support/Languages.h"
#include "tests/support/Screens.h"
#include "tests/support/shell/MenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

class EnergyPopup : public testing::Test {
protected:
    static MainSceneMono& Menu() { return *Scenes::FindComponent<MainSceneMono>(); }
    static Energy::EnergyService& Service() { return Menu().ScreenServices().EnergyService; }
    static std::string Counter() {
        return Scenes::FindObject("MainMenu/Top/CurrencyBar/Energy/Text")->GetComponent<Label>()->Text();
    }
    int Gold() { return _game.Account().Inventory.GetQuantity(CurrencyType::Gold); }

    void OpenWith(int energy) {
        Service().SetEnergy(energy);
        ASSERT_TRUE(Follows(_game, "wait FSMainMenu \n tap Energy \n wait FSEnergyPopup"));
    }
    void UseUpAdverts() {
        while (Service().GetAvailableAdsToday() > 0) Service().GetAdWatchOffer()->OnOfferPurchasedSuccessfully.Raise();
    }

    Phone _phone;
    MenuWorld _game{_phone};
};

TEST_F(EnergyPopup, TheCounterShowsTheTimeToTheNextStepOnlyWhileEnergyComesBack) {
    const Ref<SceneObject> timer = Scenes::FindObject("MainMenu/Top/CurrencyBar/Energy/Timer", Include::Inactive);
    EXPECT_EQ(Counter(), "30/30");
    EXPECT_FALSE(timer->IsActive());

    OpenWith(29);
    EXPECT_EQ(Counter(), "29/30");
    EXPECT_TRUE(timer->IsActive());
    EXPECT_THAT(timer->GetComponent<Label>()->Text(), testing::StartsWith("00:4"));

    _game.Run(46);
    EXPECT_EQ(Counter(), "30/30");
    EXPECT_FALSE(timer->IsActive());
}

TEST_F(EnergyPopup, OpensWhenPlayIsTooDearAndCountsUpAPaidRefill) {
    Service().SetEnergy(0);
    ASSERT_TRUE(Follows(_game, "tap Play \n wait FSEnergyPopup \n tap EnergyWithCurrency"));
    _game.Run(0.2);
    EXPECT_EQ(Service().GetCurrentEnergy(), 30);
    EXPECT_EQ(Gold(), 4700);
    EXPECT_EQ(Counter(), "0/30");

    ASSERT_TRUE(_game.RunUntil([] { return Counter() == "5/30"; }, 2));
    LeavePicture("energy-flying");
    _game.Run(2);
    EXPECT_EQ(Counter(), "30/30");
    EXPECT_EQ(_game.TopState(), "FSMainMenu");
}

TEST_F(EnergyPopup, ARefillThatIsCutShortIsNotCountedBeyondTheMaximum) {
    OpenWith(90);
    ASSERT_TRUE(Follows(_game, "tap EnergyWithCurrency"));
    EXPECT_FALSE(_game.RunUntil([] { return std::stoi(Counter()) > 99; }, 3));
    EXPECT_EQ(Counter(), "99/30");

    // From there on a refill would give nothing, so none is sold.
    ASSERT_TRUE(Follows(_game, R"(tap Energy
                                  tap EnergyWithCurrency
                                  expect BannerResponse/Text The lamp is full
                                  wait 2
                                  tap EnergyWithAd
                                  expect BannerResponse/Text The lamp is full)"));
    EXPECT_EQ(Gold(), 4700);
}

TEST_F(EnergyPopup, TheLastAdvertOfTheDayPaysAndLeavesACountdown) {
    for (int i = 0; i < 4; ++i) Service().GetAdWatchOffer()->OnOfferPurchasedSuccessfully.Raise();
    OpenWith(30);
    ASSERT_TRUE(Follows(_game, "expect Remaining Remaining Ad Watches: 1 \n tap EnergyWithAd \n wait FSMainMenu"));
    _game.Run(2);
    EXPECT_EQ(Counter(), "40/30");

    ASSERT_TRUE(Follows(_game, R"(tap Energy
                                  tap AdUnavailable
                                  expect BannerResponse/Text No adverts left today
                                  picture energy-refused)"));
    EXPECT_THAT(Scenes::FindObject("EnergyPopup/Popup/Card/Content/Offers/Advert/Terms/Note/Cooldown")
                    ->GetComponent<Label>()
                    ->Text(),
                testing::MatchesRegex("Ads Available in [0-9]+h [0-9][0-9]m"));
}

TEST_F(EnergyPopup, SaysWhyARefillFails) {
    _game.ExpectWarning("completed unsuccessfully");
    OpenWith(30);
    ASSERT_TRUE(Follows(_game, R"(tap EnergyWithAd
                                  tap CloseAdvert
                                  expect BannerResponse/Text The advert was cut short)"));
    Network::Settings().ForcedReachability = Reachability::None;
    for (const std::string button : {"EnergyWithAd", "EnergyWithCurrency"}) {
        _game.Run(2);
        ASSERT_TRUE(Follows(_game, "tap " + button + "\n expect BannerResponse/Text You are offline"));
    }
    EXPECT_EQ(_game.TopState(), "FSEnergyPopup");
    EXPECT_EQ(Service().GetCurrentEnergy(), 30);
    EXPECT_EQ(Gold(), 5000);
}

TEST_F(EnergyPopup, LeadsToTheShopWhenThePriceIsTooHigh) {
    _game.Account().Inventory.SetQuantity(CurrencyType::Gold, 299, {CurrencyChangeReason::Debug});
    OpenWith(3);
    ASSERT_TRUE(Follows(_game, R"(tap EnergyWithCurrency
                                  wait FSShopScreen
                                  expect BannerResponse/Text You cannot afford that)"));
    ASSERT_TRUE(Follows(_game, "tap Energy \n tap EnergyWithCurrency \n wait FSShopScreen"));
    EXPECT_EQ(Gold(), 299);
    EXPECT_EQ(Service().GetCurrentEnergy(), 3);
}

TEST_F(EnergyPopup, DoesNotLeadIntoAShopThatIsStillLocked) {
    _game.Account().UnlockedFeaturesState.SetFeatureState(FeatureType::Shop, FeatureStatusType::Locked);
    _game.Account().Inventory.SetQuantity(CurrencyType::Gold, 299, {CurrencyChangeReason::Debug});
    OpenWith(3);
    ASSERT_TRUE(
        Follows(_game, "tap EnergyWithCurrency \n expect BannerResponse/Text You cannot afford that \n wait 1"));
    EXPECT_EQ(_game.TopState(), "FSEnergyPopup");
}

TEST_F(EnergyPopup, ALateAdvertPaysAndClosesNothingElse) {
    OpenWith(30);
    ASSERT_TRUE(Follows(_game, "tap EnergyWithAd \n wait CloseAdvert"));
    _game.Send("Close");
    _game.Run(8);
    EXPECT_EQ(_game.TopState(), "FSMainMenu");
    EXPECT_EQ(Counter(), "40/30");

    ASSERT_TRUE(Follows(_game, "tap Energy \n tap EnergyWithAd \n wait CloseAdvert"));
    Menu().Stack().Push(std::make_shared<FSComingSoonPopup>());
    _game.Run(8);
    EXPECT_EQ(_game.TopState(), "FSComingSoonPopup");
    EXPECT_EQ(Counter(), "50/30");
}

class EnergyPopupIn : public EnergyPopup, public testing::WithParamInterface<std::string> {};

TEST_P(EnergyPopupIn, IsTidyWithAndWithoutAdverts) {
    Speak(GetParam());
    OpenWith(7);
    ExpectTidyAtEverySize(_game, "energy-" + GetParam());

    Energy::EnergyDataModel& data = Assets::Load<Energy::EnergyData>("Data/Settings/EnergyData")->DataModel;
    data.CurrencyAmount = 999'999'999;
    data.BuyEnergyAmount = 9999;
    UseUpAdverts();
    ASSERT_TRUE(Follows(_game, "tap Close \n wait FSMainMenu \n check \n tap Energy \n wait FSEnergyPopup"));
    ExpectTidyAtEverySize(_game, "energy-crowded-" + GetParam());
}

INSTANTIATE_TEST_SUITE_P(Languages, EnergyPopupIn, testing::ValuesIn(DemandingLanguages()));

}  // namespace
}  // namespace Veskar::Mirel::Game
