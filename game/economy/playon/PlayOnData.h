#pragma once

#include "game/common/loot/Currency.h"
#include "game/economy/account/SettingsAsset.h"

namespace Veskar::Mirel::Game::PlayOn {

struct PlayOnDataModel {
    Game::CurrencyType CurrencyType = Game::CurrencyType::Empty;
    int CurrencyAmount = 0;  // the price of one play-on
    int PerRunAdCap = 0;     // how many of a run's play-ons an advert may pay for
    int PlayOnAmount = 0;    // how many are offered in a run
    ORVANE_MEMBERS(PlayOnDataModel, (), CurrencyType, CurrencyAmount, PerRunAdCap, PlayOnAmount)
};

struct PlayOnSettingsDataModel : SettingsModel<PlayOnSettingsDataModel, MirelSettingsDataModel<PlayOnDataModel>> {
    static constexpr const char* Key = "corvale.playon-settings-model.v1";
    ORVANE_MEMBERS(PlayOnSettingsDataModel, (MirelSettingsDataModel<PlayOnDataModel>))
};

struct PlayOnData : SettingsAsset<PlayOnSettingsDataModel, PlayOnDataModel> {
    void ApplyOverride(const PlayOnDataModel& model) { DataModel = model; }

    ORVANE_MEMBERS(PlayOnData, (SettingsAsset))
};

}  // namespace Veskar::Mirel::Game::PlayOn
