/*
 * Drives the state machine with states made up for the purpose, whose conditions hold when their
 * name occurs in a string. A test sets Holding, lets time run, and reads from Entered which states
 * were reached or from Calls whether the machine did anything. Leaving a state takes a second, so
 * a longer run completes a switch and a shorter one ends in the middle of it.
 */
#include "game/arena/squad/states/TrooperStateMachine.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

using testing::ElementsAre;

struct TrooperChooses : TestWorld, testing::Test {
    using TestWorld::Run;

    /// It takes a second to leave.
    struct State final : ITrooperState {
        State(TrooperChooses& test, std::string name) : Test(test), Name(std::move(name)) {}

        void Enter() override { Test.Entered.push_back(Name); }
        void OnUpdate(float) override { ++Test.Calls; }
        void OnFixedUpdate(float) override { ++Test.Calls; }
        Routine Exit() override { co_yield Wait::Seconds(1); }

        TrooperChooses& Test;
        std::string Name;
    };

    TrooperChooses() {
        std::vector<TrooperStateTransition> transitions;
        // Turret and quarry share a priority, so their order in the list decides between them. The
        // last has the largest unsigned value, which the machine does not choose even when nothing
        // else holds.
        for (const auto& [name, priority] : {std::pair{"cover", 5u}, {"turret", 2u}, {"quarry", 2u}, {"never", ~0u}}) {
            const auto holds = [this, wanted = std::string(name)] {
                ++Calls;
                return Holding.find(wanted) != std::string::npos;
            };
            transitions.push_back({holds, priority, std::make_shared<State>(*this, name)});
        }
        Machine.Initialise(std::make_shared<State>(*this, "follow"), std::move(transitions));
        // Lets the machine enter its first state, which is why the expected lists begin with
        // follow.
        Run(0.1);
    }

    TrooperStateMachine& Machine = Add<TrooperStateMachine>("Trooper");
    std::string Holding;
    std::vector<std::string> Entered;
    // Counts conditions asked as well as updates of states, so zero means that the machine did
    // neither.
    int Calls = 0;
};

TEST_F(TrooperChooses, TheLowestPriorityAndTheEarlierOfEquals) {
    for (const char* holding : {"cover turret quarry", "cover turret", "cover quarry", "cover", "never"}) {
        Holding = holding;
        Run(1.2);
    }
    // Five sets give four entries after the first: with "cover turret" he is in the turret already
    // and does not enter it again. When just "never" holds, he falls back to follow.
    EXPECT_THAT(Entered, ElementsAre("follow", "turret", "quarry", "cover", "follow"));
}

TEST_F(TrooperChooses, NothingWhileHeSwitchesOrOnceHeIsStopped) {
    Holding = "cover";
    Run(0.1);
    // The switch began within the first 0.1 seconds, and 0.8 more still lie inside the second that
    // leaving takes.
    Calls = 0;
    Run(0.8);
    EXPECT_EQ(Calls, 0);

    // Stopped in the middle of the switch, he must not arrive in cover, though two seconds would
    // be enough to finish leaving.
    Machine.Stop();
    Run(2);
    Calls = 0;
    Run(1);
    EXPECT_EQ(Calls, 0);
    EXPECT_THAT(Entered, ElementsAre("follow"));
}

// Once the run has been paid, a collector would bring in what nobody gets.
TEST_F(TrooperChooses, NothingWhileTimeStandsStill) {
    Calls = 0;
    Clock::SetTimeScale(0);
    Run(1);
    EXPECT_EQ(Calls, 0);

    Clock::SetTimeScale(1);
    Run(0.1);
    EXPECT_GT(Calls, 0);
}

TEST_F(TrooperChooses, AnewWhenHeHasFallenInASwitch) {
    Holding = "turret";
    Run(0.1);
    // The two seconds switched off outlast the exit, yet turret is not entered. Once on again he
    // enters cover within 0.1 seconds, too soon for another exit, so he starts afresh instead of
    // resuming the switch.
    Machine.SetEnabled(false);
    Run(2);
    Holding = "cover";
    Machine.SetEnabled(true);
    Run(0.1);
    EXPECT_THAT(Entered, ElementsAre("follow", "cover"));
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Squads
