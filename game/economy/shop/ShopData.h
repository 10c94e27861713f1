#pragma once

// The shop as it ships, and the remote model that may replace it. The two are written alike, except that the asset
// names the class of a section, payment method or payout by "$type", and the remote settings by "Type":
//
//     { "Priority": 1, "DataModel": { "Sections": [
//         { "Type": "Currencies", "Theme": "Gems", "Heading": "Gems", "CurrencyPacks": [
//             { "ItemId": "gems_pinch", "Payout": { "CurrencyType": "Gem", "Quantity": 20 },
//               "PaymentMethods": [{ "Type": "Free", "CooldownTimeSeconds": 72000 }] } ] } ] } }

#include "game/economy/account/SettingsAsset.h"
#include "game/economy/shop/ShopDataModel.h"

namespace Veskar::Mirel::Game::Shop {

struct ShopSettingsDataModel : SettingsModel<ShopSettingsDataModel, MirelSettingsDataModel<ShopDataModel>> {
    static constexpr const char* Key = "corvale.shop-settings-model.v1";

    /// An entry of an unknown "Type" is left out with a warning, and the rest is read. They cannot be written.
    JsonSettings GetSerializationSettings() const override;

    ORVANE_MEMBERS(ShopSettingsDataModel, (MirelSettingsDataModel<ShopDataModel>))
};

struct ShopData : SettingsAsset<ShopSettingsDataModel, ShopDataModel> {
    static constexpr const char* DefaultPath = "Data/Settings/ShopData";

    ShopData() { DataModel.Sections.emplace(); }

    /// Replaces all sections, if the override has a list of them.
    void ApplyOverride(const ShopDataModel& overrideData) {
        if (overrideData.Sections) DataModel.Sections = overrideData.Sections;
    }

    /// Throws for a limit or a time of day that makes no sense. Remote settings are taken as they come.
    void OnLoaded() override;

    ORVANE_MEMBERS(ShopData, (SettingsAsset<ShopSettingsDataModel, ShopDataModel>))
};

}  // namespace Veskar::Mirel::Game::Shop
