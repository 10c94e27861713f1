#pragma once

// What the events of `GameEvents.h` tell, in plain names and numbers. The keys of each table, and their order, are what
// the makers' reports are built on: they never change.

#include <string>
#include <vector>

#include "analytics/manager/PropertyTable.h"
#include "game/common/loot/Currency.h"
#include "game/common/loot/GearQuality.h"

namespace Veskar::Game::Services::Analytics {

using Core::Analytics::PropertyTable;

struct FTUETelemetry {
    int StepNumber = 0;
    std::string StepName;
    float TimeTaken = 0;  // seconds

    PropertyTable ToDictionary() const;
};

struct CurrencySpentTelemetry {
    // Keys of `parameters`, for what was paid besides.
    static constexpr const char* k_BluePrintsSpent = "blueprints_spent";
    static constexpr const char* k_SquadMemberTokensSpent = "squad_member_tokens_spent";
    static constexpr const char* k_SquadLeaderTokensSpent = "squad_leader_tokens_spent";

    /// `currencySpent` is the change of the balance, so a spend is negative.
    CurrencySpentTelemetry(std::string context, Inventory::CurrencyType currencyType, int currencySpent,
                           std::string purchase, int quantity, const PropertyTable& parameters = {});

    PropertyTable ToDictionary() const;

    std::string Context;
    std::string CurrencyType;
    int CurrencySpent;
    std::string Purchase;
    int Quantity;
    std::string BlueprintsSpent;
    std::string SquadMemberTokensSpent;
    int SquadLeaderTokensSpent;
};

struct PurchaseContentsDataItem {
    std::string GearPieceId;
    std::string Rarity;
    int Level = 0;
    int Quantity = 0;

    ORVANE_MEMBERS(PurchaseContentsDataItem, (), GearPieceId, Rarity, Level, Quantity)
};

/// All that an offer paid out. It is sent as its JSON.
struct PurchaseContentsData {
    /// A currency that has no member here is passed over.
    void ProcessCurrencyPayout(Inventory::CurrencyType currency, int quantity);
    void ProcessGearPayout(std::string gearPieceId, Mirel::Game::GearQualityType quality, int level, int quantity = 1);
    std::string ToString() const;

    int Gold = 0;
    int Gems = 0;
    int Energy = 0;
    int BeltBluePrint = 0;
    int ChestBluePrint = 0;
    int GlovesBluePrint = 0;
    int NecklaceBluePrint = 0;
    int ShoesBluePrint = 0;
    int WeaponBluePrint = 0;
    std::vector<PurchaseContentsDataItem> Gear;

    ORVANE_MEMBERS(PurchaseContentsData, (), Gold, Gems, Energy, BeltBluePrint, ChestBluePrint, GlovesBluePrint,
                   NecklaceBluePrint, ShoesBluePrint, WeaponBluePrint, Gear)
};

struct GearChestOpenedTelemetry {
    std::string Context;
    std::string ChestType;
    PurchaseContentsData GearContents;

    PropertyTable ToDictionary() const;
};

struct MergedGearPiece {
    std::string Slot;  // the name of its gear type
    Mirel::Game::GearQualityType Rarity = {};
    int Level = 0;
    std::string GearName;

    ORVANE_MEMBERS(MergedGearPiece, (), Slot, Rarity, Level, GearName)
};

struct GearMergedTelemetry {
    std::string Context;
    std::vector<MergedGearPiece> MergedGear;
    std::vector<MergedGearPiece> MergeOutcome;

    PropertyTable ToDictionary() const;
};

struct AdWatchTelemetry {
    /// `details` are those of the advert network's impression: "ad_provider", "price" and so on. One that is missing is
    /// sent as an empty text, or 0.
    AdWatchTelemetry(std::string placement, PropertyTable details);
    /// With placeholders, for an advert that came from no network.
    explicit AdWatchTelemetry(const std::string& placement);

    PropertyTable ToDictionary() const;

    std::string GamePlacementId;
    PropertyTable Details;
};

}  // namespace Veskar::Game::Services::Analytics
