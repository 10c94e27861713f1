#include "engine/base/Casts.h"
#include "engine/render/Screen.h"
#include "engine/ui/controls/Button.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/shop/ShopService.h"
#include "game/screens/shop/ShopScreen.h"
#include "tests/game/screens/shop/ShopVisit.h"
#include "tests/support/Files.h"
#include "tests/support/Follows.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

bool IsBadgeLit(const std::string& tab) {
    for (const auto* badges : Scenes::FindComponents<TabBadges>())
        if (badges->IsInPlay()) return (tab == "Shop" ? badges->NewShopItemBadge : badges->NewGearBadge)->IsActive();
    return false;
}

TEST(ShopScreen, SectionsStandAsTheSettingsSayAndAreBuiltOnce) {
    const Phone phone;
    ShopVisit shop(phone, {.ChangeStock = [](const Stock& stock) { std::ranges::reverse(stock.Sections); }});
    EXPECT_THAT(shop.Below(""), ElementsAre("GoldSection", "GemSection", "ChestSection", "PackSection"));

    const Ref<SceneObject> barrel = shop.Find(k_barrel);
    const Vector2 start = shop.MiddleOf(k_barrel);
    shop.ScrollTo("PackSection");
    ASSERT_TRUE(Follows(shop, "tap Arena \n wait FSMainMenu \n tap Tabs/Shop \n wait FSShopScreen \n wait 1"));
    EXPECT_EQ(shop.Find(k_barrel), barrel.Get());
    EXPECT_EQ(shop.MiddleOf(k_barrel), start);
}

TEST(ShopScreen, TheBadgeLeadsToANewPackAndGoesOutWithTheVisit) {
    const Phone phone;
    MenuWorld game(phone, [](GameAccount& account) { account.ArenaAccountProgression.CompleteArena(0); });
    EXPECT_TRUE(IsBadgeLit("Shop"));
    ASSERT_TRUE(Follows(game, "tap Tabs/Shop \n wait FSShopScreen"));
    EXPECT_FALSE(IsBadgeLit("Shop"));
    ASSERT_TRUE(Follows(game, "tap Arena \n wait FSMainMenu"));
    EXPECT_FALSE(IsBadgeLit("Shop"));
}

TEST(ShopScreen, TheNoteTellsTheOddsOfBothChestsUntilItIsTapped) {
    const Phone phone;
    ShopVisit shop(phone, {});
    shop.Press(k_pearlChest + "/Face/Stage/Info");
    EXPECT_THAT(shop.Texts(k_pearlChest + "/Note"),
                ElementsAre(testing::MatchesRegex(
                    "Deck chest.*COMMON 80%.*UNCOMMON 20%.*Pearl chest.*UNCOMMON 80%.*RARE 19%.*EPIC 1%.*")));
    shop.Press(k_pearlChest + "/Note");
    EXPECT_THAT(shop.Texts(k_pearlChest + "/Note"), IsEmpty());
}

TEST(ShopScreen, ARefusedOfferSaysWhyOnceAndWithinTheScreen) {
    const Phone phone;
    ShopVisit shop(phone, {});
    AppService<ShopService>()->OnOffersUpdated.Raise({"pearl_chest", "gold_barrel"});
    const auto expectRefusal = [&](const std::string& card, const std::string& button, const std::string& why) {
        shop.Press(card + "/Buttons/" + button);
        shop.Run(0.5);
        LeavePicture("shop-refused-" + shop.Find(card)->Name());
        ASSERT_THAT(shop.Texts(card + "/Refusals"), ElementsAre(why));
        const Rect banner = Rectangle::Of(shop.Find(card + "/Refusals")->Child(0)).ScreenArea();
        EXPECT_TRUE(banner.x >= 0 && banner.Max().x <= Screen::Width()) << card;
        shop.Run(1.2);
        EXPECT_THAT(shop.Texts(card + "/Refusals"), IsEmpty());
    };
    expectRefusal(k_pearlChest, "Price", "You cannot afford that");
    expectRefusal(k_barrel, "Price", "You cannot afford that");
    shop.GoOffline();
    expectRefusal(k_deckChest, "Free", "You are offline");
    expectRefusal(k_pinch, "Free", "You are offline");
}

TEST(ShopScreen, ADragThatStartsOnAButtonScrollsAndDoesNotPress) {
    const Phone phone;
    ShopVisit shop(phone, {});
    const struct {
        Vector2Int Size;
        Vector2 Way;
    } cases[] = {{{1280, 720}, {-200, 0}}, {{720, 1280}, {0, 200}}};
    for (const auto& [size, way] : cases) {
        Screen::SetSize(size);
        shop.RunFrames(2);
        const Vector2 start = shop.MiddleOf(k_buyPack);
        shop.Drag(start, start + way);
        EXPECT_LT(Distance(shop.MiddleOf(k_buyPack), start + way), 20);
        EXPECT_EQ(shop.Held(CurrencyType::Gem), 0);
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Shop
