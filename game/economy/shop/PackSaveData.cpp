#include "game/economy/shop/PackSaveData.h"

#include "game/economy/account/ActiveAccountService.h"
#include "game/economy/account/StoredJson.h"

namespace Veskar::Mirel::Game::Shop {

PackSaveData::PackSaveData(ActiveAccountService& accountService) : _accountService(accountService) {
    accountService.ActiveGameAccountChanged.Subscribe(this, &PackSaveData::Load);
    if (accountService.IsReady()) Load(*accountService.ActiveAccount());
}

bool PackSaveData::HasSeenPackOffer(const std::string& key) const {
    const bool* hasSeen = _data.HasSeenPackOffer.Find(key);
    return hasSeen && *hasSeen;
}

void PackSaveData::WriteDataToAccount() {
    GameAccount& account = *_accountService.ActiveAccount();
    WriteStoredJson(account, k_packOfferSaveDataKey, _data);
    account.RequestSave(true, false);
}

void PackSaveData::Load(GameAccount& account) {
    _data = ReadStoredJson<SaveDataModel>(account, k_packOfferSaveDataKey);
}

}  // namespace Veskar::Mirel::Game::Shop
