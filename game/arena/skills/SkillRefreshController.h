#pragma once

// Sells re-rolls of the offer. Each payment method is used up to its limit, then the next takes over. The counts begin
// anew with every run.

#include <cstdint>
#include <optional>

#include "engine/base/DateTime.h"
#include "game/arena/skills/SkillEntry.h"
#include "game/arena/skills/SkillRefreshData.h"

namespace Veskar::Core::TimeService {
struct ITimeProvider;
}

namespace Veskar::Mirel::Game {

class SkillSystem;
struct IRerollWallet;

class SkillRefreshController {
public:
    /// All of them outlive it. Without a wallet nothing can be afforded.
    SkillRefreshController(SkillSystem& skillSystem, const ISkillRefreshData& refreshConfig, IRerollWallet* wallet,
                           Core::TimeService::ITimeProvider& timeProvider);

    /// Whether the popup may offer one now.
    bool CanRefreshSkills(std::uint32_t level) const;
    /// Pays, and makes a new offer. When the payment fails nothing is counted, and the answer is the offer as it was.
    SkillEntries RefreshSkills(std::uint32_t level);

    int RemainingRefreshAmount() const { return _totalRefreshesAvailable - _currentRefreshes; }
    /// What the next re-roll is paid by; null when the data names no method.
    const ISkillRefreshPaymentMethod* CurrentPaymentMethod() const;
    /// What the player has of it to pay from.
    int GetFunds(CurrencyType type) const;

private:
    bool IsOffCooldown(const ISkillRefreshPaymentMethod& method) const;
    bool CanAfford(const ISkillRefreshPaymentMethod& method) const;
    bool TryPay(const ISkillRefreshPaymentMethod& method);
    void CountPayment(const ISkillRefreshPaymentMethod& method);

    SkillSystem& _skillSystem;
    const ISkillRefreshData& _refreshConfig;
    IRerollWallet* _wallet;
    Core::TimeService::ITimeProvider& _timeProvider;

    int _currentRefreshes = 0;
    int _totalRefreshesAvailable = 0;
    std::size_t _currentPaymentIndex = 0;
    int _currentPaymentCount = 0;
    std::optional<DateTime> _lastPaymentDate;  // with the current method
};

}  // namespace Veskar::Mirel::Game
