// A new player's way through the game as it ships, with a look at every screen that he comes to. The automatic player
// fights; all else is a finger on the screen.

#include <filesystem>

#include "engine/base/Format.h"
#include "engine/render/Screen.h"
#include "engine/ui/controls/ScrollView.h"
#include "framework/flow/mono/AppMono.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/economy/account/GearAccountInventory.h"
#include "game/shell/GameSceneMono.h"
#include "qa/autoplayer/AutobotService.h"
#include "tests/support/Follows.h"
#include "tests/support/Soak.h"
#include "tests/support/shell/Belongings.h"
#include "tests/support/shell/Launch.h"

namespace Veskar::Mirel::Game {
namespace {

using enum CurrencyType;
using testing::Contains;

// A launch with the menu, plus the steps that several chapters share. The counts come from the
// account itself, not from what a screen shows.
class Newcomer : public Launch {
public:
    explicit Newcomer(const Phone& phone) : Launch(phone, {.HasMenu = true}) {}

    int Held(CurrencyType currency) { return Account().Inventory.GetQuantity(currency); }
    std::size_t PiecesOwned() { return Account().GearAccountInventory.LoadAccountGear().size(); }
    std::vector<std::string> Belongings() { return BelongingsOf(Account()); }

    /// To the end screen, with a look at the first choice on the way. The hero's wounds heal at once, so that the story
    /// does not hang on the arena's balance.
    void Wins() {
        // Without automatic picks the first choice stays open long enough to be looked at. Init
        // then turns them on, so that the later choices do not hold up the fight.
        Autobot::AutobotService& legs = Autobot::AutobotService::Launch(/*autoPickRandomSkills=*/false);
        legs.CallsTroopers = true;
        // A failed assertion here leaves this method and not the caller, which is why the chapters
        // wrap Wins in ASSERT_NO_FATAL_FAILURE.
        ASSERT_TRUE(Follows(*this, "wait FSSkillUpgradePopup 60 \n check"));
        legs.Init(/*autoPickRandomSkills=*/true);
        ASSERT_TRUE(PlaysUntil(
            [&] {
                VariableDamageReceiver& hero = Scenes::FindComponent<GameSceneMono>()->GetPlayer().GetDamageReceiver();
                // Damage below zero heals: at 70 of 100 the hero receives -30. This runs each time
                // the condition is asked, up to the win screen.
                if (hero.Health() < hero.MaxHealth()) hero.Receive(hero.Health() - hero.MaxHealth(), nullptr, {});
                return TopState() == "FSWinScreen";
            },
            900));
        // From here on the finger has the game to itself again.
        legs.Enabled = false;
    }

    /// Reads the announcement, and taps each input once the pointer has come.
    [[nodiscard]] testing::AssertionResult Learns(const std::string& news, const std::vector<std::string>& inputs) {
        // Builds one script for the whole lesson. For Gear and Merge it reads the news, taps
        // GotIt, and then twice waits for the pointer, looks, and taps. The 0.1 after each tap
        // gives the pointer time to move on before the next wait looks for it.
        std::string script = "wait FSNewFeaturePopup \n check \n expect Note/Description " + news + "\n tap GotIt \n";
        for (const std::string& input : inputs)
            script += "wait TutorialPointer \n check \n tap " + input + "\n wait 0.1 \n";
        return Follows(*this, script);
    }

    // Each rectangle of that name must lie inside a ScrollView, at whatever depth. If none has the
    // name, nothing moves.
    void ScrollsTo(const std::string& name) {
        for (Rectangle* it : Scenes::FindComponents<Rectangle>()) {
            if (it->Name() == name) it->GetObject().GetComponentInParents<ScrollView>()->ScrollTo(*it);
        }
    }
};

// The chapters run in order on one game. This one begins at the very first screen, and leaves the
// main menu open, as the later ones expect.
void WinTheSlipwayAndWearItsCoat(Newcomer& game) {
    // The key is held for half a second, so that the hero really walks while the joystick's
    // overlay is up. ResumePause has to come last, or the fight that follows would stand still.
    ASSERT_TRUE(Follows(game, R"(wait Accept
                                 check
                                 tap Accept
                                 wait FSFtueGame 30
                                 wait JoystickOverlay
                                 key down Right
                                 wait 0.5
                                 key up Right
                                 check
                                 wait XpOverlay
                                 check
                                 tap PauseArena
                                 check
                                 tap Settings
                                 check
                                 tap Close
                                 tap ResumePause)"));
    ASSERT_NO_FATAL_FAILURE(game.Wins());
    ASSERT_TRUE(Follows(game, "check \n tap Continue \n wait MainScene"));

    // Read after the win, so that the upgrade alone lies between the two counts.
    const int gold = game.Held(Gold);
    ASSERT_TRUE(game.Learns("Wear what you find, and grow stronger.", {"Gear", "equip0", "upgrade", "equip"}));
    // The shop is still locked at this point; the next chapter waits for its badge before it goes
    // in.
    ASSERT_TRUE(Follows(game, "check \n tap Arena \n wait FSMainMenu \n check \n expect Tabs/Shop/Face/Button grey"));
    // Contains asks for the coat alone and leaves the other belongings open.
    EXPECT_THAT(game.Belongings(), Contains("oilskin Grey 2 worn"));
    EXPECT_EQ(game.Held(Gold), gold - 200);
}

void WinTheFirstArenaRateAndMergeThePrize(Newcomer& game) {
    ASSERT_TRUE(Follows(game, "tap Play \n wait FSGame 30"));
    ASSERT_NO_FATAL_FAILURE(game.Wins());
    // The rating comes between the end screen and the menu. The pack is opened before the lesson
    // on merging, and the shop is waited for again once the reward has closed.
    ASSERT_TRUE(Follows(game, R"(tap Continue
                                 wait FSRateUsPopup
                                 check
                                 tap ContinueRate
                                 wait Tabs/Shop/Badge
                                 tap Tabs/Shop
                                 expect PackSection/Title Prize 1
                                 wait FSShopScreen
                                 check
                                 tap BuyPack
                                 wait FSRewardPopup
                                 check
                                 tap Continue
                                 wait 3
                                 wait FSShopScreen
                                 tap Arena)"));
    ASSERT_TRUE(game.Learns("Three alike make a better one.", {"Gear", "Merge", "mergeAll", "Continue"}));
    ASSERT_TRUE(Follows(game, "tap Arena \n wait FSMainMenu"));
    // Merging raises Grey to Green, but the coat keeps its 2 and stays on the hero.
    EXPECT_THAT(game.Belongings(), Contains("oilskin Green 2 worn"));
}

void WinTheSecondArenaAndTrainASailor(Newcomer& game) {
    ASSERT_TRUE(Follows(game, "wait 1 \n tap Play \n wait FSGame 30"));
    ASSERT_NO_FATAL_FAILURE(game.Wins());
    ASSERT_TRUE(Follows(game, "tap Continue"));
    // The lesson has one pointer, to Squad. What follows is an overlay with another name, so it
    // gets its own script.
    ASSERT_TRUE(game.Learns("Train your sailors.", {"Squad"}));
    ASSERT_TRUE(Follows(game, "wait SquadOverlay \n check \n tap upgrade_sharpshooter \n wait 1 \n check"));
    EXPECT_THAT(game.Belongings(), Contains("sharpshooter level 1"));
}

void OpenAChestAndWatchAnAdvert(Newcomer& game) {
    const std::size_t pieces = game.PiecesOwned();
    ASSERT_TRUE(Follows(game, "tap Tabs/Shop \n wait FSShopScreen \n wait 1"));
    // The chest has to be scrolled into the list's view before a finger can reach it.
    game.ScrollsTo("deck_chest");
    ASSERT_TRUE(Follows(game, "tap deck_chest/Buttons/Free \n tap Continue \n tap Arena \n wait FSMainMenu"));
    // A free chest gives exactly one piece.
    EXPECT_EQ(game.PiecesOwned(), pieces + 1);

    // The advert adds 10 on top of a full 30, so energy may stand above its limit.
    ASSERT_TRUE(Follows(game, R"(expect CurrencyBar/Energy 30/30
                                 tap Energy
                                 tap EnergyWithAd
                                 wait AdvertPanel/Safe/CloseAdvert
                                 wait FSMainMenu
                                 expect CurrencyBar/Energy 40/30)"));
}

// Expects the 40 left by the chapter before. The run costs 5 and giving up does not return it,
// hence 35; the belongings must come out just as they went in.
void GiveARunUp(Newcomer& game) {
    const std::vector<std::string> before = game.Belongings();
    ASSERT_TRUE(Follows(game, R"(tap Play
                                 wait FSGame 30
                                 wait 2
                                 tap PauseArena
                                 tap AttemptQuitArena
                                 tap Confirm
                                 wait FSMainMenu
                                 expect CurrencyBar/Energy 35/30
                                 wait 2)"));
    EXPECT_EQ(game.Belongings(), before);
}

TEST(FirstTenMinutes, LeadThroughEveryScreenAndLeaveItAllOnTheDeviceAndInTheCloud) {
    const Phone phone;
    // Kept outside the block, as the game must be closed before the next launch and the list is
    // still needed then.
    std::vector<std::string> belongings;
    {
        Newcomer game(phone);
        for (const auto chapter : {WinTheSlipwayAndWearItsCoat, WinTheFirstArenaRateAndMergeThePrize,
                                   WinTheSecondArenaAndTrainASailor, OpenAChestAndWatchAnAdvert, GiveARunUp})
            ASSERT_NO_FATAL_FAILURE(chapter(game));
        belongings = game.Belongings();
    }

    // Copied once the first game has closed, so it starts with the same records, which are then
    // taken away.
    const Phone wiped(phone);
    // remove gives false for a file that is not there, so this also proves that each record was
    // written.
    for (const char* file : k_recordFiles) ASSERT_TRUE(std::filesystem::remove(wiped.Data / file));
    // Each launch has a single source: the first has the files but no network, the second has the
    // network but no files.
    for (const auto& [restarted, hasNetwork] : {std::pair{&phone, false}, {&wiped, true}}) {
        SCOPED_TRACE(hasNetwork ? "from the cloud" : "from the device");
        Launch game(*restarted, {.Later = TimeSpan::FromMinutes(30), .HasNetwork = hasNetwork, .HasMenu = true});
        // Half an hour later energy is still 35, as none is added above 30. The other lines show
        // that the counts were kept too: one advert watched, one prize taken and one chest opened.
        ASSERT_TRUE(Follows(game, R"(wait FSMainMenu 30
                                     expect CurrencyBar/Energy 35/30
                                     tap Energy
                                     expect Remaining Remaining Ad Watches: 4
                                     tap Close
                                     tap Tabs/Shop
                                     expect PackSection/Title Prize 2
                                     expect deck_chest Chests until uncommon or better: 3)"));
        EXPECT_EQ(BelongingsOf(game.Account()), belongings);
    }
}

TEST(FirstTenMinutes, FitEveryScreen) {
    constexpr Vector2Int sizes[] = {{960, 1080}, {1280, 800},  {768, 1024}, {1080, 1080},
                                    {720, 1280}, {1440, 3120}, {1920, 1080}};
    // The sizes are taken from the front, as many as SoakSize allows, so the ones that matter most
    // belong first in the list.
    for (const Vector2Int size : std::span(sizes).first(SoakSize(2, std::size(sizes)))) {
        SCOPED_TRACE(Format("{0} x {1}", size.x, size.y));
        const Phone phone;
        Newcomer game(phone);
        // Set after the launch, so the game has to adapt while it is running.
        Screen::SetSize(size);
        // The two chapters left out have no check step, so they would add no screen to look at.
        for (const auto chapter :
             {WinTheSlipwayAndWearItsCoat, WinTheFirstArenaRateAndMergeThePrize, WinTheSecondArenaAndTrainASailor})
            ASSERT_NO_FATAL_FAILURE(chapter(game));
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
