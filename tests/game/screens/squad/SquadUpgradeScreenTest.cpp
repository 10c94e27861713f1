#include "engine/assets/Require.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/SquadUpgradeState.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "tests/support/Follows.h"
#include "tests/support/Languages.h"
#include "tests/support/Screens.h"
#include "tests/support/shell/MenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using enum CurrencyType;
using testing::ElementsAre;

struct Crew {
    std::map<CurrencyType, int> Holdings;
    std::map<std::string, int> Levels;
    int ArenasWon = 0;
};

/// The whole game, with the squad screen open.
class SquadMenu : public MenuWorld {
public:
    SquadMenu(const Phone& phone, const Crew& crew, const std::string& language = "")
        : MenuWorld(phone, [&](GameAccount& account) { Give(account, crew); }, {.Language = language}) {
        EXPECT_TRUE(Follows(*this, "tap Squad \n wait FSSquadUpgradeScreen \n wait 0.8"));
    }

    int Held(CurrencyType currency) { return Account().Inventory.GetQuantity(currency); }
    int LevelOf(const std::string& id) { return Account().SquadUpgradeState.GetSquadIdLevelOrDefault(id); }

private:
    static void Give(GameAccount& account, const Crew& crew) {
        for (const auto& [currency, amount] : crew.Holdings)
            account.Inventory.SetQuantity(currency, amount, {CurrencyChangeReason::Debug});
        for (const auto& [id, level] : crew.Levels)
            while (account.SquadUpgradeState.IncrementSquadMemberLevel(id) < level) continue;
        for (int arena = 0; arena < crew.ArenasWon; ++arena) account.ArenaAccountProgression.CompleteArena(arena);
    }
};

template <class T>
T& Shown(const std::string& path) {
    return *Ref(Ref(Scenes::FindObject(path))->GetComponent<T>());
}

/// All that can be read on it, with markup.
std::vector<std::string> TextsOn(const std::string& path) {
    std::vector<std::string> texts;
    for (const Label* label : Ref(Scenes::FindObject(path))->GetComponentsInChildren<Label>())
        texts.push_back(label->Text());
    return texts;
}

TEST(SquadUpgradeScreen, ARowTellsWhatIsMissing) {
    const Phone phone;
    SquadMenu game(phone,
                   {.Holdings = {{Gold, 299}, {SharpshooterToken, 2}}, .Levels = {{"burner", 6}, {"scavenger", 2}}});

    EXPECT_THAT(TextsOn("sharpshooter"),
                ElementsAre("Sharpshooter <color=#6FD3FF>LVL 1</color>", "11", "120", "<color=red>2</color>/5",
                            "UPGRADE", "<sprite name=Gold> <color=red>299</color>/300", "Damage +20%", "+1"));
    EXPECT_FLOAT_EQ(Shown<Picture>("sharpshooter/Details/Tokens/Bar/Fill").Fill(), 0.4f);
    EXPECT_THAT(TextsOn("burner/Details"), testing::IsSupersetOf({"MAX", "Max Level"}));
    EXPECT_EQ(Scenes::FindObject("burner/Details/Tokens/Count"), nullptr);
    EXPECT_EQ(Scenes::FindObject("burner/Reward"), nullptr);
    EXPECT_THAT(TextsOn("scavenger/Details"),
                testing::Contains("<color=red>Requires Lamp-bearer <color=#FFCE38>LVL 3</color></color>"));
    EXPECT_TRUE(Follows(game, "expect upgrade_sharpshooter grey \n expect upgrade_burner grey"));

    game.ExpectWarning("[Squad] Unable to Level up Squad Member");
    game.Send("upgrade_sharpshooter");
    game.RunFrames(2);
    EXPECT_EQ(game.LevelOf("sharpshooter"), 0);
    EXPECT_EQ(game.Held(Gold), 299);
}

TEST(SquadUpgradeScreen, ALevelIsPaidShownInEveryRowAndSaved) {
    const Phone phone;
    {
        SquadMenu game(phone, {.Holdings = {{Gold, 900}, {SharpshooterToken, 8}, {LeaderToken, 0}}});
        ASSERT_TRUE(Follows(game, "expect upgrade_leader grey \n tap upgrade_sharpshooter \n wait 0.1"));
        const auto& bar = Shown<Picture>("sharpshooter/Details/Tokens/Bar/Fill");
        EXPECT_GT(bar.Fill(), 0.3f);
        EXPECT_GT(Shown<Rectangle>("sharpshooter/Portrait/Hop").Offset().y, 0);
        game.Run(0.4);
        EXPECT_FLOAT_EQ(bar.Fill(), 3 / 15.f);
        EXPECT_THAT(TextsOn("sharpshooter"), testing::IsSupersetOf({"13", "<color=red>3</color>/15", "Pierce +2"}));

        // His reward is the token that the leader lacked.
        ASSERT_TRUE(Follows(game, "tap upgrade_leader \n expect upgrade_leader grey \n expect CurrencyBar/Gold 100"));
    }
    Launch game(phone, {.HasMenu = true});
    ASSERT_TRUE(game.Reaches("FSMainMenu"));
    EXPECT_EQ(game.Account().SquadUpgradeState.GetSquadIdLevelOrDefault("sharpshooter"), 1);
    EXPECT_EQ(game.Account().SquadUpgradeState.GetSquadIdLevelOrDefault("leader"), 1);
    EXPECT_EQ(game.Account().Inventory.GetQuantity(Gold), 100);
}

TEST(SquadUpgradeScreen, EnergyThatALevelPaysIsShownAtOnce) {
    const Phone phone;
    SquadMenu game(phone, {.Holdings = {{Energy, 40}, {Gold, 300}, {SharpshooterToken, 5}}});
    for (Squads::SquadMemberUpgradeData* member :
         Assets::Require<Squads::SquadUpgradeGlobalData>(Squads::SquadUpgradeGlobalData::ResourcePath)
             .SquadMemberUpgrades) {
        member->SquadLevels[0].UnlockRewardCurrencyType = Energy;
        member->SquadLevels[0].UnlockRewardCurrencyAmount = 15;
    }
    EXPECT_TRUE(Follows(game,
                        "expect CurrencyBar/Energy 40/30 \n tap upgrade_sharpshooter \n wait 0.1 \n"
                        "expect CurrencyBar/Energy 55/30"));
}

TEST(SquadUpgradeScreen, GoldThatWentOnEnergyIsMissedInTheRows) {
    const Phone phone;
    SquadMenu game(phone, {.Holdings = {{Gold, 400}, {SharpshooterToken, 5}}});
    EXPECT_TRUE(Follows(game, R"(expect upgrade_sharpshooter ready
        tap Energy
        tap EnergyWithCurrency
        wait FSSquadUpgradeScreen
        expect upgrade_sharpshooter grey)"));
}

TEST(SquadUpgradeScreen, ALockedMemberAnswersNoTap) {
    const Phone phone;
    SquadMenu game(phone, {.Holdings = {{Gold, 5000}, {FraggerToken, 50}}});
    Shown<ScrollView>("Troopers").SetPosition({0, 0});
    game.RunFrames(2);
    EXPECT_THAT(TextsOn("fragger/Cover"), ElementsAre(testing::StartsWith("Unlock Arena #")));

    const Rect row = Shown<Rectangle>("fragger").ScreenArea();
    for (const float x : {0.1f, 0.85f}) game.Tap(row.Min() + Scaled(row.Size(), {x, 0.55f}));
    game.Run(0.5);
    EXPECT_EQ(game.LevelOf("fragger"), 0);
    EXPECT_EQ(game.TopState(), "FSSquadUpgradeScreen");
}

TEST(SquadUpgradeScreen, OfTwoPressesInOneFrameOnlyTheFirstLeadsAnywhere) {
    const Phone phone;
    SquadMenu game(phone, {});
    for (const char* second : {"preview_burner", "Arena"}) {
        game.Send("preview_leader");
        game.Send(second);
        ASSERT_TRUE(Follows(game, "wait FSSquadMemberPopup \n tap close \n wait 1"));
        EXPECT_EQ(game.TopState(), "FSSquadUpgradeScreen") << second;
    }
    EXPECT_TRUE(Follows(game, "tap Arena \n wait FSMainMenu \n tap Squad \n tap preview_sharpshooter"));
}

TEST(SquadMemberPopup, OneNoteExplainsWhatIsChosen) {
    const Phone phone;
    SquadMenu game(phone, {});
    ASSERT_TRUE(Follows(game, R"(tap sharpshooter/Portrait/About
        expect Head/Note Shoots far. Mans turrets.
        tap Ability3
        expect Head/Note Kills burst into splinters
        tap Topics/About
        expect Head/Note Shoots far. Mans turrets.
        tap Advantage1
        expect Head/Note Double damage to urchins)"));
    EXPECT_NE(Shown<Button>("Advantage1").Look(), Shown<Button>("Topics/About").Look());
    EXPECT_EQ(Scenes::FindObject("Ability4"), nullptr);

    ASSERT_TRUE(Follows(game, R"(key Escape
        tap preview_leader
        expect Head/Note Where he goes, the crew goes.)"));
    EXPECT_EQ(Scenes::FindObject("Ability1"), nullptr);
    EXPECT_EQ(Scenes::FindObject("Advantage1"), nullptr);
}

TEST(SquadMemberPopup, TheTrackIsLitUpToTheNextLevelAndShowsTheFirstConditionAhead) {
    const Phone phone;
    SquadMenu game(phone, {.Levels = {{"leader", 2}, {"sharpshooter", 1}, {"burner", 6}}});
    // "+" is lit, "-" dark, "!" the condition, and "v" one that is met.
    const std::pair<const char*, const char*> cases[] = {
        {"leader", "+++-!----"}, {"sharpshooter", "++v----"}, {"burner", "++++++"}, {"leader", "+++-!----"}};
    for (const auto& [id, expected] : cases) {
        ASSERT_TRUE(Follows(game, Format("tap preview_{0} \n wait FSSquadMemberPopup \n wait 0.3", id)));
        std::string track;
        for (const SceneObject* stop : Scenes::FindObject("Levels/Content")->Children()) {
            const SceneObject* lit = stop->FindChild("Lit");
            if (!stop->IsActive()) continue;
            if (lit)
                track += lit->IsActive() ? '+' : '-';
            else
                track += stop->FindChild("Lock")->IsActive() ? '!' : 'v';
        }
        EXPECT_EQ(track, expected) << id;
        EXPECT_EQ(Shown<ScrollView>("Levels").Position().y, 1) << id;
        ASSERT_TRUE(Follows(game, "wheel Levels -5 \n wait 0.5 \n tap close"));
    }
}

class SquadLayouts : public testing::TestWithParam<std::string> {
protected:
    void ExpectTidy(const std::string& name, const Crew& crew, const std::vector<std::string>& previewed) {
        const Phone phone;
        SquadMenu game(phone, crew, GetParam());
        const std::string picture = Format("squad-{0}-{1}", name, GetParam());
        ExpectTidyAtEverySize(game, picture);
        Shown<ScrollView>("Troopers").SetPosition({0, 0});
        ExpectTidyAtEverySize(game, picture + "-end");

        for (const std::string& id : previewed) {
            game.Send("preview_" + id);
            game.Run(0.5);
            ExpectTidyAtEverySize(game, picture + "-" + id);
            ASSERT_TRUE(Follows(game, "tap close \n wait FSSquadUpgradeScreen \n wait 0.3"));
        }
    }
};

TEST_P(SquadLayouts, Empty) {
    ExpectTidy("empty", {.Holdings = {{Gold, 0}}, .Levels = {{"sharpshooter", 2}, {"burner", 3}}}, {"leader"});
}

TEST_P(SquadLayouts, Usual) {
    ExpectTidy("usual",
               {.Holdings = {{Gold, 12400}, {LeaderToken, 12}, {SharpshooterToken, 31}, {BurnerToken, 7}},
                .Levels = {{"leader", 3}, {"sharpshooter", 2}, {"burner", 1}, {"medic", 1}, {"scavenger", 1}},
                .ArenasWon = 1},
               {"sharpshooter", "burner", "scavenger", "medic"});
}

TEST_P(SquadLayouts, Crowded) {
    Crew crew{
        .Levels = {{"leader", 7}, {"sharpshooter", 3}, {"burner", 6}, {"medic", 3}, {"shotgunner", 3}, {"fragger", 3}},
        .ArenasWon = 8};
    for (const CurrencyType currency : {Gold, LeaderToken, SharpshooterToken, MedicToken, FraggerToken})
        crew.Holdings[currency] = 999'999'999;
    ExpectTidy("crowded", crew, {"shotgunner", "fragger"});
}

INSTANTIATE_TEST_SUITE_P(, SquadLayouts, testing::ValuesIn(DemandingLanguages()));

}  // namespace
}  // namespace Veskar::Mirel::Game
