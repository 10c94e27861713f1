/*
 * Enters the component types of the shop screen in the type registry, each with the names that it
 * needs. Members of the section bases stand in these lists without their underscore and with a
 * capital, as `_bannerRoot` does in "BannerRoot".
 */
#include "game/screens/shop/Types.h"

#include "engine/assets/Template.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/screens/shop/CurrencySectionView.h"
#include "game/screens/shop/GearChestSectionView.h"
#include "game/screens/shop/PackSectionView.h"
#include "game/screens/shop/ShopLayout.h"
#include "game/screens/shop/ShopScreen.h"
#include "game/screens/widgets/offers/PackOfferView.h"
#include "game/screens/widgets/offers/ShopButton.h"

namespace Veskar::Mirel::Game {

// The names are plain strings, so the compiler does not notice when a member is renamed: its entry
// here has to be changed by hand.
void RegisterShopScreenTypes(TypeRegistry& types) {
    types.Add<FMShopScreen>().Needs({"ShopLayout", "PressGate"});
    types.Add<Shop::CurrencySectionView>().Needs({"BannerRoot", "BannerLabel", "OfferRoot", "ViewPrefab"});
    types.Add<Shop::GearChestSectionView>().Needs({"BannerRoot", "BannerLabel", "OfferRoot", "ViewPrefab"});
    types.Add<Shop::PackSectionView>().Needs(
        {"BannerRoot", "BannerLabel", "NavigationButtonsRoot", "NextButton", "PreviousButton", "PackOfferView"});
    types.Add<Shop::ShopLayout>().Needs({"SectionRoot", "ShopSectionFactory", "ScrollView"});
    types.Add<Shop::ShopSectionFactory>().Needs({"PacksSection", "GearChestsSection", "GoldSection", "GemSection"});
}

}  // namespace Veskar::Mirel::Game
