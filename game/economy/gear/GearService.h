#pragma once

// Owns the player's gear: which pieces he has, which he wears, and what those do to the hero's stats and weapon.
//
// It is made for the application's registry once the account is settled, and dropped with that account. There is
// nothing to start or tick: the constructor loads the pieces and puts on those that were worn.
//
//     statModifiers.ClearAllStatModifiers();
//     auto gear = std::make_shared<GearService>(gearGlobalData, account.Inventory, statModifiers,
//                                               account.GearAccountInventory, playerData);
//
// "Saving" here is writing the list into the account. To have the account stored is the caller's business.

#include <map>
#include <unordered_map>

#include "engine/base/Event.h"
#include "framework/service/IService.h"
#include "game/economy/account/CurrencyInventory.h"
#include "game/economy/account/GearAccountInventory.h"
#include "game/economy/gear/GearGlobalData.h"
#include "game/economy/gear/GearMergeProvider.h"

namespace Veskar::Mirel::Game::Stats {
class StatModifierSystem;
}

namespace Veskar::Mirel::Game {

struct IPrimaryWeaponDataEquipable;

class GearService final : public Framework::Service::IService,
                          public IGearEquipProvider,
                          public IGearPieceAdder,
                          public IGearIconProvider,
                          public IGearPieceDataProvider {
public:
    using Price = std::map<CurrencyType, std::int64_t>;

    /// All five outlive its use.
    GearService(const GearGlobalData& gearGlobalData, CurrencyInventory& currencyInventory,
                Stats::StatModifierSystem& statModifierSystem, GearAccountInventory& gearAccountInventory,
                IPrimaryWeaponDataEquipable& primaryWeaponEquipable);
    GearService(const GearService&) = delete;
    GearService& operator=(const GearService&) = delete;

    const GearGlobalData& GetGearGlobalData() const { return _gearGlobalData; }
    IGearMergeProvider& GetGearMergeProvider() { return _gearMergeProvider; }

    /// Clear the stat modifiers first, or what is worn counts twice. Pieces from before the call are no longer the
    /// player's. One of a kind or quality that this build does not know is logged, and stays in the save alone. Writes
    /// nothing.
    void LoadExistingGear();
    void SaveExistingGear();
    void AddGear(const std::vector<GearPiece>& gearPieces) override;

    void EquipGear(const GearPieceState& gearState, bool saveOnEquip) override;
    void UnEquipGear(GearPieceType gearPieceType) override;
    /// No piece for a free slot.
    GearPiece GetEquippedGear(GearPieceType gearPieceType) const;
    /// The oldest first.
    std::vector<GearPiece> GetAllUnEquippedGear() const;

    bool CanLevelUpGear(const GearPieceState& gearPieceState, const GearPieceData& gearPieceData) const;
    bool HasGearReachedMaxLevel(const GearPieceState& gearState) const;
    bool HasGearLevelUpResources(const GearPieceState& gearState, const GearPieceData& gearPieceData) const;
    /// False, with a warning and no change, at the cap or when the price is not there.
    bool TryLevelUpGearPiece(GearPieceState& gearPieceState, const GearPieceData& gearPieceData);
    /// Buys all levels up to the highest affordable one.
    void MaxLevelUpGear(GearPieceState& gearPieceState, const GearPieceData& gearPieceData);
    /// The cap or the last level that can be paid for, which may be the piece's own.
    int HighestAffordableLevel(const GearPieceState& gearState, const GearPieceData& gearPieceData) const;
    /// What it takes to get from the piece's level to that one.
    Price PriceUpToLevel(int level, const GearPieceState& gearState, const GearPieceData& gearPieceData) const;
    /// A free level, of which stats, account and listeners learn nothing: not for a piece that is worn.
    void LevelUpGear(GearPieceState& gearPieceState) { ++gearPieceState.Level; }

    /// Does not save.
    void SetGearMergeStatus(GearPieceState& gearPieceState, bool disableMerge) {
        gearPieceState.DisableMerge = disableMerge;
    }

    /// The player owns a kind that a new account does not have.
    bool HasNewGearItem() const;
    /// The player owns a piece that he has not looked at.
    bool HasNewGearItemDisplay() const;

    Sprite* GetIconById(const std::string& gearId) const override;
    GearPieceData* GetGearPieceDataById(const std::string& gearId) const override;

    /// What is worn has changed, or the level of it.
    Event<> OnGearInventoryChanged;

private:
    enum class Save { No, Yes };

    void ReadCatalogue();
    void PutOn(const GearPiece& piece, Save save);
    void TakeOff(GearPieceType slot, Save save);
    bool CanAfford(const Price& price) const;
    void BuyNextLevel(GearPieceState& state, const GearPieceData& data);
    void SpendLevelUpResources(const GearPieceState& state, const GearPieceData& data);

    const GearGlobalData& _gearGlobalData;
    CurrencyInventory& _currencyInventory;
    Stats::StatModifierSystem& _statModifierSystem;
    GearAccountInventory& _gearAccountInventory;
    IPrimaryWeaponDataEquipable& _primaryWeaponEquipable;

    std::unordered_map<std::string, GearPieceData*> _gearIdCache;
    std::vector<GearPiece> _availableGear;  // worn ones too, in the order of the save
    GearPieceStates _unknownGear;           // saved by a newer build, or of a withdrawn kind
    std::map<GearPieceType, GearPiece> _equippedGear;
    GearMergeProvider _gearMergeProvider{_availableGear, *this};
};

}  // namespace Veskar::Mirel::Game
