/*
 * Tests the order in which interruptions of a run come up: level-ups, chests, new squad members
 * and lessons. Events are raised as the arena would raise them, the sequencer queues them by
 * priority, and a loop hands it control whenever the flow stack is ready. The fixture answers the
 * popups and collects their titles, which shows order and number at once. Several tests also check
 * that time is no longer paused at the end, since an interruption that is skipped must not leave
 * the run standing still.
 */
#include "engine/ui/Label.h"
#include "game/arena/squad/beacons/SquadZoneSpawner.h"
#include "game/combat/pickups/PickupProviders.h"
#include "game/screens/sequencing/GameScreenSequencer.h"
#include "player/joystick/InputHandler.h"
#include "tests/game/screens/choices/ChoiceWorld.h"
#include "tests/support/game/Tutorials.h"

namespace Veskar::Mirel::Game {
namespace {

using testing::ElementsAre;

TEST(PriorityQueue, GivesOutTheLowestFirstAndEqualsAsTheyCame) {
    const auto drained = [](const std::vector<int>& priorities) {
        Sequencing::PriorityQueue<int> queue;
        // The values are the places of arrival, counted from 1, so the drained list tells who came
        // out when.
        for (int i = 0; i < std::ssize(priorities); ++i) queue.Enqueue(i + 1, priorities[i]);
        std::vector<int> order;
        while (!queue.IsEmpty()) order.push_back(queue.Dequeue());
        return order;
    };
    // The third entry has the lowest priority, -1, and leaves first. The two fours follow in the
    // order of their arrival.
    EXPECT_THAT(drained({4, 4, -1}), ElementsAre(3, 1, 2));
    // Entry 6 has priority 0, entries 1, 2, 4, 5 and 7 share 3, and entry 3 has 4. So many equals
    // would expose a queue that orders by priority alone.
    EXPECT_THAT(drained({3, 3, 4, 3, 3, 0, 3}), ElementsAre(6, 1, 2, 4, 5, 7, 3));
}

class RunInterruptions : public testing::Test {
protected:
    RunInterruptions() { Listen(); }

    void Listen() {
        // Calling this again destroys the old sequencer and builds a new one from the present
        // state of the world. Tests that change the skills do so before they go on.
        _sequencer.emplace(Sequencing::GameSequencerSetting{
            .Skills = *_world.Skills,
            .Squad = _world.Squad,
            .Rewards = _world.Purse,
            .TimeScale = _world.TimeScale,
            .Input = *_hud.GetComponentInChildren<Core::Template::Joystick::InputHandler>(),
            .PlayerLevel = _level,
            .Order = Assets::Require<PriorityPopupOrderData>(PriorityPopupOrderData::ResourcePath),
            .Unlocks = _tutorials.Unlocks,
            .Tutorials = *_tutorials.Service});
        _sequencer->Schedule(_world.Stack);
        _sequencer->Subscribe();
    }

    /// As the game's state does.
    void Play(double seconds) {
        for (double played = 0; played < seconds; played += Clock::StepLength) {
            // The sequencer gets its turn only while the stack is ready, so nothing new is started
            // during a popup or a transition.
            if (_world.Stack.State() == Framework::Flow::FlowStackFSMStateEnum::Ready) _sequencer->Process();
            _world.RunFrames();
        }
    }

    /// The titles of the popups that come, each of which is answered.
    std::vector<std::string> AnswerAll() {
        std::vector<std::string> titles;
        // The first second lets a popup appear, and the 1.5 after each answer let it close and the
        // next one come. With an empty stack at the first look the list stays empty.
        for (Play(1); _world.Stack.Top(); Play(1.5)) {
            titles.push_back(Scenes::FindObject("Veil")->GetComponentInChildren<Label>()->Text());
            const ChoiceWorld::Ids cards = _world.Offered();
            // Popups that offer cards are answered with the first card, the others with Continue.
            EXPECT_TRUE(Follows(_world, "tap " + (cards.empty() ? "Continue" : cards[0])));
        }
        return titles;
    }

    void OpenChest() {
        Drops::Data::SkillLotteryData chest;
        chest.Title = "Chest";
        // Equal bounds fix the chest's own gold at 50, so the sums in the tests do not depend on
        // chance.
        chest.MinGold = chest.MaxGold = 50;
        chest.SkillAmount = 1;
        SkillChestCollectableProvider::OnSkillChestCollect().Raise(chest);
    }

    ChoiceWorld _world;
    TestTutorials _tutorials{_world, _world.Hero.GetPlayerData(),
                             Assets::Require<TutorialData>(TutorialData::ResourcePath)};
    SceneObject& _hud = _world.Place(R"({"Template": "Prefabs/UI/Hud"})");
    Variables::UIntVariable& _level = Assets::Require<Variables::UIntVariable>(Variables::PlayerLevelPath);
    std::optional<GameScreenSequencer> _sequencer;
};

TEST_F(RunInterruptions, ComeOneAtATimeByPriority) {
    _world.Give("Blades");
    // The four values are set before a single frame runs, so the popups have to queue. Value 0
    // opens none, and the title is one above the value: 2 gives LEVEL 3.
    for (const std::uint32_t level : {0, 2, 3, 4}) _level.Set(level);
    EXPECT_THAT(AnswerAll(), ElementsAre("LEVEL 3", "LEVEL 4", "LEVEL 5"));

    Squads::SquadZoneSpawner::OnSquadObtained().Raise({});
    Squads::SquadZoneSpawner::OnSquadObtained().Raise({_world.Squad.GetTrooperData("Medic")});
    OpenChest();
    _level.Set(5);
    // The events were raised as squad, chest, level and come out the other way round, so priority
    // decides here and not arrival.
    EXPECT_THAT(AnswerAll(), ElementsAre("LEVEL 6", "Chest", "A NEW HAND"));

    // Unsubscribing a second time must do no harm.
    for (int time = 0; time < 2; ++time) _sequencer->Unsubscribe();
    _level.Set(6);
    OpenChest();
    EXPECT_THAT(AnswerAll(), ElementsAre());
    EXPECT_EQ(_world.Purse.Held[CurrencyType::Gold], 100);
    EXPECT_FALSE(_world.TimeScale.IsPaused());
}

TEST_F(RunInterruptions, AChoiceThatWaitedWhileTheSquadFilledUpIsPassedOver) {
    _world.Squad.SetTroopersCapacity(1);
    // Both choices are queued while there is still room for one. Answering the first fills the
    // squad, and the second has to be dropped when its turn comes.
    for (int beacon = 0; beacon < 2; ++beacon)
        Squads::SquadZoneSpawner::OnSquadObtained().Raise({_world.Squad.GetTrooperData("Medic")});
    EXPECT_THAT(AnswerAll(), ElementsAre("A NEW HAND"));
    EXPECT_FALSE(_world.TimeScale.IsPaused());
}

TEST_F(RunInterruptions, WithNoSkillLeftAChestStillPaysAndNothingOpens) {
    _world.KeepOnly({});
    // The sequencer from the constructor was built with the earlier skills.
    Listen();
    _world.ExpectWarning("Player has maxed skills.");
    OpenChest();
    _level.Set(2);
    Play(0.1);
    EXPECT_FALSE(_world.TimeScale.IsPaused());
    EXPECT_EQ(_world.Purse.Held[CurrencyType::Gold], 50);
}

TEST_F(RunInterruptions, AChestTellsAllTheGoldThatItHasPaid) {
    _world.KeepOnly({"Purse"});
    Listen();
    OpenChest();
    Play(1);
    const int paid = _world.Purse.Held[CurrencyType::Gold];
    // The chest itself holds 50, so a sum of at least 150 proves that more was paid, and the popup
    // has to show the total.
    EXPECT_GE(paid, 150);
    EXPECT_TRUE(Follows(_world, Format("tap Skip \n expect Gold/Text {0}", paid)));
}

TEST_F(RunInterruptions, EachLessonOfTheArenaHoldsBackALevelUpUntilItHasClosedItself) {
    _hud.FindChild("Screen")->SetActive(true);
    int presses = 0;
    _hud.FindChild("Screen/Safe/Pause")->GetComponent<Button>()->OnClick().Subscribe([&] { ++presses; });
    Play(1);
    for (const FeatureType feature : {FeatureType::Joystick, FeatureType::Xp, FeatureType::SquadBeacon}) {
        // The level-up is raised before the lesson is unlocked, yet the lesson has to come first.
        _level.Set(_level.Value + 1);
        _tutorials.Unlocks.UnlockFeature(feature, ShouldSave::No);
        Play(1);
        EXPECT_TRUE(_world.Shows("Card/Keeper"));
        LeavePicture(Format("lesson-{0}", EnumName(feature)));
        ASSERT_TRUE(Follows(_world, "tap PauseArena"));
        Play(1.5);
        EXPECT_FALSE(_world.TimeScale.IsPaused());
        Play(2);
        // Exactly one popup, the level-up held back in this round, may come after the lesson.
        EXPECT_THAT(AnswerAll(), testing::SizeIs(1));
        EXPECT_TRUE(_tutorials.Unlocks.IsFeatureInState(feature, FeatureStatusType::Seen));
    }
    // The tap that ends a lesson also reaches the Pause button of the Hud, once for each of the
    // three.
    EXPECT_EQ(presses, 3);
}

TEST_F(RunInterruptions, ALessonThatCannotBeShownHoldsNothingBack) {
    // Xp has its lesson in the test above, which first switches on the Hud's Screen. That step is
    // left out here, and the level-up has to come regardless.
    for (const FeatureType feature : {FeatureType::Shop, FeatureType::Gear, FeatureType::Xp})
        _tutorials.Unlocks.UnlockFeature(feature, ShouldSave::No);
    _level.Set(2);
    EXPECT_THAT(AnswerAll(), ElementsAre("LEVEL 3"));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
