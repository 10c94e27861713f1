#include "engine/base/Casts.h"
#include "engine/render/Screen.h"
#include "player/localisation/Translate.h"
#include "tests/game/screens/shop/ShopVisit.h"
#include "tests/support/Languages.h"
#include "tests/support/Screens.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

constexpr int k_nineDigits = 999'999'999;

/// At every size, with each section in view in turn.
void ExpectTidySections(ShopVisit& shop, const std::string& name) {
    for (const Vector2Int size : UsualScreenSizes) {
        Screen::SetSize(size);
        shop.RunFrames(2);
        for (const std::string& section : shop.Below("")) {
            shop.ScrollTo(section);
            ExpectTidyScreen(Format("{0}-{1}-{2}", name, size.y, section));
        }
    }
}

void Crowd(const Stock& stock) {
    for (auto* section : {&stock.Gems, &stock.Gold}) {
        auto dear = std::make_shared<CurrencyOfferModel>(*section->CurrencyPacks.back());
        dear->ItemId += "_dear";
        dear->Payout->Quantity = dear->BonusAmount = k_nineDigits;
        As<CurrencySpendPaymentMethodModel>(dear->PaymentMethods[0])->Cost = k_nineDigits;
        section->CurrencyPacks.push_back(dear);
    }
    PayoutList& payouts = stock.Packs.Packs.back()->Payouts;
    for (const CurrencyType token : {CurrencyType::MedicToken, CurrencyType::FraggerToken, CurrencyType::BurnerToken})
        payouts.push_back(std::make_shared<CurrencyPayoutModel>(token, 12));
    payouts.push_back(stock.Chests.GearChests[0]->GearPayout);
    As<CurrencyPayoutModel>(payouts[0])->Quantity = k_nineDigits;
}

using ShopLooks = testing::TestWithParam<std::string>;

TEST_P(ShopLooks, Usual) {
    const Phone phone;
    ShopVisit shop(phone, {.Gold = 12'400, .Gems = 85}, {.Language = GetParam()});
    ExpectTidySections(shop, "shop-" + GetParam());
}

TEST_P(ShopLooks, CrowdedWithCooldownsAndOffline) {
    const Phone phone;
    ShopVisit shop(phone, {.ArenasWon = 8, .Gold = k_nineDigits, .Gems = k_nineDigits, .ChangeStock = Crowd},
                   {.Language = GetParam()});
    shop.Buy(k_deckChest + "/Buttons/Free");
    for (int advert = 0; advert < 2; ++advert) {
        shop.Run(2);
        shop.Buy(k_deckChest + "/Buttons/Watch");
    }
    shop.Buy(k_pinch + "/Buttons/Free");
    shop.Press(k_pearlChest + "/Face/Stage/Info");
    shop.GoOffline();
    ExpectTidySections(shop, "shop-crowded-" + GetParam());
}

TEST_P(ShopLooks, WithoutOffersAndWithoutHeadings) {
    const Phone phone;
    ShopVisit shop(phone,
                   {.ArenasWon = 0,
                    .ChangeStock =
                        [](const Stock& stock) {
                            stock.Chests.GearChests.clear();
                            stock.Gems.CurrencyPacks.clear();
                            stock.Gems.HasHeading = false;
                            stock.Sections.pop_back();
                        }},
                   {.Language = GetParam()});
    EXPECT_THAT(shop.Below(""), testing::ElementsAre("ChestSection", "GemSection"));
    EXPECT_THAT(shop.Texts(""), testing::ElementsAre(Translate("Sea chests")));
    ExpectTidyAtEverySize(shop, "shop-empty-" + GetParam());
}

INSTANTIATE_TEST_SUITE_P(Languages, ShopLooks, testing::ValuesIn(DemandingLanguages()));

}  // namespace
}  // namespace Veskar::Mirel::Game::Shop
