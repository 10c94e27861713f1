/*
 * Tests what the main menu tells a player who comes to it with newly unlocked features. A
 * description of the news is written into the account while the game starts; the menu then
 * announces a feature, leads the player through its lesson with a pointer, and goes on to the
 * next. The helpers follow that course, one for the announcement and one for the pointer, and the
 * feature's state in the account shows whether it counts as seen. Further tests cover restarts,
 * faulty data files, lessons that end early, and both screen shapes.
 */
#include "engine/base/Format.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/gear/GearService.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/progress/tutorial/TutorialService.h"
#include "tests/support/Follows.h"
#include "tests/support/Languages.h"
#include "tests/support/Screens.h"
#include "tests/support/shell/MenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using enum FeatureType;

// The state in which the game is to reach its menu. Unlocked, Coats and HasJustWon go into the
// account, while Language and Files are passed on to the launch; Files maps the path of a data
// file to the content to be used for it.
struct News {
    std::vector<FeatureType> Unlocked;
    int Coats = 0;
    bool HasJustWon = false;
    std::string Language;
    std::map<std::string, std::string> Files;
};

/// The whole game, coming to its menu with something to tell.
class MenuWithNews : public MenuWorld {
public:
    MenuWithNews(const Phone& phone, const News& news, Vector2Int size = {720, 1280})
        : MenuWorld(phone,
                    [&](GameAccount& account) {
                        // The callback holds references to the constructor's parameters, and the
                        // news is usually a temporary, so it has to run before this constructor
                        // returns.
                        Screen::SetSize(size);
                        Prepare(account, news);
                    },
                    {.Language = news.Language, .Files = news.Files}) {}

    static GearService& Wardrobe() { return *AppService<GearService>(); }
    static bool IsTeaching() { return AppService<TutorialService>()->IsTutorialActive(); }
    static bool HasSeen(FeatureType feature) {
        return AppService<UnlockFeatureService>()->IsFeatureInState(feature, FeatureStatusType::Seen);
    }

    [[nodiscard]] testing::AssertionResult DismissesAnnouncement(const std::string& description) {
        // The description tells which feature is announced, as the state's name is the same for
        // them all.
        return Follows(*this, "wait FSNewFeaturePopup \n expect Note/Description " + description + "\n tap GotIt");
    }

    /// Taps into the ring each time it comes, which has to be on that input.
    void FollowsPointer(const std::vector<std::string>& inputs) {
        // A failed ASSERT leaves this function but not the test that called it, so callers wrap
        // the call in ASSERT_NO_FATAL_FAILURE where more steps follow.
        for (const std::string& input : inputs) {
            ASSERT_TRUE(Follows(*this, "wait TutorialPointer \n wait 0.4")) << input;
            // The height in the name, 1280 or 720, keeps the pictures of the two screen shapes
            // apart.
            LeavePicture(Format("lesson-{0}-{1}", input, Screen::Size().y));
            ASSERT_TRUE(Follows(*this, "tap " + input));
            // Lets the tap take effect, so that the next wait does not find the pointer of the
            // step just done.
            RunFrames(2);
        }
    }

private:
    static void Prepare(GameAccount& account, const News& news) {
        // Unlocked is the state before Seen, which is what makes a feature news to the menu.
        for (const FeatureType feature : news.Unlocked)
            account.UnlockedFeaturesState.SetFeatureState(feature, FeatureStatusType::Unlocked);
        // The coats are alike in kind, quality and level, so three can be merged while two cannot.
        for (int coat = 0; coat < news.Coats; ++coat)
            Wardrobe().AddGear(
                {GearPiece::Create(*Wardrobe().GetGearPieceDataById("oilskin"), GearQualityType::Grey, 1)});
        if (!news.HasJustWon) return;
        // The win is entered both in the account's progress and with the rating service, which
        // later asks its question.
        account.ArenaAccountProgression.CompleteArena(0);
        AppService<RateAppGameService>()->ArenaWon(0);
    }
};

constexpr const char* k_gearNews = "Wear what you find, and grow stronger.";
constexpr const char* k_mergeNews = "Three alike make a better one.";

class MenuLessons : public testing::TestWithParam<Vector2Int> {};

TEST_P(MenuLessons, ComeInTheirOrderAndTheQuestionForARatingLast) {
    const Phone phone;
    // The features are listed in another order than the one in which their lessons come: gear,
    // merge, squad. Three coats serve two lessons, as one is worn and upgraded first and then goes
    // into the merge with the others.
    MenuWithNews game(phone, {.Unlocked = {SquadMeta, Shop, Merge, Gear}, .Coats = 3, .HasJustWon = true}, GetParam());

    ASSERT_TRUE(game.DismissesAnnouncement(k_gearNews));
    ASSERT_NO_FATAL_FAILURE(game.FollowsPointer({"Gear", "equip0", "upgrade", "equip"}));
    ASSERT_TRUE(Follows(game, "tap Arena"));
    const GearPiece worn = game.Wardrobe().GetEquippedGear(GearPieceType::Chest);
    ASSERT_TRUE(worn);
    // The coat was created at level 1 and the lesson upgraded it once.
    EXPECT_EQ(worn.State->Level, 2);

    ASSERT_TRUE(game.DismissesAnnouncement(k_mergeNews));
    ASSERT_NO_FATAL_FAILURE(game.FollowsPointer({"Gear", "Merge", "mergeAll", "Continue"}));
    ASSERT_TRUE(Follows(game, "tap Arena"));

    ASSERT_TRUE(game.DismissesAnnouncement("Train your sailors."));
    ASSERT_NO_FATAL_FAILURE(game.FollowsPointer({"Squad"}));
    ASSERT_TRUE(Follows(game, "wait SquadOverlay \n wait 1.1"));
    // This point lies within both screens, 720 by 1280 and 1280 by 720.
    game.Tap({360, 600});
    game.Run(0.5);
    EXPECT_FALSE(game.IsTeaching());
    EXPECT_EQ(game.TopState(), "FSSquadUpgradeScreen");

    // The question for a rating comes after the last lesson. Leaving the menu and coming back must
    // not bring it up again.
    ASSERT_TRUE(
        Follows(game, "tap Arena \n wait FSRateUsPopup \n tap Close \n wait 1 \n tap Squad \n tap Arena \n wait 2"));
    EXPECT_EQ(game.TopState(), "FSMainMenu");
    for (const FeatureType feature : {Gear, Merge, SquadMeta}) EXPECT_TRUE(game.HasSeen(feature));
}

// The function names the cases after their shape: 720 by 1280 is Upright, 1280 by 720 is Wide.
INSTANTIATE_TEST_SUITE_P(, MenuLessons, testing::Values(Vector2Int{720, 1280}, Vector2Int{1280, 720}),
                         [](const auto& test) { return test.param.x > test.param.y ? "Wide" : "Upright"; });

using SquadLessonIn = testing::TestWithParam<std::string>;

TEST_P(SquadLessonIn, IsTidy) {
    const Phone phone;
    MenuWithNews game(phone, {.Unlocked = {SquadMeta}, .Language = GetParam()});
    ASSERT_TRUE(Follows(game, "tap GotIt \n wait TutorialPointer \n tap Squad \n wait SquadOverlay \n wait 0.4"));
    ExpectTidyAtEverySize(game, "lesson-overlay-" + GetParam());
}

INSTANTIATE_TEST_SUITE_P(Languages, SquadLessonIn, testing::ValuesIn(DemandingLanguages()));

TEST(MainMenuScreenSequencer, ALessonThatWasNotBegunComesAgainAfterARestart) {
    const Phone phone;
    {
        MenuWithNews game(phone, {.Unlocked = {SquadMeta}});
        // Saved before the announcement is answered, so the phone holds the feature as unlocked
        // and not yet seen.
        game.Account().RequestSave(true, false);
        ASSERT_TRUE(game.DismissesAnnouncement("Train your sailors."));
        ASSERT_TRUE(Follows(game, "wait TutorialPointer"));
    }
    // Starts from the same phone without preparing an account, so whatever is announced now comes
    // from what the first game saved.
    Launch game(phone, {.HasMenu = true});
    // No tap answers the overlay this time; after 6.1 seconds the lesson has to count as seen all
    // the same.
    ASSERT_TRUE(Follows(game, "wait FSNewFeaturePopup 30 \n tap GotIt \n tap Squad \n wait SquadOverlay \n wait 6.1"));
    EXPECT_TRUE(MenuWithNews::HasSeen(SquadMeta));
}

TEST(MainMenuScreenSequencer, AnAnnouncementWithoutALessonComesOnceAndKeepsNobodyOut) {
    const Phone phone;
    // The tutorial data lists no lessons. Of the four active features, Gear and Shop can be
    // announced, Xp has no icon path, and SquadBeacon has no entry among the texts.
    MenuWithNews game(phone, {.Unlocked = {Gear, Shop, Xp, SquadBeacon},
                              .Files = {{"Data/Tutorial/TutorialData.json", R"({ "$type": "TutorialData",
                                    "TutorialCanvasPrefabPath": "Prefabs/Tutorial/TutorialCanvas",
                                    "TutorialPointerPath": "Prefabs/UI/TutorialPointer" })"},
                                        {"Data/Unlocks/UnlockFeaturesData.json", R"({ "$type": "UnlockFeaturesData",
                                    "ActiveFeatures": ["Gear", "SquadBeacon", "Xp", "Shop"], "FeaturesUIData": [
                                    { "FeatureType": "Gear", "Description": "Wear it", "IconTemplatePath": "Sprites/Gear/Coat" },
                                    { "FeatureType": "Shop", "Description": "Buy it", "IconTemplatePath": "Sprites/Icons/Hat" },
                                    { "FeatureType": "Xp", "Description": "Learn it" }]})"}}});
    ASSERT_TRUE(game.DismissesAnnouncement("Wear it"));
    // Shop stands behind SquadBeacon and Xp in the list of active features, so their failures must
    // not stop the ones that follow.
    ASSERT_TRUE(game.DismissesAnnouncement("Buy it"));
    // Without a lesson to finish, dismissing the announcement is enough to make a feature seen.
    EXPECT_TRUE(game.HasSeen(Gear) && game.HasSeen(Shop));

    ASSERT_TRUE(Follows(game, "wait FSMainMenu \n tap Shop \n wait 1 \n tap Arena \n wait 2"));
    EXPECT_EQ(game.TopState(), "FSMainMenu");
    // The number in the message is the line within the raw string above, counted from its opening
    // brace: the Xp entry is on the fifth. Rearranging that text changes the number.
    game.ExpectWarning("UnlockFeaturesData.json:5: Xp is learnt in the arena");
    game.ExpectError("The announcement of Xp fails");
    game.ExpectError("The criterion of SquadBeacon fails");
}

TEST(MainMenuScreenSequencer, ALessonThatHasNoPlaceIsNamedAndBringsNoAnnouncementOverAndOver) {
    const Phone phone;
    MenuWithNews game(phone, {.Unlocked = {Shop},
                              .Files = {{"Data/Tutorial/TutorialData.json", R"({ "$type": "TutorialData",
                                    "TutorialCanvasPrefabPath": "Prefabs/Tutorial/TutorialCanvas",
                                    "TutorialPointerPath": "Prefabs/UI/TutorialPointer",
                                    "TutorialDictionary": [{ "FeatureType": "Shop" }] })"},
                                        {"Data/Unlocks/UnlockFeaturesData.json", R"({ "$type": "UnlockFeaturesData",
                                    "ActiveFeatures": ["Shop"],
                                    "FeaturesUIData": [{ "FeatureType": "Shop", "Description": "Buy it" }]})"}}});
    // The menu has to be reached and stay on top, although the only piece of news cannot be
    // taught.
    ASSERT_TRUE(Follows(game, "wait FSMainMenu 30 \n wait 2"));
    EXPECT_EQ(game.TopState(), "FSMainMenu");
    // TutorialDictionary is on the fourth line of its raw string, which gives the 4.
    game.ExpectWarning("TutorialData.json:4: Shop has no tutorial");
    game.ExpectError("The announcement of Shop fails");
}

TEST(MainMenuScreenSequencer, WithNothingLeftToMergeTheLessonEndsAtTheGreyButton) {
    const Phone phone;
    // Two coats are one short of a merge.
    MenuWithNews game(phone, {.Unlocked = {Merge}, .Coats = 2});
    ASSERT_TRUE(game.DismissesAnnouncement(k_mergeNews));
    ASSERT_NO_FATAL_FAILURE(game.FollowsPointer({"Gear", "Merge"}));

    // The pointer has no button to lead to when mergeAll is grey, so the lesson has to end by
    // itself, without a tap.
    ASSERT_TRUE(Follows(game, "wait FSMergeScreen \n expect mergeAll grey \n wait 0.2"));
    EXPECT_FALSE(game.IsTeaching());
    EXPECT_TRUE(game.HasSeen(Merge));
    // Both taps have to get through, which they could not if the lesson still held the input.
    EXPECT_TRUE(Follows(game, "tap Arena \n tap Settings"));
}

TEST(MainMenuScreenSequencer, WhatALessonPointsAtIsScrolledIntoView) {
    const Phone phone;
    MenuWithNews game(phone, {.Coats = 60});
    // With 60 coats the list is long enough to scroll, and the wheel moves it away from its start
    // before the lesson exists.
    ASSERT_TRUE(Follows(game, "tap Gear \n wait FSGearScreen \n wheel List -50 \n wait 1"));
    // Unlocked only now, in the running game, so the scrolling above is not disturbed by an
    // announcement. Returning to the menu brings it up.
    game.Account().UnlockedFeaturesState.SetFeatureState(Gear, FeatureStatusType::Unlocked);

    ASSERT_TRUE(Follows(game, "tap Arena"));
    ASSERT_TRUE(game.DismissesAnnouncement(k_gearNews));
    // Not wrapped like the other calls, as no step follows that would have to be stopped.
    game.FollowsPointer({"Gear", "equip0", "upgrade"});
}

TEST(MainMenuScreenSequencer, WhoLeavesALessonByTheBackKeyIsNotLockedIn) {
    const Phone phone;
    MenuWithNews game(phone, {.Unlocked = {Gear}, .Coats = 1});
    ASSERT_TRUE(game.DismissesAnnouncement(k_gearNews));
    ASSERT_NO_FATAL_FAILURE(game.FollowsPointer({"Gear", "equip0"}));

    // The pointer is awaited first, so Escape falls into the middle of the lesson. The taps on
    // Arena and Settings then prove that the input is free again.
    EXPECT_TRUE(Follows(game, "wait TutorialPointer \n key Escape \n wait FSGearScreen \n tap Arena \n tap Settings"));
    // A lesson that was left counts as seen.
    EXPECT_TRUE(game.HasSeen(Gear));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
