#pragma once

// The list of sections, in the order of the shop's settings. It scrolls downwards, and on a wide screen sideways.

#include "engine/scene/Component.h"
#include "game/economy/shop/ShopDataModel.h"
#include "game/screens/widgets/offers/ShopViewServices.h"

namespace Orvane {
class ScrollView;
}

namespace Veskar::Mirel::Game::Shop {

class CurrencySectionView;
class GearChestSectionView;
class PackSectionView;

class ShopSectionFactory final : public Component {
public:
    /// Throws for a kind that it does not know.
    void CreateSectionForType(const IShopSectionModel* section, SceneObject& parent,
                              const ShopViewServices& services) const;

private:
    // Templates.
    PackSectionView* _packsSection = nullptr;
    GearChestSectionView* _gearChestsSection = nullptr;
    CurrencySectionView* _goldSection = nullptr;
    CurrencySectionView* _gemSection = nullptr;

    ORVANE_MEMBERS(ShopSectionFactory, (), _packsSection, _gearChestsSection, _goldSection, _gemSection)
};

class ShopLayout final : public Component {
public:
    /// For each visit: the first builds the sections, and every one begins at the start of the list.
    void Setup(const ShopDataModel& shop, const ShopViewServices& services);

    void OnFrame() override;

private:
    Ref<SceneObject> _sectionRoot;
    Ref<ShopSectionFactory> _shopSectionFactory;
    Ref<ScrollView> _scrollView;
    bool _initialSetupComplete = false;

    ORVANE_MEMBERS(ShopLayout, (), _sectionRoot, _shopSectionFactory, _scrollView)
};

}  // namespace Veskar::Mirel::Game::Shop
