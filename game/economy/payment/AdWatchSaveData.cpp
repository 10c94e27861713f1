/*
 * Reads and writes a watch count and a cooldown end under two keys that the derived class
 * supplies. Nothing is cached: each call asks for the active account anew. Recording and resetting
 * both go through `Store`, which writes the two values together.
 */
#include "game/economy/payment/AdWatchSaveData.h"

#include "engine/base/StoredTime.h"
#include "game/economy/account/GameAccount.h"
#include "game/economy/account/StoredCount.h"
#include "services/account/AccountService.h"

namespace Veskar::Mirel::Game::Offer {

AdWatchSaveData::AdWatchSaveData(const AccountService& saveDataProvider, std::string watchesKey,
                                 std::string cooldownKey, SaveTo saveTo)
    : _saveDataProvider(saveDataProvider),
      _watchesKey(std::move(watchesKey)),
      _cooldownKey(std::move(cooldownKey)),
      _saveTo(saveTo) {}

int AdWatchSaveData::AdWatches() const {
    const auto& account = _saveDataProvider.ActiveAccount();
    return account ? account->Ints().GetValueOrDefault(_watchesKey) : 0;
}

int AdWatchSaveData::AdsLeftOf(int cap) const {
    // Subtracts in 64 bits, so that no pair of values overflows: a cap of 5 with 7 watched gives
    // -2.
    return Framework::Inventory::ToQuantity(std::int64_t{cap} - AdWatches());
}

DateTime AdWatchSaveData::AdWatchCooldownEndTime() const {
    const auto& account = _saveDataProvider.ActiveAccount();
    return account ? account->Dates().GetValueOrDefault(_cooldownKey) : DateTime::Min();
}

bool AdWatchSaveData::HasCooldownEnded(DateTime now, int resetTime) const {
    // The longest cooldown that `RecordAdWatch` can set: one begun at 00:00 with a `resetTime` of
    // 3600 ends 25 hours later.
    const TimeSpan longest = TimeSpan::FromDays(1) + TimeSpan::FromSeconds(resetTime);
    // An unset end is the earliest date and would pass for one long gone, hence the first test.
    return OnCooldown() && HasEnded(AdWatchCooldownEndTime(), longest, now);
}

void AdWatchSaveData::RecordAdWatch(DateTime now, int resetTime) {
    // Later watches keep the first one's end. Begun at 23:00 with a `resetTime` of 3600, it ends
    // at 01:00, two hours on. An end that has passed still counts as set, so a new cooldown can
    // begin only after `ResetAdWatches`.
    const DateTime end = OnCooldown() ? AdWatchCooldownEndTime() : now.AddDays(1).Date().AddSeconds(resetTime);
    Store(OneMore(AdWatches()), end, true);
}

void AdWatchSaveData::ResetAdWatches(bool requestSave) {
    Store(0, DateTime::Min(), requestSave);
}

void AdWatchSaveData::Store(int watches, DateTime cooldownEnd, bool requestSave) {
    const auto& account = _saveDataProvider.ActiveAccount();
    if (!account) return;

    account->Ints().Set(_watchesKey, watches);
    account->Dates().Set(_cooldownKey, cooldownEnd);
    if (requestSave) account->RequestSave(true, _saveTo == SaveTo::DeviceAndCloud);
}

}  // namespace Veskar::Mirel::Game::Offer
