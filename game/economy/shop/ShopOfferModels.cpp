/*
 * Sets how single members of the offer models are read: image paths go through `AssetPath::Read`,
 * and the conditions of a pack are kept out of JSON.
 */
#include "game/economy/shop/ShopOfferModels.h"

#include "engine/assets/AssetPath.h"

namespace Veskar::Mirel::Game::Shop {

void CurrencyOfferModel::Describe(RulesOf<CurrencyOfferModel>& rules) {
    rules.Member(&CurrencyOfferModel::ImagePath).Form(AssetPath::Read);
}

void GearChestOfferModel::Describe(RulesOf<GearChestOfferModel>& rules) {
    rules.Member(&GearChestOfferModel::ImagePath).Form(AssetPath::Read);
}

void PackOfferModel::Describe(RulesOf<PackOfferModel>& rules) {
    rules.Member(&PackOfferModel::BackgroundImagePath).Form(AssetPath::Read);
    rules.Member(&PackOfferModel::ForegroundImagePath).Form(AssetPath::Read);
    // These four are listed in `ORVANE_MEMBERS` with the rest, so each has to be excluded by name.
    // A pack read from JSON keeps their defaults: both flags false, both conditions null.
    rules.Member(&PackOfferModel::HasShowConditions).NotInJson();
    rules.Member(&PackOfferModel::ShowCondition).NotInJson();
    rules.Member(&PackOfferModel::HasHideConditions).NotInJson();
    rules.Member(&PackOfferModel::HideCondition).NotInJson();
}

}  // namespace Veskar::Mirel::Game::Shop
