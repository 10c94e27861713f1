/*
 * Places one currency display at a time on an object with a Label and reads the label to see what
 * the display made of an amount or an inventory. Place must run before Shown, since it sets the
 * object that Shown reads. Gain books changes on the account's inventory, and the text is expected
 * to follow.
 */
#include "engine/ui/Label.h"
#include "game/screens/widgets/CurrencyDisplays.h"
#include "game/screens/widgets/Types.h"
#include "tests/support/AccountWorld.h"

namespace Veskar::Mirel::Game {
namespace {

class CurrencyDisplays : public testing::Test {
protected:
    template <class Display>
    Display& Place(const std::string& type) {
        _object = _world.Place(R"({"Components": ["Label", {"Amount": "@.", "$type": ")" + type + R"("}]})");
        return *_object->GetComponent<Display>();
    }
    std::string Shown() { return _object->GetComponent<Label>()->Text(); }
    void Gain(CurrencyType type, int amount, CurrencyChangeReason reason) {
        _world.Account().Inventory.ModifyQuantity(type, amount, {reason});
    }

    AccountWorld _world{{.Registrations = {RegisterWidgetsTypes}}};
    Ref<SceneObject> _object;
};

TEST_F(CurrencyDisplays, WhatARunEarnedIsShownAsWhatIsHeld) {
    Place<CurrencyAmountDisplay>("CurrencyAmountDisplay").SetAmount(1672);
    EXPECT_EQ(Shown(), "1.67K");
}

TEST_F(CurrencyDisplays, AHoldingThatNoIconsFlyToFollowsEveryChangeUntilItIsHidden) {
    _world.Set(CurrencyType::Gold, 12'400);
    auto& display = Place<CurrencyInventoryDisplay>("CurrencyInventoryDisplay");
    display.Initialise(_world.Accounts->Inventory());
    // A null inventory after a real one changes nothing: the display still follows the account, so
    // 12,400 gold and 600 more read 13K, while the gems leave the text alone.
    display.Initialise(nullptr);
    Gain(CurrencyType::Gem, 5, CurrencyChangeReason::Award);
    Gain(CurrencyType::Gold, 600, CurrencyChangeReason::ShopPurchase);
    EXPECT_EQ(Shown(), "13K");

    Gain(CurrencyType::Gold, 1000, CurrencyChangeReason::Award);
    EXPECT_EQ(Shown(), "14K");

    _object->SetActive(false);
    Gain(CurrencyType::Gold, 1000, CurrencyChangeReason::Award);
    EXPECT_EQ(Shown(), "14K");
}

TEST_F(CurrencyDisplays, AHoldingOutlivesItsAccount) {
    auto& display = Place<CurrencyInventoryDisplay>("CurrencyInventoryDisplay");
    display.Initialise(_world.Accounts->Inventory());
    display.Initialise(&_world.SwapAccount().Inventory);
    // Lands in the account that SwapAccount made current; the 7 shows that the display follows the
    // new inventory.
    Gain(CurrencyType::Gold, 7, CurrencyChangeReason::Award);
    EXPECT_EQ(Shown(), "7");
}

}  // namespace
}  // namespace Veskar::Mirel::Game
