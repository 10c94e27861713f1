#pragma once

#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/reflect/Members.h"

namespace Veskar::Mirel::Game {
class ActiveAccountService;
class GameAccount;
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Shop {

/// Which packs the player has seen, by item id. It follows the active account.
class PackSaveData final : public Referable {
public:
    static constexpr const char* k_packOfferSaveDataKey = "pack_offer";

    explicit PackSaveData(ActiveAccountService& accountService);

    bool HasSeenPackOffer(const std::string& key) const;
    /// A flag that is there stays as it is. Does not write.
    void UpdateHasSeenPackOffer(const std::string& key, bool hasSeen) { _data.HasSeenPackOffer.emplace(key, hasSeen); }
    /// Saves to the device only.
    void WriteDataToAccount();

private:
    struct SaveDataModel {
        OrderedMap<std::string, bool> HasSeenPackOffer;
        ORVANE_MEMBERS(SaveDataModel, (), HasSeenPackOffer)
    };

    void Load(GameAccount& account);

    ActiveAccountService& _accountService;
    SaveDataModel _data;
};

}  // namespace Veskar::Mirel::Game::Shop
