#include "framework/fsm/ExecFSM.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::FSM {
namespace {

enum class Door { Shut, Open, Locked, Gone };
enum class Deed { Open, Shut, Lock, Rattle, Burn };
using enum FSMTransitionRequestResult;

struct DoorMachine : testing::Test {
    DoorMachine() {
        door.AddState(Door::Shut, {Note("first "), Note("entry "), Note("update "), Note("exit ")});
        door.AddState(Door::Open);
        door.AddState(Door::Locked);
        door.AddTransition(Door::Shut, Deed::Open, Door::Open);
        door.AddTransition(Door::Shut, Deed::Lock, Door::Locked);
        door.AddTransition(Door::Shut, Deed::Burn, Door::Gone);
        door.AddTransition(Door::Shut, Deed::Rattle, Door::Shut, Note("rattle "));
        door.AddTransition(Door::Open, Deed::Shut, Door::Shut);
    }

    FSMAction Note(const char* text) {
        return [this, text] { log += text; };
    }
    FSMStateActions& ActionsOf(Door state) { return door.TryGetState(state)->Actions; }

    ExecFSM<Door, Deed> door;
    std::string log;
};

TEST_F(DoorMachine, RunsActionsAndEventsInOrder) {
    door.OnStateExit.Subscribe(Note("[left] "));
    door.OnStateEntry.Subscribe(Note("[entered] "));
    door.OnTransitionComplete.Subscribe(Note("[complete] "));
    EXPECT_EQ(door.TryTransition(Deed::Open), Error_InvalidTransition);
    door.Start();
    door.Start();
    EXPECT_EQ(std::exchange(log, {}), "first entry [entered] ");

    EXPECT_EQ(door.TryLatentTransition(Deed::Rattle), OK_Pending);
    door.Update();
    EXPECT_EQ(log, "update exit [left] rattle entry [entered] [complete] ");
}

TEST_F(DoorMachine, QueuesOneRequestDuringATransition) {
    door.Start();
    door.TryTransition(Deed::Open);
    ActionsOf(Door::Shut).Entry = [&] {
        EXPECT_EQ(door.TryTransition(Deed::Open, false), Error_TransitionInProgress);
        EXPECT_EQ(door.TryTransition(Deed::Shut), Error_InvalidTransition);
        EXPECT_EQ(door.TryTransition(Deed::Open), OK_Pending);
        EXPECT_EQ(door.TryTransition(Deed::Lock), Error_TransitionAlreadyPending);
        EXPECT_EQ(door.TryTransition(Deed::Lock, true, true), OK_Pending);
    };
    EXPECT_EQ(door.TryTransition(Deed::Shut), OK_Executed);
    EXPECT_EQ(door.CurrentState(), Door::Locked);
}

TEST_F(DoorMachine, DropsARequestThatTheNewStateDoesNotPermit) {
    door.Start();
    ActionsOf(Door::Shut).Exit = [&] { door.TryLatentTransition(Deed::Lock); };
    EXPECT_EQ(door.TryTransition(Deed::Open), Error_InvalidTransition);
    EXPECT_EQ(door.Pending(), Deed::Lock);
    door.Update();
    EXPECT_EQ(door.Pending(), std::nullopt);
    EXPECT_EQ(door.CurrentState(), Door::Open);
}

TEST_F(DoorMachine, CanBeUsedAgainAfterAnActionThrew) {
    door.Start();
    ActionsOf(Door::Open).Entry = [] { throw Error("stuck hinge"); };
    EXPECT_THROW(door.TryTransition(Deed::Open), Error);
    EXPECT_EQ(door.TryTransition(Deed::Shut), OK_Executed);
}

TEST_F(DoorMachine, KeepsFirstRegistrationsAndNeverLeavesAnUnknownState) {
    EXPECT_FALSE(door.AddState(Door::Open));
    EXPECT_FALSE(door.AddTransition(Door::Shut, Deed::Burn, Door::Open));
    door.Start();
    door.TryTransition(Deed::Burn);
    EXPECT_EQ(door.CurrentState(), Door::Gone);
    EXPECT_EQ(door.TryTransition(Deed::Shut), Error_InvalidTransition);
}

}  // namespace
}  // namespace Veskar::Framework::FSM
