#pragma once

// The bases of the shop's sections. A section is made once, and from then on follows what the shop tells of its offers.

#include <algorithm>
#include <map>
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "game/economy/shop/ShopProviders.h"
#include "game/screens/widgets/offers/ShopOfferView.h"

namespace Veskar::Mirel::Game::Shop {

class ShopSectionView : public Component {
public:
    /// In English. An empty text hides the banner.
    void SetBannerText(const std::string& text);
    /// Asks the shop which of its offers can be bought now.
    virtual void RefreshOfferViews() = 0;

protected:
    std::optional<ShopViewServices> _services;

private:
    Ref<SceneObject> _bannerRoot;
    Ref<Label> _bannerLabel;

    ORVANE_MEMBERS(ShopSectionView, (), _bannerRoot, _bannerLabel)
};

/// A section with a card for each offer, which is named after its item.
class OfferCardsSectionView : public ShopSectionView {
protected:
    /// Shows heading and offers, and follows the shop from then on.
    void Begin(const ShopSectionModel& section, const ShopViewServices& services);

    virtual bool HasPotentialOffer(const std::string& itemId) const = 0;
    /// The card that this item has, or a new one, moved to that place.
    template <class View>
    View& CardAt(int place, const std::string& itemId, const View& viewPrefab) {
        return static_cast<View&>(PlaceCard(place, itemId, viewPrefab));
    }
    void KeepFirstCards(int count);
    virtual void LocateAndRemoveOffer(const std::string& itemId);

private:
    ShopOfferView& PlaceCard(int place, const std::string& itemId, const ShopOfferView& viewPrefab);
    void RefreshOffersIfRequired(const ItemIds& itemIds);

    Ref<SceneObject> _offerRoot;
    std::map<std::string, Ref<ShopOfferView>> _offersDisplayedInView;

    ORVANE_MEMBERS(OfferCardsSectionView, (ShopSectionView), _offerRoot)
};

template <class Model>
bool ListsItem(const OfferModels<Model>& models, const std::string& itemId) {
    return std::ranges::any_of(models, [&](const auto& model) { return model && model->ItemId == itemId; });
}

}  // namespace Veskar::Mirel::Game::Shop
