#include "engine/base/Errors.h"
#include "game/economy/payment/CurrencySpendWithConfirmationPaymentMethod.h"
#include "game/economy/payment/FixedPayments.h"
#include "game/economy/payment/Offer.h"
#include "tests/support/PaymentWorld.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::shared_ptr<CurrencySpendPaymentMethodModel> Gems(int cost) {
    const auto model = std::make_shared<CurrencySpendPaymentMethodModel>();
    model->CurrencyType = CurrencyType::Gem;
    model->Cost = cost;
    return model;
}

struct Paying : testing::Test {
    PaymentSuccessCallback Paid(const std::string& who) {
        return [this, who] { Answers.push_back(who + " paid"); };
    }
    PaymentFailureCallback Failed(const std::string& who) {
        return [this, who](PaymentFailureReasons reason, const std::string& context) {
            Answers.push_back(who + " " + EnumName(reason) + ": " + context);
        };
    }
    void Attempt(IPaymentMethod& method, const std::string& who = "buyer") {
        method.TryPurchase(Paid(who), Failed(who), World.Spend());
    }
    std::shared_ptr<IPaymentMethod> WithConfirmation(std::shared_ptr<IOfferPaymentMethodModel> model) {
        return World.Payments.GetPaymentMethodWithConfirmationIfPossible(model, 0, Payouts, "Art/Barrel");
    }
    std::vector<std::shared_ptr<IPaymentMethod>> OneOfEachKind() {
        return {WithConfirmation(std::make_shared<FreePaymentMethodModel>()),
                WithConfirmation(std::make_shared<AdWatchPaymentMethodModel>()),
                World.Payments.GetPaymentMethod(Gems(10), 0), WithConfirmation(Gems(10))};
    }

    PaymentWorld World;
    std::shared_ptr<PayoutList> Payouts = std::make_shared<PayoutList>();
    std::vector<std::string> Answers;
};

TEST_F(Paying, APriceIsTakenWholeOrNotAtAll) {
    const std::string refused = "buyer NotEnoughCurrency: Not Enough Currency: Gem";
    const struct {
        int Held, Cost, Left;
        std::string Answer;
    } cases[] = {{40, 50, 40, refused},
                 {50, 50, 0, "buyer paid"},
                 {0, 0, 0, "buyer paid"},
                 {40, -5, 40, refused},
                 {40, INT_MIN, 40, refused}};
    for (const auto& [held, cost, left, answer] : cases) {
        SCOPED_TRACE(cost);
        Answers.clear();
        World.Set(CurrencyType::Gem, held);
        Attempt(*World.Payments.GetPaymentMethod(Gems(cost), 0));
        EXPECT_THAT(Answers, ElementsAre(answer));
        EXPECT_EQ(World.Quantity(CurrencyType::Gem), left);
    }
}

TEST_F(Paying, TheSpendTellsItsListenersThePriceAndThePlace) {
    World.Set(CurrencyType::Gold, 500);
    World.Account().Inventory.AddDelegate([this](CurrencyType, auto, auto, const CurrencyTransactionInfo& info) {
        const auto& spend = dynamic_cast<const SpendInfo&>(info);
        Answers.push_back(spend.Context + ToJson(spend.Parameters));
    });
    const auto method = PayWithCurrency(World.Payments, CurrencyType::Gold, 300);
    Attempt(*method);
    EXPECT_THAT(Answers, ElementsAre(R"(Test{"gems_spent":300})", "buyer paid"));
    EXPECT_EQ(method->GetButtonText(), "<sprite name=Gold> 300");
}

TEST_F(Paying, NoKindWorksOffline) {
    World.Set(CurrencyType::Gem, 50);
    World.Connectivity.IsOnline = false;
    for (const auto& method : OneOfEachKind()) {
        Attempt(*method);
        method->TryPurchase(nullptr, nullptr, World.Spend());
    }
    const std::string offline = "buyer NotConnectedToInternet: Not connected to internet";
    EXPECT_THAT(Answers,
                ElementsAre(offline, "buyer NotConnectedToInternet: Not Connected to the internet", offline, offline));
    EXPECT_EQ(World.Quantity(CurrencyType::Gem), 50);
    EXPECT_FALSE(World.Confirmations.IsOpen());
}

TEST_F(Paying, EveryKindSavesASuccessOnceAndOutlivesBeingDroppedInIt) {
    World.Set(CurrencyType::Gem, 50);
    World.Account().Inventory.AddDelegate([this] { World.Save(); });
    auto methods = OneOfEachKind();
    for (auto& method : methods) {
        const int saves = World.Accounts->Saves;
        const auto deliver = [&] {
            method.reset();
            World.Save();
            World.Set(CurrencyType::Gold, World.Quantity(CurrencyType::Gold) + 100);
        };
        method->TryPurchase(deliver, nullptr, World.Spend());
        if (method && World.Confirmations.IsOpen()) World.Confirmations.Confirm();
        if (method) World.Adverts.WatchToTheEnd();
        EXPECT_EQ(World.Accounts->Saves, saves + 1);
    }
    World.Restart();
    EXPECT_EQ(World.Quantity(CurrencyType::Gem), 30);
    EXPECT_EQ(World.Quantity(CurrencyType::Gold), 400);
}

TEST_F(Paying, AConfirmedPriceIsTakenOnlyAtTheYesAndOnlyIfItIsStillThere) {
    World.Set(CurrencyType::Gem, 100);
    const auto method = WithConfirmation(Gems(50));
    Attempt(*method, "first");
    EXPECT_EQ(World.Confirmations.Shown.PaymentMethod, method.get());
    EXPECT_EQ(World.Confirmations.Shown.ImagePath, "Art/Barrel");
    EXPECT_EQ(World.Confirmations.Shown.Payouts, Payouts);
    World.Confirmations.Decline();

    Attempt(*method, "second");
    EXPECT_EQ(World.Quantity(CurrencyType::Gem), 100);
    World.Confirmations.Confirm();
    EXPECT_EQ(World.Quantity(CurrencyType::Gem), 50);

    Attempt(*method, "third");
    World.Set(CurrencyType::Gem, 49);
    World.Confirmations.Confirm();
    EXPECT_EQ(World.Quantity(CurrencyType::Gem), 49);
    EXPECT_THAT(Answers, ElementsAre("first CurrencySpendCancelled: The User closed the confirmation popup",
                                     "second paid", "third NotEnoughCurrency: Not Enough Currency: Gem"));
}

TEST_F(Paying, AnAdvertAnswersTheLatestAttempt) {
    const auto method = PayWithAdvert(World.Payments, "Shop Gems");
    Attempt(*method, "first");
    Attempt(*method, "second");
    World.Adverts.WatchToTheEnd();
    Attempt(*method, "third");
    World.Adverts.CloseEarly();
    EXPECT_THAT(Answers, ElementsAre("second paid", "third AdWatchFailed: Shop Gems"));
}

TEST_F(Paying, AModelOfNoKnownClassIsAnError) {
    EXPECT_THROW(World.Payments.GetPaymentMethod(nullptr, 0), ArgumentOutOfRangeError);
    EXPECT_THROW(WithConfirmation(std::make_shared<OfferPaymentMethodModel>()), ArgumentOutOfRangeError);
}

TEST_F(Paying, AnOfferTellsItsListenersBeforeTheBuyer) {
    World.Set(CurrencyType::Gem, 30);
    const auto offer = std::make_shared<Offer::Offer<CurrencySpendPaymentMethod>>(
        PayWithCurrency(World.Payments, CurrencyType::Gem, 30));
    offer->OnOfferPurchasedSuccessfully.Subscribe(Paid("view"));
    offer->OnOfferPurchaseFailure.Subscribe(Failed("view"));
    offer->AttemptPurchase(Paid("first"), Failed("first"), World.Spend());
    offer->AttemptPurchase(Paid("second"), Failed("second"), World.Spend());
    EXPECT_THAT(Answers, ElementsAre("view paid", "first paid", "view NotEnoughCurrency: Not Enough Currency: Gem",
                                     "second NotEnoughCurrency: Not Enough Currency: Gem"));
}

TEST_F(Paying, ADroppedOfferWaitsForItsAdvertAndNoLonger) {
    const auto attemptAndDrop = [this] {
        const auto offer =
            std::make_shared<Offer::Offer<AdWatchPaymentMethod>>(PayWithAdvert(World.Payments, "Play On"));
        offer->AttemptPurchase(Paid("buyer"), Failed("buyer"), World.Spend());
        return std::weak_ptr(offer);
    };
    const auto unanswered = attemptAndDrop();
    World.Adverts.BeUnavailable();
    EXPECT_TRUE(unanswered.expired());
    EXPECT_THAT(Answers, IsEmpty());

    const auto answered = attemptAndDrop();
    EXPECT_FALSE(answered.expired());
    World.Adverts.WatchToTheEnd();
    EXPECT_TRUE(answered.expired());
    EXPECT_THAT(Answers, ElementsAre("buyer paid"));
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Shop
