#pragma once

#include <map>

#include "services/datastore/DataStoreManager.h"
#include "services/files/EncryptedFileSystem.h"

namespace Veskar::Sample {

class Purse : public Core::DataStore::Definition::DataStoreBase {
public:
    int Gold() const { return _gold; }
    int Gems() const { return _gems; }
    void SetGold(int gold) { SetField(_gold, gold, "Gold"); }
    void SetGems(int gems) { SetField(_gems, gems, "Gems"); }
    void SetBankToken(std::string token) { SetField(_bankToken, std::move(token), "BankToken"); }
    void SetNotes(std::map<std::string, std::string> notes) { SetField(_notes, std::move(notes), "Notes"); }

    static void Describe(RulesOf<Purse>& rules) {
        rules.Names(Naming::Capitalised);
        rules.Member(&Purse::_bankToken).OmitDefault();
        rules.Member(&Purse::_notes).OmitDefault();
    }

private:
    int _gold = 0;
    int _gems = 0;
    std::string _bankToken;
    std::map<std::string, std::string> _notes;
    ORVANE_MEMBERS(Purse, (), _gold, _gems, _bankToken, _notes)
};

class OpenPurse : public Purse, public Core::DataStore::Definition::UnencryptedDataStoreAttribute {};

class PreciousPurse : public Purse, public Core::DataStore::Definition::KeptTwiceAttribute {};

/// What a service has after a start of the game.
struct Stores : Core::DataStore::DataStoreManager {
    explicit Stores(const std::string& folder, IDisk& disk = SystemDisk())
        : DataStoreManager(std::make_shared<Core::FileManagement::UnencryptedFileSystem>(folder, disk),
                           std::make_shared<Core::FileManagement::EncryptedFileSystem>(folder, disk)) {}
};

}  // namespace Veskar::Sample
