#pragma once

// The bases of the shop's sections. A section is made once, and from then on follows what the shop tells of its offers:
// one that goes, changes or comes back is seen at once.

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
    /// Shows what can be bought of these, and follows the shop from then on.
    template <class Model>
    void Begin(const OfferModels<Model>& potentialOffers, const ShopViewServices& services) {
        for (const auto& model : potentialOffers)
            if (model) _itemIds.insert(model->ItemId);
        Follow(services);
    }

    std::optional<ShopViewServices> _services;

private:
    void Follow(const ShopViewServices& services);
    void RefreshOffersIfRequired(const ItemIds& itemIds);

    Ref<SceneObject> _bannerRoot;
    Ref<Label> _bannerLabel;
    ItemIds _itemIds;

    ORVANE_MEMBERS(ShopSectionView, (), _bannerRoot, _bannerLabel)
};

/// A section with a card for each offer, which is named after its item.
class OfferCardsSectionView : public ShopSectionView {
protected:
    /// The card that this item has, or a new one, moved to that place.
    template <class View>
    View& CardAt(int place, const std::string& itemId, const View& viewPrefab) {
        return static_cast<View&>(PlaceCard(place, itemId, viewPrefab));
    }
    void KeepFirstCards(int count);
    void ShowHeading(const ShopSectionModel& section) { SetBannerText(section.HasHeading ? section.Heading : ""); }

private:
    ShopOfferView& PlaceCard(int place, const std::string& itemId, const ShopOfferView& viewPrefab);

    Ref<SceneObject> _offerRoot;
    std::map<std::string, Ref<ShopOfferView>> _offersDisplayedInView;

    ORVANE_MEMBERS(OfferCardsSectionView, (ShopSectionView), _offerRoot)
};

}  // namespace Veskar::Mirel::Game::Shop
