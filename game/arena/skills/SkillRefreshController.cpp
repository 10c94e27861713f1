/*
 * Decides whether a re-roll may be bought, takes the payment and has the skill system draw again.
 * `CanRefreshSkills` checks the level band, the remaining count, the cooldown and the funds.
 * `RefreshSkills` itself needs only a method and a successful payment, so ask the first before
 * calling it. Both work on the current method, which `CountPayment` moves on.
 */
#include "game/arena/skills/SkillRefreshController.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/StoredTime.h"
#include "game/arena/skills/IRerollWallet.h"
#include "game/arena/skills/SkillSystem.h"
#include "services/timeservice/ITimeProvider.h"

namespace Veskar::Mirel::Game {
namespace {

// A new kind of method needs support here and in both callers, `CanAfford` and `TryPay`, or it
// throws.
const CurrencySpendSkillRefreshPaymentMethod& PriceOf(const ISkillRefreshPaymentMethod& method) {
    if (const auto* price = As<CurrencySpendSkillRefreshPaymentMethod>(&method)) return *price;
    throw ArgumentOutOfRangeError("method",
                                  Format("Unrecognised Type: {0} in SkillRefreshController", typeid(method).name()));
}

}  // namespace

SkillRefreshController::SkillRefreshController(SkillSystem& skillSystem, const ISkillRefreshData& refreshConfig,
                                               IRerollWallet* wallet, Core::TimeService::ITimeProvider& timeProvider)
    : _skillSystem(skillSystem), _refreshConfig(refreshConfig), _wallet(wallet), _timeProvider(timeProvider) {
    // Limits of 2 and 3 make 5 re-rolls for the run.
    for (const auto& method : refreshConfig.RefreshPaymentMethods)
        if (method) _totalRefreshesAvailable += method->Limit;
}

bool SkillRefreshController::CanRefreshSkills(std::uint32_t level) const {
    const ISkillRefreshPaymentMethod* method = CurrentPaymentMethod();
    if (!method) return false;

    const bool isOffCooldown = IsOffCooldown(*method);
    const bool canAfford = CanAfford(*method);
    Log::Info(Format("{0} - {1}", isOffCooldown, canAfford));

    // The level is unsigned and the bounds are signed. A plain comparison would turn a bound of -1
    // into a huge number.
    const bool isInBand = std::cmp_greater_equal(level, _refreshConfig.RefreshMinPlayerLevel) &&
                          std::cmp_less_equal(level, _refreshConfig.RefreshMaxPlayerLevel);
    return isInBand && RemainingRefreshAmount() > 0 && isOffCooldown && canAfford;
}

SkillEntries SkillRefreshController::RefreshSkills(std::uint32_t level) {
    const ISkillRefreshPaymentMethod* method = CurrentPaymentMethod();
    if (!method || !TryPay(*method)) return _skillSystem.LastShownSkills();

    CountPayment(*method);
    // Cleared before the draw, so that the skill chosen last is not barred from the new offer.
    _skillSystem.LastSelectedSkill = nullptr;
    return _skillSystem.GetSkillSelection(level);
}

const ISkillRefreshPaymentMethod* SkillRefreshController::CurrentPaymentMethod() const {
    const auto& methods = _refreshConfig.RefreshPaymentMethods;
    return methods.empty() ? nullptr : methods[_currentPaymentIndex].get();
}

int SkillRefreshController::GetFunds(CurrencyType type) const {
    return _wallet ? _wallet->GetQuantity(type) : 0;
}

// No date means that the current method has not been paid with yet, so there is nothing to wait
// for.
bool SkillRefreshController::IsOffCooldown(const ISkillRefreshPaymentMethod& method) const {
    return !_lastPaymentDate ||
           IsOver(*_lastPaymentDate, TimeSpan::FromSeconds(method.CooldownSeconds), _timeProvider.UtcNow());
}

bool SkillRefreshController::CanAfford(const ISkillRefreshPaymentMethod& method) const {
    const auto& price = PriceOf(method);
    return _wallet && _wallet->GetQuantity(price.CurrencyType) >= price.Cost;
}

bool SkillRefreshController::TryPay(const ISkillRefreshPaymentMethod& method) {
    const auto& price = PriceOf(method);
    return _wallet && _wallet->TrySpend(price.CurrencyType, price.Cost);
}

// With limits of 2 and 3, the second payment brings the count to 2 and makes the next method
// current, with its own count from 0. The last method stays current even when used up, which keeps
// the index valid; `RemainingRefreshAmount` then ends the sales.
void SkillRefreshController::CountPayment(const ISkillRefreshPaymentMethod& method) {
    ++_currentRefreshes;
    ++_currentPaymentCount;
    _lastPaymentDate = _timeProvider.UtcNow();

    const bool isUsedUp = method.IsLimited && _currentPaymentCount >= method.Limit;
    const bool isLast = _currentPaymentIndex + 1 == _refreshConfig.RefreshPaymentMethods.size();
    if (!isUsedUp || isLast) return;

    ++_currentPaymentIndex;
    _currentPaymentCount = 0;
    // The next method must not wait for a payment made with the previous one.
    _lastPaymentDate.reset();
}

}  // namespace Veskar::Mirel::Game
