/*
 * Builds an editor row for each currency and writes a row's number back when it is set. A row
 * knows nothing of currencies: it edits a number and passes it with its title to a delegate. The
 * title is the enum name, which SetCurrency parses back into the type, so changing the title's
 * text would break the link.
 */
#include "qa/pages/InventoryDebugPage.h"

#include "engine/reflect/Enums.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/energy/EnergyService.h"
#include "game/economy/saving/GameAccountService.h"

namespace Veskar::Mirel::Game::QA {
namespace {

constexpr int k_mostOfACurrency = 999'999;

CurrencyInventory* ActiveInventory() {
    auto* accounts = AppService<GameAccountService>();
    return accounts ? accounts->Inventory() : nullptr;
}

void SetCurrency(const std::string& name, int quantity) {
    const std::optional<CurrencyType> type = ParseEnum<CurrencyType>(name);
    CurrencyInventory* inventory = ActiveInventory();
    if (!type || !inventory) return;

    // Energy is set through its own service, not in the inventory, yet this path too is reached
    // only when there is an active inventory.
    if (type != CurrencyType::Energy)
        inventory->SetQuantity(*type, quantity, {CurrencyChangeReason::Debug});
    else if (auto* energy = AppService<Energy::EnergyService>())
        energy->SetEnergy(quantity);
}

}  // namespace

void IntegerDebugHelper::Initialise(const std::string& title, int min, int max, int current,
                                    DelegateFunction setDelegate) {
    GetObject().SetName(title);
    _titleText->SetText(title);
    _minValue = min;
    _maxValue = max;
    _setDelegate = std::move(setDelegate);
    ShowValue(current);
}

void IntegerDebugHelper::OnAdjustPressed(int delta) {
    // The sum is formed in 64 bits, so it cannot overflow an int before it is clamped: 999,990
    // plus 100 gives 999,999.
    ShowValue(static_cast<int>(std::clamp<std::int64_t>(std::int64_t{_value} + delta, _minValue, _maxValue)));
}

void IntegerDebugHelper::OnSetPressed() {
    if (_setDelegate) _setDelegate(_titleText->Text(), _value);
}

void IntegerDebugHelper::ShowValue(int value) {
    _value = value;
    _valueText->SetText(std::to_string(value));
}

void InventoryDebugPage::OnPageOpened() {
    DebugMenuPage::OnPageOpened();
    _currencyParent->DestroyChildren();
    const CurrencyInventory* inventory = ActiveInventory();
    if (!inventory) return;

    for (const CurrencyType type : EnumValues<CurrencyType>()) {
        // Empty is an enum value but gets no row.
        if (type == CurrencyType::Empty) continue;
        Instantiate(*_integerDebugHelper, _currencyParent.Get())
            .Initialise(EnumName(type), 0, k_mostOfACurrency, inventory->GetQuantity(type), SetCurrency);
    }
}

void InventoryDebugPage::OnPageClosed() {
    _currencyParent->DestroyChildren();
    DebugMenuPage::OnPageClosed();
}

}  // namespace Veskar::Mirel::Game::QA
