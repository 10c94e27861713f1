/*
 * Tests three kinds of popup on a bare flow stack, without the rest of the game: toasts,
 * announcements of new features, and the question before a currency is spent. The base fixture
 * places the templates and the stack, and the tests push states and drive them with scripted taps.
 * The confirmation fixture adds a purse, a payment factory and a list of answers, so a test can
 * compare what was shown, what was answered and what was spent. The parameterised fixture repeats
 * the layout checks in each language.
 */
#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "engine/render/Screen.h"
#include "framework/flow/views/FIButton.h"
#include "game/economy/payment/PaymentMethodModels.h"
#include "game/economy/shop/PayoutModels.h"
#include "game/progress/unlocks/UnlockFeaturesData.h"
#include "game/screens/popups/CurrencySpendConfirmationService.h"
#include "game/screens/popups/NewFeaturePopup.h"
#include "game/screens/popups/Toast.h"
#include "tests/support/Follows.h"
#include "tests/support/Languages.h"
#include "tests/support/PaymentWorld.h"
#include "tests/support/SceneStack.h"
#include "tests/support/Screens.h"

namespace Veskar::Mirel::Game {
namespace {

using NewFeature::UI::FSNewFeaturePopup;

class Popups : public testing::Test {
protected:
    Popups() {
        // The size comes before the templates are placed, and the touch coordinates used below,
        // such as 360 1200, count on it.
        Screen::SetSize({720, 1280});
        _world.Place(R"({"Template": "Prefabs/UI/Toast"})");
        _world.Place(R"({"Template": "Prefabs/UI/NewFeaturePopup"})");
    }

    // Asking takes half a second of world time, so that a closing popup can leave the stack first.
    // Keep this in mind where a test depends on timing.
    bool IsClosed() {
        _world.Run(0.5);
        return !_scene->Stack.Top();
    }

    PaymentWorld _world{{.Registrations = {RegisterAllTypes}}};
    Ref<SceneStack> _scene = &_world.Add<SceneStack>("Scene");
};

TEST_F(Popups, AToastGoesAndWhatItsAnswerOpensStays) {
    const auto next = [&] { _scene->Stack.Push(std::make_shared<Common::FSToast>("And now it is out.")); };
    _scene->Stack.Push(std::make_shared<Common::FSToast>("The tide has turned.", next));
    // The answer to the first toast pushes the second while the first is being dismissed. Closing
    // must take away the first one and leave the newcomer on the stack.
    ASSERT_TRUE(Follows(_world, "expect Info The tide has turned. \n tap Ok \n expect Info And now it is out."));
    EXPECT_FALSE(IsClosed());
    ExpectTidyAtEverySize(_world, "toast");
    ASSERT_TRUE(Follows(_world, "tap Ok"));
    EXPECT_TRUE(IsClosed());
}

TEST_F(Popups, ANewFeatureClosesToAnyTapOnceItsWaitIsOver) {
    const std::string tapTheSky = "touch 0 began 360 1200 \n touch 0 ended 360 1200";
    _scene->Stack.Push(std::make_shared<FSNewFeaturePopup>(FeatureType::Gear, "Sprites/Gear/Coat", "Gear", 1));
    // With time stopped, two seconds of running use up nothing of the popup's wait of 1, so the
    // button stays grey and neither Escape nor a tap closes it.
    Clock::SetTimeScale(0);
    _world.Run(2);
    ASSERT_TRUE(Follows(_world, "expect GotIt grey \n key Escape \n" + tapTheSky));
    EXPECT_FALSE(IsClosed());

    Clock::SetTimeScale(1);
    // 1.1 is just over the wait of 1, which starts to count down only now that time runs again.
    _world.Run(1.1);
    ASSERT_TRUE(Follows(_world, tapTheSky));
    EXPECT_TRUE(IsClosed());
}

TEST_F(Popups, ANewFeatureWithoutItsIconIsStillAnnounced) {
    _world.ExpectWarning("No path for unlocked feature ui data: Merge");
    _world.ExpectWarning("No sprite for unlocked feature ui data: Sprites/Nothing");
    for (const char* path : {"", "Sprites/Nothing"}) {
        // The last argument is the wait, here 0, so GotIt can be tapped without letting time pass
        // first.
        _scene->Stack.Push(std::make_shared<FSNewFeaturePopup>(FeatureType::Merge, path, "Gear", 0));
        ASSERT_TRUE(Follows(_world, "tap GotIt"));
        EXPECT_TRUE(IsClosed());
    }
}

class Confirmation : public Popups {
protected:
    Confirmation() {
        // 80 gems pay for one purchase at 50 but not for two.
        _world.Set(CurrencyType::Gem, 80);
        _service.SetFlowStack(&_scene->Stack);
    }

    /// Nobody keeps the payment method.
    void TryToBuy(Shop::PayoutList payouts, const std::string& imagePath) {
        const auto price = std::make_shared<Shop::CurrencySpendPaymentMethodModel>();
        price->CurrencyType = CurrencyType::Gem;
        price->Cost = 50;
        // The returned method is a temporary that is gone at the end of this statement, while the
        // popup is still open. The answers still have to arrive later. Success is noted as None,
        // so one list holds both outcomes in their order.
        _payments
            .GetPaymentMethodWithConfirmationIfPossible(price, 0, std::make_shared<Shop::PayoutList>(payouts),
                                                        imagePath)
            ->TryPurchase([this] { _answers.push_back(None); },
                          [this](auto reason, const std::string&) { _answers.push_back(reason); }, _world.Spend());
        _world.Run(0.5);
    }
    static auto Gold(int quantity) { return std::make_shared<Shop::CurrencyPayoutModel>(CurrencyType::Gold, quantity); }

    using enum Shop::PaymentFailureReasons;

    SceneObject& _confirmation = _world.Place(R"({"Template": "Prefabs/UI/CurrencyPurchaseConfirmationPopup"})");
    Shop::CurrencySpendConfirmationService _service;
    // The factory is given the confirmation service, which therefore has to be declared above it.
    Shop::PaymentMethodFactory _payments{_world.Connectivity, *_world.Accounts, _world.Adverts, _service};
    std::vector<Shop::PaymentFailureReasons> _answers;
};

TEST_F(Confirmation, ShowsGoodsBonusAndPriceAndSpendsOnlyOnPurchase) {
    // The first payout is shown as the goods and the second as the bonus: 1000 and +200.
    TryToBuy({Gold(1000), Gold(200)}, "Sprites/Shop/GoldBarrel");
    ASSERT_TRUE(Follows(_world,
                        "expect Quantity 1000 \n expect Bonus/Text BONUS +200 \n"
                        "expect Purchase/Text <sprite name=Gem> 50 \n tap Close"));
    EXPECT_TRUE(IsClosed());
    // Closing the popup is a refusal, so the purse is untouched.
    EXPECT_EQ(_world.Quantity(CurrencyType::Gem), 80);

    TryToBuy({std::make_shared<Shop::RandomGearPayoutModel>()}, "Sprites/Shop/PearlChest");
    const SceneObject& offer = *_confirmation.FindChild("Popup/Card/Content/Offer");
    // The same popup is used again. A random piece of gear has no quantity and comes without a
    // second payout, so both labels from the offer before have to be hidden.
    EXPECT_FALSE(offer.FindChild("Goods/Quantity")->IsActive());
    EXPECT_FALSE(offer.FindChild("Bonus")->IsActive());
    ASSERT_TRUE(Follows(_world, "picture confirmation-chest \n tap Purchase"));
    EXPECT_TRUE(IsClosed());
    // 80 - 50 = 30: the refused offer cost nothing and the accepted one was charged once.
    EXPECT_EQ(_world.Quantity(CurrencyType::Gem), 30);
    EXPECT_THAT(_answers, testing::ElementsAre(CurrencySpendCancelled, None));
}

TEST_F(Confirmation, IsAnsweredOnceHoweverFastThePlayerPresses) {
    // 500 gems would cover ten purchases, so a second charge could not go unnoticed for lack of
    // money.
    _world.Set(CurrencyType::Gem, 500);
    TryToBuy({Gold(1000)}, "Sprites/Shop/GoldBarrel");
    auto& purchase = *_confirmation.FindChild("Popup/Card/Content/Purchase")->GetComponent<Framework::Flow::FIButton>();
    for (int frame = 0; frame < 3; ++frame) {
        // Two presses fall within one frame and the next ones into the frames after it, while the
        // popup may still be closing. Six presses must make one purchase: 500 - 50 = 450.
        purchase.ForcePress();
        purchase.ForcePress();
        _world.RunFrames();
    }
    EXPECT_TRUE(IsClosed());
    EXPECT_EQ(_world.Quantity(CurrencyType::Gem), 450);
    EXPECT_THAT(_answers, testing::ElementsAre(None));
}

TEST_F(Confirmation, GoesWithItsSceneAndThenDeclinesUnasked) {
    // A missing picture is reported as an error.
    _world.ExpectError("Failed to load sprite in FSCurrencyPurchaseConfirmationPopup at path = Sprites/Nothing");
    TryToBuy({Gold(1000)}, "Sprites/Nothing");
    // The scene is destroyed with the question still unanswered, and the stack goes with it.
    _scene->GetObject().Destroy();
    _world.RunFrames();

    TryToBuy({Gold(1000)}, "Sprites/Shop/GoldBarrel");
    // Two attempts leave a single answer, a refusal, and the 80 gems show that neither was
    // charged.
    EXPECT_THAT(_answers, testing::ElementsAre(CurrencySpendCancelled));
    EXPECT_EQ(_world.Quantity(CurrencyType::Gem), 80);
}

class PopupsIn : public Confirmation, public testing::WithParamInterface<std::string> {};

TEST_P(PopupsIn, EveryShippedFeatureHasItsIconAndFits) {
    Speak(GetParam());
    // The loop runs over the shipped data and not over a list written here, so a feature added to
    // that data is checked without touching the test.
    for (const auto& [type, shown] : Assets::Load<UnlockFeaturesData>(UnlockFeaturesData::ResourcePath)->FeaturesUI()) {
        _scene->Stack.Push(std::make_shared<FSNewFeaturePopup>(type, shown.IconTemplatePath, shown.Description, 0));
        _world.Run(0.5);
        ExpectTidyAtEverySize(_world, Format("feature-{0}-{1}", EnumName(type), GetParam()));
        ASSERT_TRUE(Follows(_world, "tap GotIt"));
        // Each popup has to be gone before the next is pushed, or the tap on GotIt could meet the
        // wrong one.
        EXPECT_TRUE(IsClosed());
    }
}

TEST_P(PopupsIn, ALargeOfferAndItsBonusFit) {
    Speak(GetParam());
    // Nine digits in both the quantity and the bonus make this a wide offer in each language.
    TryToBuy({Gold(999'999'999), Gold(999'999'999)}, "Sprites/Shop/GoldHoard");
    ExpectTidyAtEverySize(_world, Format("confirmation-{0}", GetParam()));
}

INSTANTIATE_TEST_SUITE_P(Languages, PopupsIn, testing::ValuesIn(AllLanguages));

}  // namespace
}  // namespace Veskar::Mirel::Game
