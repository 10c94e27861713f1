#include "tests/game/economy/shop/ShopWorld.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* k_tenGold = R"({"Type": "Currency", "CurrencyType": "Gold", "Quantity": 10})";
constexpr const char* k_fiveGems = R"({"Type": "CurrencySpend", "CurrencyType": "Gem", "Cost": 5})";

// Each is a section with the one offer "it".

std::string PackSection(const std::string& payouts, const std::string& payment = k_fiveGems) {
    return R"({"Type": "Packs", "Packs": [{"ItemId": "it", "Payouts": [)" + payouts + R"(], "PaymentMethod": )" +
           payment + "}]}";
}

std::string CurrencySection(const std::string& members) {
    return R"({"Type": "Currencies", "CurrencyPacks": [null, {"ItemId": "it", )" + members + "}]}";
}

/// `odds` and `members` are laid over those of a sound chest.
std::string ChestSection(const std::string& odds, const std::string& members = "") {
    return R"({"Type": "GearChests", "GearChests": [{"ItemId": "it", "PaymentMethods": [{"Type": "Free"}],
        "GearPayout": {"RandomGearData":
            {"GearPieceGroupPath": "Data/Gear/AllGearPieces", "MinLevel": 1, "MaxLevel": 1, )" +
           odds + "}}, " + members + "}]}";
}

TEST(RemoteShop, ReplacesTheShippedOneAtTheNextStartIfItHasSections) {
    ShopWorld world;
    const Texts shipped = world.ListedIds();
    for (const char* dataModel : {"null", "{}", R"({"Sections": null})"}) {
        world.Publish(dataModel);
        world.Launch();
        EXPECT_EQ(world.ListedIds(), shipped) << dataModel;
    }

    world.Publish(R"({"Sections": []})");
    EXPECT_EQ(world.ListedIds(), shipped);
    world.Launch();
    EXPECT_THAT(world.ListedIds(), IsEmpty());
    EXPECT_TRUE(world.Shop->HasSeenPackOffer());
}

TEST(RemoteShop, TakesNamesOrNumbersAndLeavesOutUnknownTypesAndConditions) {
    ShopWorld world;
    for (const char* converter : {"ShopSection", "ShopUnlockMethod", "Payout"})
        world.ExpectWarning(Format("{0}JsonConverter failed to convert objectType", converter));
    world.LaunchWith(R"({"Type": "Auctions"},
        {"Type": "Packs", "packs": [{"itemid": "it", "PaymentMethod": {"Type": "Free"},
            "HasShowConditions": true, "ShowCondition": {"ArenaIndex": 5},
            "Payouts": [{"Type": "Currency", "CurrencyType": 2, "Quantity": 50}, {"type": "Currency"},
                        {"Type": "Currency", "CurrencyType": "Gem", "Quantity": 50},
                        {"Type": "RandomGear", "RandomGearData": {"GearPieceGroupPath": "Data/Gear/FtueGearPieces",
                            "GearCategoryWeights": {"m_items": [{"Item": {"Category": 0}, "Weight": 0},
                                                                {"Item": {"Category": 3}, "Weight": 1}]},
                            "GearQualityWeights": {"m_items": [{"Item": {"QualityType": 2}, "Weight": 1}]},
                            "MinLevel": 4, "MaxLevel": 4}}]}]},
        {"Type": "Currencies", "CurrencyPacks": [{"ItemId": "gold", "Payout": {"CurrencyType": 1, "Quantity": 1},
            "PaymentMethods": [{"Type": "free"}, {"Type": "Free"}]}]})");

    EXPECT_THAT(world.ListedIds(), ElementsAre("it", "gold"));
    world.Buy("it");
    EXPECT_THAT(world.Popups->Shown, ElementsAre(ElementsAre("50 Gem", "50 Gem", "oilskin Blue 4")));
}

TEST(RemoteShop, WithAnUnknownNameIsRefusedWhole) {
    ShopWorld world;
    const Texts shipped = world.ListedIds();
    world.ExpectError("expected a member of CurrencyType");
    world.LaunchWith(PackSection(R"({"Type": "Currency", "CurrencyType": "Pearls", "Quantity": 1})"));
    EXPECT_EQ(world.ListedIds(), shipped);
}

TEST(RemoteShop, DoesNotListWhatCouldTakeAPriceForNothing) {
    const std::string paid = std::string(R"("PaymentMethods": [)") + k_fiveGems + "], ";
    const std::pair<std::string, const char*> cases[] = {
        {PackSection(k_tenGold, "null"), "it has no payment method"},
        {CurrencySection(R"("Payout": {"CurrencyType": 1, "Quantity": 1})"), "it has no payment method"},
        {PackSection(""), "it gives nothing"},
        {CurrencySection(paid + R"("Payout": null)"), "it gives nothing"},
        {CurrencySection(paid + R"("Payout": {"CurrencyType": "Gold"})"), "it gives nothing"},
        {ChestSection("", R"("GearPayout": null)"), "it gives nothing"},
        {CurrencySection(paid), "a payout names no currency"},
        {CurrencySection(paid + R"("Payout": {"CurrencyType": 17, "Quantity": 1})"), "a payout names no currency"},
        {CurrencySection(paid + R"("Payout": {"CurrencyType": 1, "Quantity": -1})"), "a payout is negative"},
        {PackSection(R"({"Type": "Gear", "GearPieceId": "oilskin", "Quality": 4})"), "it names an unknown quality"},
        {ChestSection("", R"("HasAssuredRarity": true, "AssuredRarity": 9)"), "it names an unknown quality"},
        {ChestSection(R"("GearQualityWeights": {"m_items": [{"Item": {"QualityType": -1}, "Weight": 1}]})"),
         "it names an unknown quality"},
        {PackSection(R"({"Type": "Gear", "GearPieceId": "oilskin", "GearLevel": 0})"),
         "it gives gear of an impossible"},
        {ChestSection(R"("MinLevel": 2)"), "it gives gear of an impossible"},
        {ChestSection(R"("GearPieceGroupPath": "Nowhere")"), "\"Nowhere\" is no group of gear"},
        {ChestSection(R"("GearPieceGroupPath": "Data/Gear/FtueGearPieces")"),
         "\"Data/Gear/FtueGearPieces\" has no gear for the slot Weapon"},
        {ChestSection(R"("GearCategoryWeights": {"m_items": [{"Item": {"Category": -1}, "Weight": 0}]})"),
         "\"Data/Gear/AllGearPieces\" has no gear for the slot None"},
    };
    for (const auto& [section, flaw] : cases) {
        SCOPED_TRACE(section);
        ShopWorld world;
        world.LaunchWith(section);
        world.ExpectWarning(Format("\"it\" is not listed: {0}", flaw));
        EXPECT_THAT(world.ListedIds(), IsEmpty());
    }
}

TEST(RemoteShop, OddNumbersTurnNoHoldingNegative) {
    struct Case {
        const char* Payment;
        int Purchases;  // of three presses, a second apart, with 12 gems
        int GemsLeft;
    };
    const Case cases[] = {
        {R"("Type": "CurrencySpend", "CurrencyType": "Gem", "Cost": -5)", 0, 12},
        {R"("Type": "CurrencySpend", "CurrencyType": "Gem", "Cost": 5, "CooldownTimeSeconds": 0)", 2, 2},
        {R"("Type": "CurrencySpend", "Cost": 5)", 0, 12},
        {R"("Type": "Free", "Limit": -2147483648, "CooldownTimeSeconds": 60)", 1, 12},
        {R"("Type": "Free", "CooldownTimeSeconds": -2147483648)", 3, 12},
        {R"("Type": "AdWatch", "AdPlacementId": "Shop Gems", "DailyLimit": 0)", 0, 12},
        {R"("Type": "AdWatch", "AdPlacementId": "Shop Gems", "DailyLimit": 2, "DailyResetTime": -1)", 2, 12},
    };
    for (const Case& it : cases) {
        SCOPED_TRACE(it.Payment);
        ShopWorld world;
        world.LaunchWith(CurrencySection(std::string(R"("PaymentMethods": [{)") + it.Payment +
                                         R"(}], "BonusAmount": -99, "Payout": )" + k_tenGold));
        world.Set(CurrencyType::Gem, 12);
        for (int press = 0; press < 3; ++press) {
            if (const auto offer = world.Find("it")) world.Buy(offer);
            world.Wait(1);
        }
        EXPECT_EQ(world.Quantity(CurrencyType::Gold), 10 * it.Purchases);
        EXPECT_EQ(world.Quantity(CurrencyType::Gem), it.GemsLeft);
        EXPECT_EQ(world.Quantity(CurrencyType::Empty), 0);
    }
}

TEST(RemoteShop, GearOfAnUnknownIdIsPassedOverAndTheRestIsPaid) {
    ShopWorld world;
    world.LaunchWith(PackSection(std::string(R"({"Type": "Gear", "GearPieceId": "cutlass"}, )") + k_tenGold));
    world.Set(CurrencyType::Gem, 5);
    world.ExpectError("ShopOffer failed to add gear piece with ID = cutlass");
    world.Buy("it");
    EXPECT_THAT(world.Popups->Shown, ElementsAre(ElementsAre("10 Gold")));
}

TEST(RemoteShop, AChestWithoutAnotherWayToPayKeepsItsAdverts) {
    ShopWorld world;
    world.LaunchWith(ChestSection("", R"("PaymentMethods": [{"Type": "Free", "CooldownTimeSeconds": 60},
                                                            {"Type": "AdWatch", "AdPlacementId": "Shop Chest",
                                                             "DailyLimit": 2}])"));
    const auto chest = world.Chest("it");
    world.Buy(chest);
    EXPECT_EQ(chest->PurchaseDataReference(), "it_1");
    for (int watch = 0; watch < 3; ++watch) {
        world.Buy("it");
        world.Wait(1);
    }
    EXPECT_EQ(world.OwnedGear().size(), 3u);
    world.Wait(60);
    EXPECT_EQ(world.Chest("it")->PurchaseDataReference(), "it_0");
}

TEST(RemoteShop, AChestMayBeSoldForAdvertsAlone) {
    for (const int perDay : {0, 1}) {
        ShopWorld world;
        world.LaunchWith(ChestSection(
            "", Format(R"("PaymentMethods": [{{"Type": "AdWatch", "AdPlacementId": "Shop Chest", "DailyLimit": {0}}}])",
                       perDay)));
        for (int watch = 0; watch < 2; ++watch) {
            if (world.Chest("it")) world.WatchChestAdvert("it");
            world.Wait(1);
        }
        EXPECT_EQ(world.OwnedGear().size(), static_cast<std::size_t>(perDay));
        EXPECT_EQ(world.Chest("it") != nullptr, perDay > 0);
    }
}

TEST(AuthoredShop, IsHeldToBoundsThatRemoteSettingsAreNot) {
    ShopWorld world;
    Assets::AddFile("Odd.json", R"({"$type": "ShopData", "DataModel": {"Sections": [{"$type": "PackSectionModel",
        "Packs": [{"ItemId": "it", "PaymentMethod": {"$type": "FreePaymentMethodModel", "Limit": 0}}]}]}})");
    world.ExpectWarning("\"it\" has a count below 1");
    EXPECT_TRUE(Assets::Load<ShopData>("Odd"));
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Shop
