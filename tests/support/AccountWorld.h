#pragma once

// A world with an empty account that is saved in memory, and a date that only the test moves.
//
//     AccountWorld world;
//     world.Set(CurrencyType::Gem, 50);
//     ChestService chests(*world.Accounts, world.Time);
//     chests.Buy();
//     EXPECT_EQ(world.Accounts->Saves, 1);
//     world.Restart();  // what was not saved is gone
//     EXPECT_EQ(world.Quantity(CurrencyType::Gem), 20);

#include "engine/json/Json.h"
#include "game/economy/account/ActiveAccountService.h"
#include "services/timeservice/ITimeProvider.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {

struct TestTime final : Core::TimeService::ITimeProvider {
    DateTime UtcNow() override { return Now; }
    void Pass(double seconds) { Now = Now.AddSeconds(seconds); }

    DateTime Now = DateTime::Utc(2024, 3, 1, 12);
};

/// Every save ends inside its call.
class MemoryAccountService final : public ActiveAccountService {
public:
    /// Makes a new account of the text the active one, and frees the old. An empty text gives an empty account.
    GameAccount& Link(const std::string& json = "") {
        auto data = std::make_shared<BaseData>();
        PopulateFromJson(json, *data);
        SetActiveAccount(std::make_shared<GameAccount>(*this, std::move(data)));
        return *ActiveAccount();
    }

    int Saves = 0;
    int RemoteSaves = 0;  // those of them that were for the cloud too
    std::string SavedJson;

private:
    Task<bool> Store(std::shared_ptr<BaseData> data, bool, bool remote) override {
        ++Saves;
        RemoteSaves += remote;
        SavedJson = ToJson(*data);
        co_return true;
    }
};

class AccountWorld : public TestWorld {
public:
    explicit AccountWorld(const WorldSettings& settings = {}) : TestWorld(settings) { Accounts->Link(); }

    GameAccount& Account() { return *Accounts->ActiveAccount(); }
    int Quantity(CurrencyType currency) { return Account().Inventory.GetQuantity(currency); }
    /// Does not save.
    void Set(CurrencyType currency, int quantity) {
        Account().Inventory.SetQuantity(currency, quantity, {CurrencyChangeReason::Debug});
    }
    void Save() { Account().RequestSave(true, false); }

    /// The account is what was saved last, and saves are counted anew. `Accounts` stays, and tells of the change: drop
    /// the services under test before, and make them again after.
    void Restart() {
        Accounts->Saves = Accounts->RemoteSaves = 0;
        Accounts->Link(Accounts->SavedJson);
    }
    /// As when a cloud save wins. `json` is a `SavedJson` of earlier, or empty for an empty account.
    GameAccount& SwapAccount(const std::string& json = "") { return Accounts->Link(json); }

    TestTime Time;
    const std::shared_ptr<MemoryAccountService> Accounts = std::make_shared<MemoryAccountService>();
};

}  // namespace Veskar::Mirel::Game
