/*
 * Tests how paid rewards are shown on top of the main menu of a running game. The fixture starts
 * the game, hands payout lists to a presenter along with the menu's flow stack, and reads the
 * result back as the texts of the tiles. Payouts that meet a busy stack have to wait and still be
 * shown, so the tests alternate between tapping Continue and reading the tiles. A parameterised
 * suite repeats the layout check per language.
 */
#include "engine/ui/FlyingIcons.h"
#include "engine/ui/Label.h"
#include "framework/flow/FlowStack.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/shop/PayoutModels.h"
#include "game/screens/popups/RewardPopup.h"
#include "game/screens/popups/RewardPresenter.h"
#include "game/shell/MainSceneMono.h"
#include "tests/support/Follows.h"
#include "tests/support/Languages.h"
#include "tests/support/Screens.h"
#include "tests/support/shell/MenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

class RewardPopup : public testing::Test {
protected:
    // An ASSERT macro returns from its function, which a constructor does not allow, so this is an
    // EXPECT.
    RewardPopup() { EXPECT_TRUE(_game.Reaches("FSMainMenu")); }

    static auto Amount(CurrencyType type, int quantity) {
        return std::make_shared<Shop::CurrencyPayoutModel>(type, quantity);
    }
    static auto Piece(const std::string& id) { return std::make_shared<Shop::GearPayoutModel>(id); }
    void PayOut(const Shop::PayoutList& rewards) {
        // The aliasing constructor with an empty owner gives a shared_ptr that owns nothing:
        // dropping it does not delete the gear service, which belongs to the menu's services.
        const std::shared_ptr<const IGearIconProvider> icons(std::shared_ptr<void>(), &_services.GearService);
        _presenter.PresentRewards(_menu.Stack(), icons, rewards, _services.CollectionParticleHandler);
    }
    /// What the tiles say, in their order.
    static std::vector<std::string> Tiles() {
        std::vector<std::string> texts;
        // The result of the lookup is dereferenced unchecked, so the popup has to be open when
        // this is called.
        const SceneObject& grid = *Scenes::FindObject("RewardPopup/Veil/Card");
        for (const Label* label : grid.GetComponentsInChildren<Label>()) texts.push_back(label->Text());
        return texts;
    }

    Phone _phone;
    // Members are built in this order: the world needs the phone, and the menu can be found only
    // once the world has built its scene.
    MenuWorld _game{_phone};
    MainSceneMono& _menu = *Scenes::FindComponent<MainSceneMono>();
    const MainMenuSceneServices& _services = _menu.ScreenServices();
    RewardPresenter _presenter;
};

TEST_F(RewardPopup, SortsWhatWasPaidAndLetsEachTileFlyOnContinue) {
    using enum CurrencyType;
    PayOut({Amount(Gold, 500), Amount(BeltBluePrint, 4), Piece("harpoon"), Amount(BeltBluePrint, 6), Amount(Gem, 25)});
    ASSERT_TRUE(Follows(_game, "wait FSRewardPopup \n picture rewards"));
    // Gems, gear, blueprints and gold come in that order whatever the order of paying, and the two
    // blueprint payouts share a tile: 4 + 6 = 10.
    EXPECT_THAT(Tiles(), testing::ElementsAre("25", "Lvl. 1", "10", "500"));

    _game.Send("Close");
    ASSERT_TRUE(Follows(_game, "wait 0.5 \n tap Continue \n wait FSMainMenu"));
    std::vector<int> icons;
    for (const FlyingIcons* burst : Scenes::FindComponents<FlyingIcons>()) icons.push_back(burst->Count());
    // One burst per tile, in tile order. The count follows the quantity for 25, 1 and 10, but 500
    // gold flies as 30 icons.
    EXPECT_THAT(icons, testing::ElementsAre(25, 1, 10, 30));
    _game.Run(0.3);
    LeavePicture("rewards-flying");
}

TEST_F(RewardPopup, LaterPayoutsWaitTheirTurnAlsoBehindThatOfAMerge) {
    // Pushed directly and not through the presenter, so the two payouts below find a popup that
    // the presenter did not open.
    _menu.Stack().Push(std::make_shared<FSRewardPopup>(
        _services.GearService, Shop::PayoutList{Amount(CurrencyType::Gold, 2)}, _services.CollectionParticleHandler));
    PayOut({Amount(CurrencyType::Gold, 3)});
    PayOut({Amount(CurrencyType::Gold, 4)});

    for (const char* amount : {"2", "3", "4"}) {
        _game.Run(1);
        EXPECT_THAT(Tiles(), testing::ElementsAre(amount));
        ASSERT_TRUE(Follows(_game, "tap Continue"));
    }
    _game.Run(1);
    EXPECT_EQ(_game.TopState(), "FSMainMenu");
}

TEST_F(RewardPopup, TwoPayoutsThatFindTheStackBusyAreBothShown) {
    ASSERT_TRUE(Follows(_game, "tap Energy"));
    ASSERT_NE(_menu.Stack().State(), Framework::Flow::FlowStackFSMStateEnum::Ready);
    PayOut({Amount(CurrencyType::Gem, 2)});
    PayOut({Amount(CurrencyType::Gem, 3)});
    ASSERT_TRUE(Follows(_game, "tap Continue \n wait 1"));
    // The first Continue answered the payout of 2. The energy popup lies beneath both and comes
    // back once the 3 is answered too.
    EXPECT_THAT(Tiles(), testing::ElementsAre("3"));
    ASSERT_TRUE(Follows(_game, "tap Continue \n wait FSEnergyPopup"));
}

class RewardPopupIn : public RewardPopup, public testing::WithParamInterface<std::string> {};

TEST_P(RewardPopupIn, IsTidyWithOneTileAndWithMany) {
    Shop::PayoutList many{Piece("harpoon"), Piece("oilskin")};
    for (const CurrencyType type : EnumValues<CurrencyType>())
        if (type != CurrencyType::Empty) many.push_back(Amount(type, 999'999'999));

    Speak(GetParam());
    for (const Shop::PayoutList& rewards : {Shop::PayoutList{Piece("harpoon")}, many}) {
        PayOut(rewards);
        _game.Run(2);
        // The number of rewards in the name keeps the picture of the single tile apart from that
        // of the many.
        ExpectTidyAtEverySize(_game, "rewards-" + std::to_string(rewards.size()) + "-" + GetParam());
        ASSERT_TRUE(Follows(_game, "tap Continue \n wait FSMainMenu \n wait 2"));
    }
}

INSTANTIATE_TEST_SUITE_P(Languages, RewardPopupIn, testing::ValuesIn(DemandingLanguages()));

}  // namespace
}  // namespace Veskar::Mirel::Game
