#pragma once

#include "game/common/loot/Currency.h"
#include "game/economy/account/SettingsAsset.h"

namespace Veskar::Mirel::Game::Energy {

struct EnergyDataModel {
    int DefaultArenaEnterEnergyCost = 0;  // for arenas without a cost of their own
    int DefaultEnergyAmount = 0;          // of a new account
    int MaxEnergyAmount = 0;              // where regeneration stops
    int AbsoluteMaximum = 0;              // where refills are cut
    int EnergyRegenerationTime = 0;       // seconds a step; below 1 nothing regenerates
    int EnergyRegenerationQuantity = 0;   // a step

    // The paid refill: what it gives, and its price.
    int BuyEnergyAmount = 0;
    Game::CurrencyType CurrencyType = Game::CurrencyType::Empty;
    int CurrencyAmount = 0;

    int DailyAdCap = 0;
    int DailyResetTime = 0;  // seconds after UTC midnight at which the day of adverts ends
    int AdRewardEnergyAmount = 0;

    ORVANE_MEMBERS(EnergyDataModel, (), DefaultArenaEnterEnergyCost, DefaultEnergyAmount, MaxEnergyAmount,
                   AbsoluteMaximum, EnergyRegenerationTime, EnergyRegenerationQuantity, BuyEnergyAmount, CurrencyType,
                   CurrencyAmount, DailyAdCap, DailyResetTime, AdRewardEnergyAmount)
};

struct EnergySettingsDataModel : SettingsModel<EnergySettingsDataModel, MirelSettingsDataModel<EnergyDataModel>> {
    static constexpr const char* Key = "corvale.energy-settings-model.v1";
    ORVANE_MEMBERS(EnergySettingsDataModel, (MirelSettingsDataModel<EnergyDataModel>))
};

struct EnergyData : SettingsAsset<EnergySettingsDataModel, EnergyDataModel> {
    /// All but `DailyResetTime`, which stays as authored. What would keep every player out of the arenas is left out,
    /// with a warning: a negative price, and a whole model under which nobody can hold the price.
    void ApplyOverride(EnergyDataModel model);

    ORVANE_MEMBERS(EnergyData, (SettingsAsset))
};

}  // namespace Veskar::Mirel::Game::Energy
