#include "game/screens/shop/GearChestSectionView.h"

#include "engine/base/Format.h"
#include "game/economy/shop/GearChestShopOffer.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

/// By quality, and dark enough for the ivory note.
constexpr const char* k_oddsColours[] = {"#3D5670", "#0E6B33", "#08627D", "#8A1F9A"};

/// Each chest's name, and below it a line for every quality that it may give.
std::string OddsOf(const Offers<GearChestShopOffer>& chests) {
    std::vector<std::string> lines;
    for (const auto& chest : chests) {
        const auto& model = static_cast<const GearChestOfferModel&>(chest->Model());
        const auto& weights = model.GearPayout->RandomGearData.GearQualityWeights;
        lines.push_back(Translate(model.TitleLabel));
        for (const WeightedQuality& entry : weights.Items()) {
            const GearQualityType quality = entry.Item.QualityType;
            const auto rank = static_cast<std::size_t>(quality);
            if (entry.Weight <= 0 || rank >= std::size(k_oddsColours)) continue;
            lines.push_back(Format("<color={0}>{1} {2:0.##}%</color>", k_oddsColours[rank],
                                   Translate(GearQualityExtension::ToRarityName(quality)),
                                   100.0 * entry.Weight / weights.CumulativeWeight()));
        }
    }
    return Join(lines, "<br>");
}

}  // namespace

void GearChestSectionView::Setup(const GearChestSectionModel& section, const ShopViewServices& services) {
    _potentialOffers = section.GearChests;
    ShowHeading(section);
    Begin(_potentialOffers, services);
}

void GearChestSectionView::RefreshOfferViews() {
    Offers<GearChestShopOffer> chests = _services->OfferProvider.GetValidGearChestOffers(_potentialOffers);
    if (chests.size() > k_maxChests) chests.resize(k_maxChests);

    const std::string odds = OddsOf(chests);
    int place = 0;
    for (const auto& chest : chests) {
        GearChestOfferView& card = CardAt(place++, chest->ItemId(), *_viewPrefab);
        card.Setup(chest, *_services);
        card.SetInfoText(odds);
    }
    KeepFirstCards(place);
}

}  // namespace Veskar::Mirel::Game::Shop
