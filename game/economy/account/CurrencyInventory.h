#pragma once

// All that the player owns by number: gold, gems, energy, blueprints and tokens. Every change carries its reason, and
// none saves the account.
//
//     inventory.ModifyQuantity(CurrencyType::Gold, 120, {CurrencyChangeReason::Award});

#include "analytics/manager/PropertyTable.h"
#include "game/common/loot/Currency.h"
#include "services/inventory/AccountInventory.h"

namespace Veskar::Game::Inventory {

/// Never stored. The menu's counters pass over a `ShopPurchase`: they count it up as the icons fly in.
enum class CurrencyChangeReason { NewAccount, Debug, Spend, Award, ShopPurchase, Regeneration };
ORVANE_ENUM(CurrencyChangeReason, NewAccount, Debug, Spend, Award, ShopPurchase, Regeneration)

}  // namespace Veskar::Game::Inventory

namespace Veskar::Mirel::Game {

using Veskar::Game::Inventory::CurrencyChangeReason;
using CurrencyTransactionInfo = Framework::Inventory::TransactionInfo<CurrencyChangeReason>;
using CurrencyInventory = Framework::Inventory::AccountInventory<CurrencyType, CurrencyChangeReason>;

/// The reason of a spend that analytics reports as "currency_spent". A plain one is not reported.
template <class T = CurrencyChangeReason>
struct CurrencySpentTransactionInfo : Framework::Inventory::TransactionInfo<T> {
    using PropertyTable = Core::Analytics::PropertyTable;

    CurrencySpentTransactionInfo(T reason, std::string context, PropertyTable parameters = PropertyTable::Object(),
                                 std::string itemID = "", int quantity = 1)
        : Framework::Inventory::TransactionInfo<T>(reason, std::move(itemID), quantity),
          Context(std::move(context)),
          Parameters(std::move(parameters)) {}

    std::string Context;       // where it was spent
    PropertyTable Parameters;  // a payment adds to them on the way
};

}  // namespace Veskar::Mirel::Game
