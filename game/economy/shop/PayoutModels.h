/*
 * Describes what an offer gives as plain data, in one class per kind under a common base. Each
 * constructor writes its own kind into `Type`, and the remote reader compares that text with the
 * JSON to choose the class. When an offer is paid out, the class itself decides how the payout is
 * given, not `Type`.
 */
#pragma once

// The three things an offer can give.

#include "game/common/loot/Currency.h"
#include "game/common/loot/GearQuality.h"
#include "game/economy/gear/RandomGearDataModel.h"
#include "game/economy/payment/IPayoutModel.h"

namespace Veskar::Mirel::Game::Shop {

/// The values of "Type" in remote settings.
struct PayoutType {
    static constexpr const char* Currency = "Currency";
    static constexpr const char* Gear = "Gear";
    static constexpr const char* RandomGear = "RandomGear";
};

struct CurrencyPayoutModel : IPayoutModel {
    explicit CurrencyPayoutModel(Game::CurrencyType currencyType = Game::CurrencyType::Empty, int quantity = 0)
        : CurrencyType(currencyType), Quantity(quantity) {
        // `Type` belongs to the base, so it can't stand in the initializer list and is set here.
        Type = PayoutType::Currency;
    }

    int GetQuantity() const override { return Quantity; }
    // Compares places in the enum, so its order matters: whatever stands up to and including
    // `Energy` counts, except `Gem`.
    bool IsLowerCurrencyType() const {
        return CurrencyType <= Game::CurrencyType::Energy && CurrencyType != Game::CurrencyType::Gem;
    }
    // Both ends are included. A currency placed between them in the enum would count as a
    // blueprint too.
    bool IsBlueprint() const {
        return CurrencyType >= Game::CurrencyType::WeaponBluePrint &&
               CurrencyType <= Game::CurrencyType::ShoesBluePrint;
    }

    // The member hides the enum of the same name inside this struct, which is why the type is
    // written with `Game::`.
    Game::CurrencyType CurrencyType;
    int Quantity;
    ORVANE_MEMBERS(CurrencyPayoutModel, (IPayoutModel), CurrencyType, Quantity)
};

struct GearPayoutModel : IPayoutModel {
    explicit GearPayoutModel(std::string gearPieceId = "", GearQualityType quality = GearQualityType::Grey,
                             int gearLevel = 1)
        : GearPieceId(std::move(gearPieceId)), Quality(quality), GearLevel(gearLevel) {
        Type = PayoutType::Gear;
    }

    int GetQuantity() const override { return 1; }

    // Looked up when the offer is paid out; an id without data is logged and gives nothing.
    std::string GearPieceId;
    GearQualityType Quality;
    int GearLevel;
    ORVANE_MEMBERS(GearPayoutModel, (IPayoutModel), GearPieceId, Quality, GearLevel)
};

/// Once paid, it is told as the `GearPayoutModel` of the piece that was rolled.
struct RandomGearPayoutModel : IPayoutModel {
    RandomGearPayoutModel() { Type = PayoutType::RandomGear; }

    int GetQuantity() const override { return 1; }

    RandomGearDataModel RandomGearData;  // authored data may refer to a `RandomGearTable` instead
    ORVANE_MEMBERS(RandomGearPayoutModel, (IPayoutModel), RandomGearData)

    static void Describe(RulesOf<RandomGearPayoutModel>& rules);
};

}  // namespace Veskar::Mirel::Game::Shop
