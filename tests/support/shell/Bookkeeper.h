#pragma once

// Balances the account after each frame, by the prices and payouts of the shipped data: every spend has its goods, all
// goods that have a price were paid for, and no holding is negative. What does not add up fails the test.

#include <map>

#include "game/economy/account/GameAccount.h"
#include "game/economy/gear/GearPiece.h"

namespace Veskar::Mirel::Game {

namespace Shop {
struct ShopOfferModel;
}

/// In energy, which all shipped arenas take.
int EntryPriceOf(int arenaIndex);

class Bookkeeper : public Referable {
public:
    /// How often each kind of purchase was made, over several sittings.
    using Tally = std::map<std::string, int>;

    Bookkeeper(GameAccount& account, Tally& tally);

    void CloseFrame();
    /// An arena has been paid for, and its run has not begun yet.
    bool IsRunOwed() const { return _isRunOwed; }

private:
    using Amounts = std::map<CurrencyType, std::int64_t>;

    struct Frame {
        Amounts Spent;                             // less each price that has been accounted for
        std::map<std::string, Amounts> PaidFor;    // by what the spend says it is for
        std::map<std::string, Amounts> Delivered;  // by the shop's item
        std::int64_t EnergyBought = 0;
        std::int64_t GearGained = 0;
    };

    void Book(CurrencyType currency, std::int64_t held, std::int64_t change, const CurrencyTransactionInfo& info);
    void SettleGear();
    void SettleSquad();
    void SettleRefill();
    void SettleOffer(const Shop::ShopOfferModel& offer);
    void SettleEntry();

    GameAccount& _account;
    Tally& _tally;
    Frame _frame;
    std::map<std::shared_ptr<GearPieceState>, int> _gearLevels;
    std::map<std::string, int> _squadLevels;
    std::int64_t _gearWorth = 0;  // in common pieces: a merge does not change it
    bool _isRunOwed = false;
};

}  // namespace Veskar::Mirel::Game
