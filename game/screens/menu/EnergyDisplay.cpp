/*
 * Keeps the energy counter and its recharge timer in step with what the player holds. The view
 * makes a presenter in Initialise and drops it when disabled. In between, the presenter listens to
 * the inventory, the energy service and the particle target, and writes back through the view's
 * setters. Shop purchases are skipped on the inventory path, because their icons bring the same
 * amount in through the particle target and it would be counted twice.
 */
#include "game/screens/menu/EnergyDisplay.h"

#include <algorithm>

#include "engine/ui/Label.h"
#include "game/common/utils/TextFormats.h"
#include "game/economy/energy/IEnergyService.h"
#include "game/screens/widgets/ParticleTargets.h"

namespace Veskar::Mirel::Game::Energy {

EnergyDisplayPresenter::EnergyDisplayPresenter(EnergyDisplayView& view, IEnergyService& energyService,
                                               CurrencyInventory& inventory, CurrencyParticleTarget& particleTarget)
    : _view(view), _energyService(energyService) {
    const auto onChanged = [this](CurrencyType, std::int64_t, std::int64_t delta, const CurrencyTransactionInfo& info) {
        if (info.CurrencyChangeReason != CurrencyChangeReason::ShopPurchase) UpdateDisplayByAmount(delta);
    };
    inventory.AddDelegate(CurrencyType::Energy, this, onChanged);
    energyService.OnUpdateTimer.Subscribe(this, &EnergyDisplayPresenter::UpdateTimer);
    particleTarget.ReceiverAction.Subscribe(this, &EnergyDisplayPresenter::UpdateDisplayByAmount);
    particleTarget.OnCollected.Subscribe(this, &EnergyDisplayPresenter::ShowHolding);
    UpdateTimer();
    ShowHolding();
}

void EnergyDisplayPresenter::UpdateTimer() {
    const TimeSpan left = std::max(_energyService.GetTimeUntilRecharge(), TimeSpan::Zero());
    _view.SetTimerVisible(_energyService.GetEnergyState() == EnergyState::Recharging);
    // Hours appear only from one hour up: 3599 seconds reads 59:59, 3600 reads 01:00:00.
    _view.SetTimerText(left.ToString(left >= TimeSpan::FromHours(1) ? R"(hh\:mm\:ss)" : R"(mm\:ss)"));
}

void EnergyDisplayPresenter::UpdateDisplayByAmount(std::int64_t delta) {
    using Mirel::Utils::NumberExtensions;
    // The stored count may fall below zero; only the text stops at 0. Showing 7 of 12 held while 5
    // are in flight, a spend of 10 gives -3 and the text 0, and the 5 arriving then bring it to
    // the 2 really held.
    _valueAsInteger = std::min<std::int64_t>(_valueAsInteger + delta, _energyService.GetCurrentEnergy());
    _view.SetDisplayText(NumberExtensions::ToShortNumber(std::max<std::int64_t>(_valueAsInteger, 0)) + "/" +
                         NumberExtensions::ToShortNumber(_energyService.MaxEnergy()));
}

void EnergyDisplayPresenter::ShowHolding() {
    // The difference cancels the old count, so the result is exactly the holding.
    UpdateDisplayByAmount(_energyService.GetCurrentEnergy() - _valueAsInteger);
}

void EnergyDisplayView::Initialise(IEnergyService& energyService, CurrencyInventory& inventory) {
    _presenter.emplace(*this, energyService, inventory, *_particleTarget);
}

void EnergyDisplayView::SetDisplayText(std::string_view text) {
    _amountText->SetText(text);
}

void EnergyDisplayView::SetTimerVisible(bool isVisible) {
    _timerRoot->SetActive(isVisible);
}

void EnergyDisplayView::SetTimerText(std::string_view text) {
    _timerText->SetText(text);
}

}  // namespace Veskar::Mirel::Game::Energy
