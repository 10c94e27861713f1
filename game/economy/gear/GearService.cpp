#include "game/economy/gear/GearService.h"

#include <algorithm>

#include "engine/base/Casts.h"
#include "game/combat/hero/PlayerData.h"
#include "game/common/stats/StatModifierSystem.h"

namespace Veskar::Mirel::Game {

namespace {

using Framework::Logging::LogUtils;

constexpr const char* k_GearServiceContext = "gear_upgraded";

/// All that a piece does to the stats while it is worn: its bonus, then the effects of its qualities.
std::vector<Stats::StatModifier> ModifiersOf(const GearPiece& piece) {
    std::vector modifiers{piece.Data->GetTotalStatModifierForLevel(piece.State->Quality, piece.State->Level)};
    for (const IGearEffectProvider* effect : piece.Data->GetTotalEffectsForQuality(piece.State->Quality))
        if (const auto* onStat = As<StatGearEffectProvider>(effect)) modifiers.push_back(onStat->StatEffect);
    return modifiers;
}

}  // namespace

GearService::GearService(const GearGlobalData& gearGlobalData, CurrencyInventory& currencyInventory,
                         Stats::StatModifierSystem& statModifierSystem, GearAccountInventory& gearAccountInventory,
                         IPrimaryWeaponDataEquipable& primaryWeaponEquipable)
    : _gearGlobalData(gearGlobalData),
      _currencyInventory(currencyInventory),
      _statModifierSystem(statModifierSystem),
      _gearAccountInventory(gearAccountInventory),
      _primaryWeaponEquipable(primaryWeaponEquipable) {
    LoadExistingGear();
}

void GearService::LoadExistingGear() {
    ReadCatalogue();
    _equippedGear.clear();
    _availableGear.clear();
    _unknownGear.clear();

    for (const auto& state : _gearAccountInventory.LoadAccountGear()) {
        const GearPiece piece{state, GetGearPieceDataById(state->GearId)};
        if (!piece.Data || !_gearGlobalData.GetQualityDisplayData(state->Quality)) {
            LogUtils::ErrorLog("[Gear] Failed to find data file for " + state->GearId);
            _unknownGear.push_back(state);
            continue;
        }
        _availableGear.push_back(piece);
        if (!state->IsEquipped) continue;

        TakeOff(piece.Data->GearType, Save::No);  // of two that claim a slot, the later keeps it
        PutOn(piece, Save::No);
    }
    if (!_equippedGear.contains(GearPieceType::Weapon)) _primaryWeaponEquipable.EquipDefaultPrimaryWeapon();
}

void GearService::ReadCatalogue() {
    _gearIdCache.clear();
    for (GearPieceData* kind : _gearGlobalData.AllGearPieces->GearPieceData) {
        if (!_gearIdCache.emplace(kind->GearId, kind).second)
            LogUtils::WarningLog(Format("Failed to add {0}. Possible Duplicate", kind->Name()));
    }
}

void GearService::SaveExistingGear() {
    // First, so that what the player has put on since keeps its slot when their kind is back.
    GearPieceStates states = _unknownGear;
    for (const GearPiece& piece : _availableGear) states.push_back(piece.State);
    _gearAccountInventory.ModifyAccountGear(states);
}

void GearService::AddGear(const std::vector<GearPiece>& gearPieces) {
    _availableGear.insert(_availableGear.end(), gearPieces.begin(), gearPieces.end());
    SaveExistingGear();
}

void GearService::EquipGear(const GearPieceState& gearState, bool saveOnEquip) {
    const auto owned =
        std::ranges::find(_availableGear, &gearState, [](const GearPiece& it) { return it.State.get(); });
    if (owned == _availableGear.end()) {
        LogUtils::ErrorLog(Format("[GearSystem] Unable to find Gear for {0}", gearState.GearId));
        return;
    }
    const GearPiece piece = *owned;  // a listener may change the list
    UnEquipGear(piece.Data->GearType);
    PutOn(piece, saveOnEquip ? Save::Yes : Save::No);
}

void GearService::UnEquipGear(GearPieceType gearPieceType) {
    TakeOff(gearPieceType, Save::Yes);
}

void GearService::PutOn(const GearPiece& piece, Save save) {
    _statModifierSystem.ModifyStat(ModifiersOf(piece));
    piece.State->IsEquipped = true;
    _equippedGear[piece.Data->GearType] = piece;

    if (save == Save::Yes) SaveExistingGear();
    if (piece.Data->GearType == GearPieceType::Weapon)
        _primaryWeaponEquipable.EquipPrimaryWeapon(piece.Data->WeaponData);
    OnGearInventoryChanged.Raise();
    LogUtils::DebugLog(Format("[GearSystem] Equipped Gear {0} - {1} - {2}", piece.State->GearId, piece.State->Quality,
                              piece.State->Level));
}

void GearService::TakeOff(GearPieceType slot, Save save) {
    const GearPiece worn = GetEquippedGear(slot);
    if (!worn) return;

    _statModifierSystem.RemoveStatModification(ModifiersOf(worn));
    worn.State->IsEquipped = false;
    _equippedGear.erase(slot);

    if (save == Save::Yes) SaveExistingGear();
    if (slot == GearPieceType::Weapon) _primaryWeaponEquipable.EquipDefaultPrimaryWeapon();
    OnGearInventoryChanged.Raise();
}

GearPiece GearService::GetEquippedGear(GearPieceType gearPieceType) const {
    const auto worn = _equippedGear.find(gearPieceType);
    return worn == _equippedGear.end() ? GearPiece() : worn->second;
}

std::vector<GearPiece> GearService::GetAllUnEquippedGear() const {
    std::vector<GearPiece> spare = _availableGear;
    std::erase_if(spare, [](const GearPiece& piece) { return piece.State->IsEquipped; });
    return spare;
}

bool GearService::CanLevelUpGear(const GearPieceState& gearPieceState, const GearPieceData& gearPieceData) const {
    return !HasGearReachedMaxLevel(gearPieceState) && HasGearLevelUpResources(gearPieceState, gearPieceData);
}

bool GearService::HasGearReachedMaxLevel(const GearPieceState& gearState) const {
    return gearState.Level >= _gearGlobalData.GetQualityMaxLevel(gearState.Quality);
}

bool GearService::HasGearLevelUpResources(const GearPieceState& gearState, const GearPieceData& gearPieceData) const {
    return CanAfford(PriceUpToLevel(gearState.Level + 1, gearState, gearPieceData));
}

bool GearService::TryLevelUpGearPiece(GearPieceState& gearPieceState, const GearPieceData& gearPieceData) {
    if (!CanLevelUpGear(gearPieceState, gearPieceData)) {
        LogUtils::WarningLog("[GearSystem] Unable to Levelup Gear");
        return false;
    }
    BuyNextLevel(gearPieceState, gearPieceData);
    SaveExistingGear();
    if (gearPieceState.IsEquipped) OnGearInventoryChanged.Raise();
    return true;
}

void GearService::MaxLevelUpGear(GearPieceState& gearPieceState, const GearPieceData& gearPieceData) {
    const int highest = HighestAffordableLevel(gearPieceState, gearPieceData);
    while (gearPieceState.Level < highest) BuyNextLevel(gearPieceState, gearPieceData);
    SaveExistingGear();
    OnGearInventoryChanged.Raise();
}

int GearService::HighestAffordableLevel(const GearPieceState& gearState, const GearPieceData& gearPieceData) const {
    const int cap = _gearGlobalData.GetQualityMaxLevel(gearState.Quality);
    int level = gearState.Level;
    while (level < cap && CanAfford(PriceUpToLevel(level + 1, gearState, gearPieceData))) ++level;
    return level;
}

GearService::Price GearService::PriceUpToLevel(int level, const GearPieceState& gearState,
                                               const GearPieceData& gearPieceData) const {
    Price price;
    for (int next = gearState.Level + 1; next <= level; ++next) {
        const GearLevelUpCost cost = _gearGlobalData.GetLevelUpCostForLevel(next);
        price[cost.CurrencyType] += cost.CurrencyAmount;
        price[gearPieceData.GetBluePrintCurrency()] += cost.GearBluePrintAmount;
    }
    return price;
}

bool GearService::CanAfford(const Price& price) const {
    return std::ranges::all_of(
        price, [this](const auto& part) { return _currencyInventory.GetQuantity(part.first) >= part.second; });
}

void GearService::BuyNextLevel(GearPieceState& state, const GearPieceData& data) {
    SpendLevelUpResources(state, data);
    if (state.IsEquipped) {
        _statModifierSystem.RemoveStatModification(data.GetTotalStatModifierForLevel(state.Quality, state.Level));
        _statModifierSystem.ModifyStat(data.GetTotalStatModifierForLevel(state.Quality, state.Level + 1));
    }
    LevelUpGear(state);
}

void GearService::SpendLevelUpResources(const GearPieceState& state, const GearPieceData& data) {
    const int nextLevel = state.Level + 1;
    const GearLevelUpCost cost = _gearGlobalData.GetLevelUpCostForLevel(nextLevel);
    const CurrencyType bluePrint = data.GetBluePrintCurrency();

    CurrencySpentTransactionInfo<> spend(CurrencyChangeReason::Spend, k_GearServiceContext);
    spend.PurchasedItem = Format("{0} Level:{1}", state.GearId, nextLevel);
    spend.Parameters.Set("blueprints_spent", Format("{0}:-{1}", bluePrint, cost.GearBluePrintAmount));

    _currencyInventory.ModifyQuantity(cost.CurrencyType, -cost.CurrencyAmount, spend);
    _currencyInventory.ModifyQuantity(bluePrint, -cost.GearBluePrintAmount, spend);
}

bool GearService::HasNewGearItem() const {
    const auto& defaults = _gearGlobalData.DefaultGear->GearPieceData;
    return std::ranges::any_of(_availableGear, [&](const GearPiece& piece) {
        return std::ranges::find(defaults, piece.Data) == defaults.end();
    });
}

bool GearService::HasNewGearItemDisplay() const {
    return std::ranges::any_of(_availableGear, [](const GearPiece& piece) { return !piece.State->HasSeenDisplay; });
}

Sprite* GearService::GetIconById(const std::string& gearId) const {
    const GearPieceData* kind = GetGearPieceDataById(gearId);
    return kind ? kind->GearIcon : nullptr;
}

GearPieceData* GearService::GetGearPieceDataById(const std::string& gearId) const {
    const auto kind = _gearIdCache.find(gearId);
    return kind == _gearIdCache.end() ? nullptr : kind->second;
}

}  // namespace Veskar::Mirel::Game
