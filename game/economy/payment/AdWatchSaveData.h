#pragma once

// How many adverts were watched for an offer, and when their cooldown ends. Both live in the active account alone, so
// nothing of one account can reach the next. Without an account they read as none, and nothing is written.

#include <string>

#include "engine/base/DateTime.h"

namespace Veskar::Framework::Account {
template <class T>
class AccountService;
}

namespace Veskar::Mirel::Game {
class GameAccount;
}

namespace Veskar::Mirel::Game::Offer {

class AdWatchSaveData {
public:
    using AccountService = Framework::Account::AccountService<GameAccount>;

    /// Negative when more were watched.
    int AdsLeftOf(int cap) const;
    /// Unset while there is no cooldown.
    DateTime AdWatchCooldownEndTime() const;
    bool OnCooldown() const { return AdWatchCooldownEndTime().IsSet(); }
    /// False without one. The reset time is that of `RecordAdWatch`.
    bool HasCooldownEnded(DateTime now, int resetTime) const;

    /// Counts one, and saves. The first begins a cooldown that ends `resetTime` seconds after the next midnight.
    void RecordAdWatch(DateTime now, int resetTime);
    void ResetAdWatches(bool requestSave);

protected:
    enum class SaveTo { Device, DeviceAndCloud };

    AdWatchSaveData(const AccountService& saveDataProvider, std::string watchesKey, std::string cooldownKey,
                    SaveTo saveTo);

private:
    int AdWatches() const;
    void Store(int watches, DateTime cooldownEnd, bool requestSave);

    const AccountService& _saveDataProvider;
    std::string _watchesKey;
    std::string _cooldownKey;
    SaveTo _saveTo;
};

}  // namespace Veskar::Mirel::Game::Offer
