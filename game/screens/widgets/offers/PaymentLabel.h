#pragma once

// The button that says how an offer is paid.

#include <functional>
#include <string_view>

#include "engine/scene/Component.h"
#include "game/economy/payment/IPaymentMethod.h"

namespace Orvane {
class Button;
class Label;
}  // namespace Orvane

namespace Veskar::Mirel::Game::Shop {

class PaymentLabel final : public Component {
public:
    void SetLabelText(std::string_view text);
    /// For as long as the label lives.
    void SetOnClickMethod(std::function<void()> action);

private:
    Ref<Label> _label;
    Ref<Button> _button;

    ORVANE_MEMBERS(PaymentLabel, (), _label, _button)
};

class PaymentLabelFactory final : public Component {
public:
    /// Throws for a kind of payment that it has no label for.
    PaymentLabel& CreateLabelForPaymentType(const IPaymentMethod& paymentMethod, SceneObject& parent) const;
    /// Only an advert is ever shown while it cannot be used. The label's text is for its countdown.
    PaymentLabel& CreateInactiveLabelForPaymentType(SceneObject& parent) const;

private:
    // Templates.
    PaymentLabel* _freeLabel = nullptr;
    PaymentLabel* _currencySpendLabel = nullptr;
    PaymentLabel* _adWatchLabel = nullptr;
    PaymentLabel* _adWatchInactiveLabel = nullptr;

    ORVANE_MEMBERS(PaymentLabelFactory, (), _freeLabel, _currencySpendLabel, _adWatchLabel, _adWatchInactiveLabel)
};

}  // namespace Veskar::Mirel::Game::Shop
