#include "engine/base/Casts.h"
#include "engine/device/Device.h"
#include "engine/render/Screen.h"
#include "engine/ui/controls/Button.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/shop/CurrencyOffer.h"
#include "game/economy/shop/ShopService.h"
#include "game/screens/shop/ShopScreen.h"
#include "qa/script/Sight.h"
#include "tests/game/screens/shop/ShopVisit.h"
#include "tests/support/Files.h"
#include "tests/support/Follows.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

std::size_t PiecesOwned() {
    return AppService<GearService>()->GetAllUnEquippedGear().size();
}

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

TEST(ShopScreen, PacksGoRoundCountDownAndTakeTheirSectionWithThem) {
    const Phone phone;
    ShopVisit shop(phone, {.ArenasWon = 2, .Gold = 2000});
    const auto title = [&] { return shop.Texts("PackSection/Title").at(0); };
    EXPECT_EQ(title(), "Prize 2");
    shop.Press("PackSection/Arrows/NextPack");
    EXPECT_EQ(title(), "Apprentice's kit");
    shop.Buy(k_buyPack);
    EXPECT_THAT(shop.Texts("PackSection"), Contains("1 left"));

    shop.Press(k_buyPack);  // too dear by now, and a pack says nothing
    EXPECT_EQ(shop.Held(CurrencyType::Gold), 500);
    shop.Press("PackSection/Arrows/PreviousPack");
    EXPECT_EQ(title(), "Prize 2");

    shop.Buy(k_buyPack);
    shop.Buy(k_buyPack);
    EXPECT_EQ(title(), "Apprentice's kit");
    EXPECT_FALSE(shop.Find("PackSection/Arrows")->IsActive());
    shop.Buy(k_buyPack);
    EXPECT_FALSE(shop.Find("PackSection")->IsActive());
    EXPECT_EQ(shop.Held(CurrencyType::Gold), 500);
    EXPECT_EQ(shop.Held(CurrencyType::Gem), 80);
}

TEST(ShopScreen, APackComesBackWhenItMayBeBoughtAgainAndLeavesTheShownOneInPlace) {
    const Phone phone;
    ShopVisit shop(phone, {.Gold = 1500, .ChangeStock = [](const Stock& stock) {
                               auto& packs = stock.Packs.Packs;  // the kit and the first prize
                               packs = {packs[2], packs[3]};
                               As<CurrencySpendPaymentMethodModel>(packs[0]->PaymentMethod)->Limit = 1;
                               As<CurrencySpendPaymentMethodModel>(packs[0]->PaymentMethod)->CooldownTimeSeconds = 20;
                               As<FreePaymentMethodModel>(packs[1]->PaymentMethod)->CooldownTimeSeconds = 10;
                           }});
    const auto title = [&] { return shop.Texts("PackSection/Title").at(0); };
    shop.Buy(k_buyPack);
    EXPECT_EQ(title(), "Apprentice's kit");
    EXPECT_FALSE(shop.Find("PackSection/Arrows")->IsActive());
    shop.Run(11);
    EXPECT_EQ(title(), "Apprentice's kit");
    EXPECT_TRUE(shop.Find("PackSection/Arrows")->IsActive());

    shop.Buy(k_buyPack);
    shop.Buy(k_buyPack);
    EXPECT_FALSE(shop.Find("PackSection")->IsActive());
    shop.Run(11);
    EXPECT_EQ(title(), "Prize 1");
}

TEST(ShopScreen, ButtonsCountOnlyWhileTheShopIsActive) {
    const Phone phone;
    ShopVisit shop(phone, {.ArenasWon = 3});
    Button& buy = *shop.Find(k_buyPack)->GetComponent<Button>();
    buy.Click();
    buy.Click();
    ASSERT_TRUE(Follows(shop, "wait FSRewardPopup"));
    buy.Click();
    ASSERT_TRUE(Follows(shop, "tap Continue \n wait FSShopScreen"));
    EXPECT_EQ(shop.Held(CurrencyType::Gem), 40);

    shop.Send("Arena");
    shop.RunFrames();
    buy.Click();  // as the shop fades
    ASSERT_TRUE(Follows(shop, "wait FSMainMenu"));
    EXPECT_EQ(shop.Held(CurrencyType::Gem), 40);
}

TEST(ShopScreen, AChestIsFreeThenPaidByAdvertOrGems) {
    const Phone phone;
    ShopVisit shop(phone, {.Gems = 30});
    const std::size_t pieces = PiecesOwned();
    const std::string buttons = k_deckChest + "/Buttons";
    EXPECT_THAT(shop.Below(buttons), ElementsAre("Free"));
    EXPECT_THAT(shop.Texts(k_deckChest), Contains("Chests until uncommon or better: 4"));

    shop.Buy(buttons + "/Free");
    EXPECT_THAT(shop.Below(buttons), ElementsAre("Watch", "Price"));
    EXPECT_TRUE(IsBadgeLit("Gear"));
    shop.Buy(buttons + "/Price");
    EXPECT_THAT(shop.Texts(k_deckChest), Contains("Chests until uncommon or better: 2"));
    shop.Buy(buttons + "/Watch");
    shop.Run(2);
    shop.Buy(buttons + "/Watch");
    EXPECT_EQ(PiecesOwned(), pieces + 4);
    EXPECT_EQ(shop.Held(CurrencyType::Gem), 0);

    shop.Run(2);
    EXPECT_THAT(shop.Below(buttons), ElementsAre("Wait", "Price"));
    EXPECT_THAT(shop.Texts(buttons), Contains("Available in 11h 59m"));
    shop.Press(buttons + "/Wait");
    EXPECT_THAT(shop.Texts(k_deckChest), Contains("No advert available"));
}

TEST(ShopScreen, AnAdvertThatOutlastsARefreshStillShowsOnItsChest) {
    const Phone phone;
    ShopVisit shop(
        phone, {.ChangeStock = [](const Stock& stock) {
            As<AdWatchPaymentMethodModel>(stock.Chests.GearChests[0]->PaymentMethods[2])->CooldownTimeSeconds = 250;
        }});
    shop.Buy(k_deckChest + "/Buttons/Free");
    shop.Press(k_deckChest + "/Buttons/Watch");
    AppService<ShopService>()->OnOffersUpdated.Raise({"deck_chest"});
    ASSERT_TRUE(Follows(shop, "wait FSRewardPopup 20 \n wait 1.1"));
    EXPECT_THAT(shop.Texts(k_deckChest), Contains("Chests until uncommon or better: 2"));
    EXPECT_THAT(shop.Texts(k_deckChest), Contains(HasSubstr("Available in 4m 0")));
}

TEST(ShopScreen, ARewardThatComesOnTheWayIntoAnArenaLeavesTheLoadCovered) {
    const Phone phone;
    ShopVisit shop(phone, {});
    ASSERT_TRUE(Follows(shop, "tap Arena \n tap Play"));
    ASSERT_TRUE(shop.RunUntil([] { return Scripting::TopScreenName() == "FSTransitionScreen"; }));

    const auto& gems =
        As<CurrencySectionModel>(AppService<ShopService>()->GetShopDataModel().Sections->at(2))->CurrencyPacks;
    AppService<ShopService>()
        ->GetValidCurrencyOffers(gems)
        .at(0)
        ->ProcessShopOfferPurchaseAttempt();  // as by a late advert
    ASSERT_TRUE(Follows(shop, "wait GameScene"));
    EXPECT_TRUE(Scenes::FindObject("TransitionScreen"));
    ASSERT_TRUE(Follows(shop, "wait FSGame"));
    EXPECT_FALSE(Scenes::FindObject("TransitionScreen", Include::Inactive));
    EXPECT_EQ(shop.Held(CurrencyType::Gem), 20);
}

TEST(ShopScreen, AUsedUpChestMakesRoomForTheThirdUntilItIsBack) {
    const Phone phone;
    ShopVisit shop(phone, {.ChangeStock = [](const Stock& stock) {
                       auto& chests = stock.Chests.GearChests;
                       chests[0]->PaymentMethods.resize(1);
                       As<FreePaymentMethodModel>(chests[0]->PaymentMethods[0])->CooldownTimeSeconds = 10;
                       chests.push_back(std::make_shared<GearChestOfferModel>(*chests[1]));
                       chests[2]->ItemId = "third";
                       chests[2]->DescriptionLabel = "Within {1} or {";
                   }});
    EXPECT_THAT(shop.Below("ChestSection/Offers"), ElementsAre("deck_chest", "pearl_chest"));
    shop.Buy(k_deckChest + "/Buttons/Free");
    EXPECT_THAT(shop.Below("ChestSection/Offers"), ElementsAre("pearl_chest", "third"));
    EXPECT_THAT(shop.Texts("ChestSection/Offers/third"), Contains("Within {1} or {"));
    shop.Run(11);
    EXPECT_THAT(shop.Below("ChestSection/Offers"), ElementsAre("deck_chest", "pearl_chest"));
}

TEST(ShopScreen, AChestForAdvertsAloneHasThatOneButton) {
    const Phone phone;
    ShopVisit shop(phone, {.ChangeStock = [](const Stock& stock) {
                       auto& methods = stock.Chests.GearChests[0]->PaymentMethods;
                       methods[0] = methods[1] = nullptr;
                       As<AdWatchPaymentMethodModel>(methods[2])->CooldownTimeSeconds = 250;
                   }});
    const std::string buttons = k_deckChest + "/Buttons";
    EXPECT_THAT(shop.Below(buttons), ElementsAre("Watch"));
    shop.Buy(buttons + "/Watch");
    EXPECT_THAT(shop.Below(buttons), ElementsAre("Wait"));
    EXPECT_THAT(shop.Texts(buttons), Contains(HasSubstr("Available in 4m 0")));
}

TEST(ShopScreen, TheNoteTellsTheChestsOwnOddsUntilItIsTapped) {
    const Phone phone;
    ShopVisit shop(phone, {});
    for (const auto& [chest, odds] :
         {std::pair(k_deckChest, "Deck chest.*COMMON 80%.*UNCOMMON 20%</color>"),
          std::pair(k_pearlChest, "Pearl chest.*UNCOMMON 80%.*RARE 19%.*EPIC 1%</color>")}) {
        shop.Press(chest + "/Face/Stage/Info");
        EXPECT_THAT(shop.Texts(chest + "/Note"), ElementsAre(testing::MatchesRegex(odds)));
        shop.Press(chest + "/Note");
        EXPECT_THAT(shop.Texts(chest + "/Note"), IsEmpty());
    }
}

TEST(ShopScreen, ACurrencyCardIsOneButtonPaysItsBonusOnceAndGoesWhenUsedUp) {
    const Phone phone;
    ShopVisit shop(phone, {.Gems = 20});
    EXPECT_THAT(shop.Texts(k_barrel + "/Stage/Bonus"), ElementsAre("+", "1500"));
    shop.Press(k_barrel + "/Stage");
    ASSERT_TRUE(Follows(shop, "tap Close \n wait FSShopScreen"));
    EXPECT_THAT(shop.Below(k_barrel + "/Refusals"), IsEmpty());

    shop.Buy(k_barrel + "/Buttons/Price");
    EXPECT_THAT(shop.Texts(k_barrel + "/Stage"), ElementsAre("1500"));
    shop.Buy(k_pinch);
    shop.Buy(k_barrel + "/Buttons/Price");
    EXPECT_EQ(shop.Held(CurrencyType::Gold), 4500);

    shop.Buy(k_pinch + "/Buttons/Watch");
    shop.Run(2);
    EXPECT_THAT(shop.Below("GemSection/Offers"), ElementsAre("gems_bucket"));
    EXPECT_EQ(shop.Held(CurrencyType::Gem), 20);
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

    shop.ExpectWarning("completed unsuccessfully");
    shop.Buy(k_pinch);
    shop.Press(k_pinch);
    ASSERT_TRUE(Follows(shop, "tap CloseAdvert \n expect BannerResponse/Text The advert was cut short"));

    shop.GoOffline();
    expectRefusal(k_deckChest, "Free", "You are offline");
    expectRefusal(k_pinch, "Watch", "You are offline");
}

TEST(ShopScreen, APressIsHeardAndFeltAndTheCounterOffersEnergy) {
    int vibrations = 0;
    const Phone phone;
    ShopVisit shop(phone, {});
    Device::Settings().Vibrate = [&](const std::string&, int) { ++vibrations; };
    EXPECT_THAT(Heard("Button"), IsEmpty());
    shop.Press("PackSection/Arrows/NextPack");
    EXPECT_THAT(Heard("Button"), ElementsAre("Button"));
    EXPECT_EQ(vibrations, 1);
    EXPECT_TRUE(Follows(shop, "tap Energy \n wait FSEnergyPopup"));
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
