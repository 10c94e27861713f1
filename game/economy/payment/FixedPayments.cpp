#include "game/economy/payment/FixedPayments.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

constexpr int k_currencyIndex = 0;
constexpr int k_advertIndex = 1;

}  // namespace

std::shared_ptr<CurrencySpendPaymentMethod> PayWithCurrency(IPaymentMethodFactory& factory, CurrencyType currency,
                                                            int cost) {
    const auto model = std::make_shared<CurrencySpendPaymentMethodModel>();
    model->CurrencyType = currency;
    model->Cost = cost;
    return std::dynamic_pointer_cast<CurrencySpendPaymentMethod>(factory.GetPaymentMethod(model, k_currencyIndex));
}

std::shared_ptr<AdWatchPaymentMethod> PayWithAdvert(IPaymentMethodFactory& factory, std::string placementId) {
    const auto model = std::make_shared<AdWatchPaymentMethodModel>();
    model->AdPlacementId = std::move(placementId);
    return std::dynamic_pointer_cast<AdWatchPaymentMethod>(factory.GetPaymentMethod(model, k_advertIndex));
}

}  // namespace Veskar::Mirel::Game::Shop
