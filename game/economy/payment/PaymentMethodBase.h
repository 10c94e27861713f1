#pragma once

#include <memory>

#include "game/economy/payment/IPaymentMethod.h"

namespace Veskar::Core::ConnectivityService {
struct IConnectivityService;
}

namespace Veskar::Mirel::Game {
struct IInventoryProvider;
}

namespace Veskar::Mirel::Game::Shop {

/// What all kinds share: none works offline, and each saves a success once. They are always owned by a `shared_ptr`.
class PaymentMethodBase : public IPaymentMethod, public std::enable_shared_from_this<PaymentMethodBase> {
public:
    using IConnectivityService = Core::ConnectivityService::IConnectivityService;

    bool CanPurchase(PaymentFailureReasons& reason) const override;
    int Index() const final { return _index; }
    bool HasCooldown() const final { return true; }

protected:
    struct Callbacks {
        PaymentSuccessCallback OnSuccess;
        PaymentFailureCallback OnFailure;
    };

    static constexpr const char* k_notConnected = "Not connected to internet";

    PaymentMethodBase(int index, IInventoryProvider& inventoryProvider, const IConnectivityService& connectivity)
        : _inventoryProvider(inventoryProvider), _index(index), _connectivity(connectivity) {}

    // Both call a copy, as the callback may start another attempt, which replaces the kept one.
    void Succeed(PaymentSuccessCallback onSuccess) const;
    static void Fail(PaymentFailureCallback onFailure, PaymentFailureReasons reason, const std::string& context);

    /// For an answer that comes later. These replace the callbacks of an attempt that is still open.
    std::shared_ptr<const Callbacks> Keep(Callbacks latest);

    template <class Self>
    static std::shared_ptr<Self> Share(Self* self) {
        return std::static_pointer_cast<Self>(self->shared_from_this());
    }

    IInventoryProvider& _inventoryProvider;

private:
    int _index;
    const IConnectivityService& _connectivity;
    // Callbacks hold their offer, which holds this. So they belong to whoever owes the answer, and go with that debt.
    std::weak_ptr<Callbacks> _kept;
};

}  // namespace Veskar::Mirel::Game::Shop
