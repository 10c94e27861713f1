#pragma once

// The application makes one, after the account service, the ad watcher and the confirmation service, and hands it to
// energy, shop and play-on. It needs no start. What it is given must outlive it and its payment methods.

#include "game/economy/payment/IPaymentMethodFactory.h"

namespace Veskar::Core::ConnectivityService {
struct IConnectivityService;
}

namespace Veskar::Game::Services::Ads {
struct IAdWatcher;
}

namespace Veskar::Mirel::Game {
struct IInventoryProvider;
}

namespace Veskar::Mirel::Game::Shop {

struct ICurrencySpendConfirmationRequester;

class PaymentMethodFactory final : public IPaymentMethodFactory {
public:
    PaymentMethodFactory(const Core::ConnectivityService::IConnectivityService& connectivity,
                         IInventoryProvider& inventoryProvider, Veskar::Game::Services::Ads::IAdWatcher& adWatcher,
                         ICurrencySpendConfirmationRequester& confirmationRequester)
        : _connectivity(connectivity),
          _inventoryProvider(inventoryProvider),
          _adWatcher(adWatcher),
          _confirmationRequester(confirmationRequester) {}

    std::shared_ptr<IPaymentMethod> GetPaymentMethod(std::shared_ptr<const IOfferPaymentMethodModel> model,
                                                     int index) override;
    std::shared_ptr<IPaymentMethod> GetPaymentMethodWithConfirmationIfPossible(
        std::shared_ptr<const IOfferPaymentMethodModel> model, int index, std::shared_ptr<const PayoutList> payouts,
        std::string imagePath) override;

private:
    const Core::ConnectivityService::IConnectivityService& _connectivity;
    IInventoryProvider& _inventoryProvider;
    Veskar::Game::Services::Ads::IAdWatcher& _adWatcher;
    ICurrencySpendConfirmationRequester& _confirmationRequester;
};

}  // namespace Veskar::Mirel::Game::Shop
