#include "engine/base/Casts.h"
#include "engine/render/Screen.h"
#include "tests/game/screens/shop/ShopVisit.h"
#include "tests/support/Screens.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

/// At every size, with each section in view in turn.
void ExpectTidySections(ShopVisit& shop, const std::string& name) {
    for (const Vector2Int size : {Vector2Int{1280, 720}, {1080, 2340}, {720, 1280}}) {
        Screen::SetSize(size);
        shop.RunFrames(2);
        for (const std::string& section : shop.Below("")) {
            shop.ScrollTo(section);
            ExpectTidyScreen(Format("{0}-{1}-{2}", name, size.y, section));
        }
    }
}

using ShopLooks = testing::TestWithParam<std::string>;

TEST_P(ShopLooks, Usual) {
    const Phone phone;
    ShopVisit shop(phone, {.Gold = 12'400, .Gems = 85}, {.Language = GetParam()});
    ExpectTidySections(shop, "shop-" + GetParam());
}

INSTANTIATE_TEST_SUITE_P(Languages, ShopLooks, testing::Values("en-US", "de-DE", "ja-JP", "ar-EG"));

TEST(ShopLooksEmpty, WithoutOffersAndWithoutHeadings) {
    const Phone phone;
    ShopVisit shop(phone, {.ArenasWon = 0, .ChangeStock = [](const Stock& stock) {
                               stock.Chests.GearChests.clear();
                               stock.Gems.CurrencyPacks.clear();
                               stock.Gems.HasHeading = false;
                               stock.Sections.pop_back();
                           }});
    EXPECT_THAT(shop.Below(""), testing::ElementsAre("ChestSection", "GemSection"));
    EXPECT_THAT(shop.Texts(""), testing::ElementsAre("Sea chests"));
    ExpectTidyAtEverySize(shop, "shop-empty");
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Shop
