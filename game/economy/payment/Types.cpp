#include "game/economy/payment/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/economy/payment/PaymentMethodModels.h"

namespace Veskar::Mirel::Game {

void RegisterPaymentTypes(TypeRegistry& types) {
    types.Add<Shop::AdWatchPaymentMethodModel>();
    types.Add<Shop::CurrencySpendPaymentMethodModel>();
    types.Add<Shop::FreePaymentMethodModel>();
}

}  // namespace Veskar::Mirel::Game
