#include "game/screens/widgets/offers/PaymentLabel.h"

#include "engine/base/Casts.h"
#include "engine/scene/Copy.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "game/economy/payment/AdWatchPaymentMethod.h"
#include "game/economy/payment/CurrencySpendPaymentMethod.h"
#include "game/economy/payment/FreePaymentMethod.h"

namespace Veskar::Mirel::Game::Shop {

void PaymentLabel::SetLabelText(std::string_view text) {
    _label->SetText(text);
}

void PaymentLabel::SetOnClickMethod(std::function<void()> action) {
    _button->OnClick().Subscribe(this, std::move(action));
}

PaymentLabel& PaymentLabelFactory::CreateLabelForPaymentType(const IPaymentMethod& paymentMethod,
                                                             SceneObject& parent) const {
    if (As<FreePaymentMethod>(&paymentMethod)) return Instantiate(*_freeLabel, &parent);
    if (As<AdWatchPaymentMethod>(&paymentMethod)) return Instantiate(*_adWatchLabel, &parent);

    const auto* spend = As<CurrencySpendPaymentMethod>(&paymentMethod);
    if (!spend) throw ArgumentError("paymentMethod", "paymentMethod not recognised by PaymentLabelFactory");
    PaymentLabel& label = Instantiate(*_currencySpendLabel, &parent);
    label.SetLabelText(spend->GetButtonText());
    return label;
}

PaymentLabel& PaymentLabelFactory::CreateInactiveLabelForPaymentType(SceneObject& parent) const {
    return Instantiate(*_adWatchInactiveLabel, &parent);
}

}  // namespace Veskar::Mirel::Game::Shop
