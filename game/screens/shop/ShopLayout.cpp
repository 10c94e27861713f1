/*
 * Builds the shop's sections from its data model on the first visit and only scrolls back on later
 * ones. The factory picks a template by the model's concrete type, copies it under the given
 * parent and hands it the model and services.
 */
#include "game/screens/shop/ShopLayout.h"

#include "engine/base/Casts.h"
#include "engine/scene/Copy.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/screens/shop/CurrencySectionView.h"
#include "game/screens/shop/GearChestSectionView.h"
#include "game/screens/shop/PackSectionView.h"

namespace Veskar::Mirel::Game::Shop {

void ShopSectionFactory::CreateSectionForType(const IShopSectionModel* section, SceneObject& parent,
                                              const ShopViewServices& services) const {
    if (const auto* packs = As<PackSectionModel>(section)) {
        Instantiate(*_packsSection, &parent).Setup(*packs, services);
    } else if (const auto* chests = As<GearChestSectionModel>(section)) {
        Instantiate(*_gearChestsSection, &parent).Setup(*chests, services);
    } else if (const auto* currencies = As<CurrencySectionModel>(section)) {
        // Gold is the fallback: a currency section with any theme other than gems gets the gold
        // template.
        const bool isGems = currencies->Theme == SectionTheme::Gems;
        Instantiate(isGems ? *_gemSection : *_goldSection, &parent).Setup(*currencies, services);
    } else {
        throw ArgumentError("section", "Unrecognised section in ShopSectionFactory");
    }
}

void ShopLayout::Setup(const ShopDataModel& shop, const ShopViewServices& services) {
    if (!_initialSetupComplete) {
        // Whatever is already under the root goes first, including sections left by a build that
        // was broken off.
        _sectionRoot->DestroyChildren();
        for (const auto& section : *shop.Sections)
            _shopSectionFactory->CreateSectionForType(section.get(), *_sectionRoot, services);
        // Set only after the loop, so if a section throws, the next visit clears the root and
        // builds again.
        _initialSetupComplete = true;
    }
    _scrollView->SetPosition(PointOf(Anchor::TopLeft));
}

void ShopLayout::OnFrame() {
    // Asked in every frame, so a change of the screen's shape switches the scroll axis without a
    // new `Setup`.
    const bool isWide = Canvas::IsScreenWide();
    _scrollView->SetAxes(/*horizontal=*/isWide, /*vertical=*/!isWide);
}

}  // namespace Veskar::Mirel::Game::Shop
