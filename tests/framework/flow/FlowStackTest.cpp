/*
 * Pins down how a flow stack brings states on and off, queues and refuses requests, recovers from
 * hooks that throw and hands on messages. The fixture turns two of the stack's events into one
 * text, which lets a test compare the order of whole transitions. A view's UpdatesPerStep decides
 * whether a transition ends within the request or stretches over later Update calls, and hooks set
 * by a test throw or make requests at a named point.
 */
#include "engine/base/Format.h"
#include "framework/flow/FlowStack.h"
#include "tests/framework/flow/ProbeScreen.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Flow {
namespace {

using testing::ElementsAre;
using Stage = FlowStateFSMStateEnum;
using Status = FlowStateTransitionRequestStatusEnum;
using enum FlowStackRequestResponseEnum;

HookListener ThrowIn(std::string failingHook) {
    return [=](const std::string& hook) {
        if (hook == failingHook) throw Error("broken " + hook);
    };
}

// The log is declared before the stack and so outlives it, as the stack's events write to it
// through this fixture.
struct Stack : testing::Test {
    Stack() {
        stack.FlowStateFSMChangedEvent.Subscribe(
            [this](IFlowState& state, Stage stage) { log += Format("{0}:{1} ", state.Name(), stage); });
        stack.FlowStackTopStateChangedEvent.Subscribe(
            [this](IFlowState* top) { log += Format("top={0}", top ? top->Name() : "none"); });
    }

    // Empties the log as well, so each check sees just what happened since the last.
    std::string TakeLog() { return std::exchange(log, {}); }
    void Update(int frames = 1) {
        for (int frame = 0; frame < frames; ++frame) stack.Update();
    }

    TestWorld world;
    std::string log;
    FlowStack stack;
    std::shared_ptr<ProbeScreen> menu = std::make_shared<ProbeScreen>("Menu");
    std::shared_ptr<ProbeScreen> shop = std::make_shared<ProbeScreen>("Shop");
};

TEST_F(Stack, LetsTheOldTopLeaveBeforeTheNewOneArrives) {
    EXPECT_EQ(stack.Push(menu).Response, AcceptedImmediate);
    EXPECT_TRUE(stack.ReadyForRequest());
    EXPECT_EQ(TakeLog(), "Menu:Attaching Menu:Attached Menu:Active top=Menu");

    // The old top has left before the new one starts to attach, and the change of top is reported
    // last.
    stack.Push(shop);
    EXPECT_EQ(
        TakeLog(),
        "Menu:Deactivated Menu:Backgrounding Menu:Backgrounded Shop:Attaching Shop:Attached Shop:Active top=Shop");
    EXPECT_EQ(stack.UnderTop(), menu.get());

    stack.Pop();
    EXPECT_EQ(TakeLog(),
              "Shop:Deactivated Shop:Detaching Shop:Unattached Menu:Foregrounding Menu:Attached Menu:Active top=Menu");

    stack.Swap(shop);
    EXPECT_EQ(TakeLog(),
              "Menu:Deactivated Menu:Detaching Menu:Unattached Shop:Attaching Shop:Attached Shop:Active top=Shop");

    stack.Pop();
    EXPECT_THAT(TakeLog(), testing::EndsWith("top=none"));
}

TEST_F(Stack, CanBeMadeToBringTheNewTopOnEarly) {
    stack.Push(menu);
    // Set after the menu has arrived, so the delay hits just its way out.
    menu->View().UpdatesPerStep = 4;
    stack.Swap(shop);
    // Stops waiting for the old top, so for a while both states are under way; four updates later
    // the menu is gone.
    stack.ProgressFlowState();
    EXPECT_EQ(shop->CurrentState(), Stage::Active);
    EXPECT_EQ(menu->CurrentState(), Stage::Detaching);

    Update(4);
    EXPECT_THAT(stack.States(), ElementsAre(shop));
}

TEST_F(Stack, HearsNoMoreOfAStateThatItHasReleased) {
    // Holds the menu in its first step, before the Attaching that would be logged. Its own Update
    // then completes that step, and the stack that released it must not react.
    menu->View().UpdatesPerStep = 1;
    stack.Push(menu);
    stack.ReleaseStates();
    menu->Update();
    EXPECT_EQ(menu->CurrentState(), Stage::Unattached);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(Stack, QueuesTenRequestsAndStartsOneAFrame) {
    // Keeps the menu's push running, so the next ten requests have to wait and an eleventh is
    // refused.
    menu->View().UpdatesPerStep = 1;
    stack.Push(menu);
    for (int index = 0; index < 10; ++index) {
        EXPECT_EQ(stack.Push(std::make_shared<ProbeScreen>(std::to_string(index))).Response, AcceptedPending);
    }
    EXPECT_FALSE(stack.Pop().Accepted());

    // Two updates bring the menu in; the next four start one waiting request each, "0" to "3",
    // although these screens need no time themselves.
    Update(2);
    EXPECT_EQ(stack.Top(), menu.get());
    Update(4);
    EXPECT_EQ(stack.Top()->Name(), "3");
}

TEST_F(Stack, KeepsAStateThatPopsItselfUntilTheNextFrame) {
    const std::weak_ptr<ProbeScreen> popup = shop;
    shop->OnHook = [&](const std::string& hook) {
        if (hook == "ProcessMessage") stack.Pop();
    };
    stack.Push(menu);
    // Moving gives up the fixture's share, so the test can see when the stack lets go.
    stack.Push(std::move(shop));
    popup.lock()->Send("Close!");
    Update();
    EXPECT_EQ(stack.Top(), menu.get());
    // The state asked to be popped from inside its own ProcessMessage; freeing it there would
    // destroy it while its code still runs.
    EXPECT_FALSE(popup.expired());
    Update();
    EXPECT_TRUE(popup.expired());
}

TEST_F(Stack, RefusesRequestsThatMakeNoSense) {
    // A refusal shows in the response and in a warning, and leaves the stack as it was.
    EXPECT_EQ(stack.Pop().Response, Rejected);
    EXPECT_EQ(stack.Swap(menu).Response, Rejected);
    stack.Push(menu);
    EXPECT_EQ(stack.Push(nullptr).Response, Rejected);
    EXPECT_EQ(stack.Push(menu).Response, Rejected);
    world.ExpectWarning("Pop refused: the stack is empty");
    world.ExpectWarning("Push refused: Menu is Active");
    world.ExpectWarning("refused");
    EXPECT_EQ(menu->CurrentState(), Stage::Active);
}

TEST_F(Stack, BringsTheOldTopBackWhereverAPushFails) {
    // The flag says whether the hook belongs to the view or to the state.
    const std::pair<bool, const char*> failures[] = {
        {false, "OnWillAttach"},          {false, "OnViewProvided"},       {false, "StateEntry_Attaching"},
        {false, "StateUpdate_Attaching"}, {false, "StateEntry_Active"},    {true, "StateEntry_Initializing"},
        {true, "OnWillForeground"},       {true, "StateEntry_Presenting"}, {true, "StateUpdate_Presenting"},
    };
    stack.Push(menu);
    for (const auto& [inView, hook] : failures) {
        SCOPED_TRACE(hook);
        const auto view = std::make_shared<ProbeView>();
        const auto broken = std::make_shared<ProbeScreen>("Broken", view);
        view->UpdatesPerStep = 2;
        (inView ? view->OnHook : broken->OnHook) = ThrowIn(hook);
        stack.Push(broken);
        Update(5);
        world.ExpectError(std::string("Push failed in Broken: broken ") + hook);
        ASSERT_TRUE(stack.ReadyForRequest());
        EXPECT_THAT(stack.States(), ElementsAre(menu));
        EXPECT_EQ(menu->View().InputState(), FlowInputState::Interactive);

        // The screen is not lost for good: the next state can show it.
        view->OnHook = {};
        // Back to no waiting, so that Push alone takes the next state to the end.
        view->UpdatesPerStep = 0;
        stack.Push(std::make_shared<ProbeScreen>("Mended", view));
        EXPECT_EQ(view->InputState(), FlowInputState::Interactive);
        stack.Pop();
    }
}

TEST_F(Stack, DropsAStateThatCannotComeBack) {
    stack.Push(menu);
    stack.Push(shop);
    stack.Push(std::make_shared<ProbeScreen>("Toast"));
    // Popping Toast uncovers Shop, which fails to return; it is dropped as well, and the state
    // below it comes back in its place.
    shop->View().OnHook = ThrowIn("StateEntry_Foregrounding");
    stack.Pop();

    world.ExpectError("Pop failed in Shop");
    EXPECT_THAT(stack.States(), ElementsAre(menu));
    EXPECT_EQ(menu->CurrentState(), Stage::Active);
    EXPECT_EQ(shop->View().CurrentState(), FlowViewFSMStateEnum::Dismissed);
}

TEST_F(Stack, AScreenThatFailsAsAPopupClosesTakesInputAgainOrIsDropped) {
    const std::pair<bool, const char*> failures[] = {{false, "StateEntry_Active"},
                                                     {true, "StateExit_Presented"},
                                                     {true, "TransitionAction_BeginInteraction"},
                                                     {true, "StateEntry_Interactive"}};
    world.ExpectError("Pop failed in Shop");
    stack.Push(menu);
    for (const auto& [inView, hook] : failures) {
        for (const bool failsAgain : {false, true}) {
            SCOPED_TRACE(Format("{0}, again: {1}", hook, failsAgain));
            const auto screen = std::make_shared<ProbeScreen>("Shop");
            stack.Push(screen);
            stack.Push(std::make_shared<ProbeScreen>("Popup"));
            // A single throw lets a second attempt succeed, while 100 is there to outlast the
            // attempts.
            int throwsLeft = failsAgain ? 100 : 1;
            (inView ? screen->View().OnHook : screen->OnHook) = [&, failing = hook](const std::string& passed) {
                if (passed == failing && throwsLeft-- > 0) throw Error("broken hook");
            };
            stack.Pop();
            Update();

            // Of the eight cases, the three with a view that keeps failing end at the menu. A
            // state that fails on entering Active stays on top even when it fails again.
            const auto& top = failsAgain && inView ? menu : screen;
            ASSERT_EQ(stack.Top(), top.get());
            EXPECT_EQ(top->View().InputState(), FlowInputState::Interactive);
            // Cleared before the pop below, which could otherwise run into the same hooks, and
            // before throwsLeft, which they refer to, goes out of scope.
            screen->OnHook = screen->View().OnHook = {};
            if (top == screen) stack.Pop();
        }
    }
    world.ExpectError("broken hook");
}

TEST_F(Stack, LeavesAScreenWithTheStateThatShowsIt) {
    const auto view = std::make_shared<ProbeView>();
    const auto first = std::make_shared<ProbeScreen>("First", view);
    stack.Push(first);
    const auto second = std::make_shared<ProbeScreen>("Second", view);
    // The screen is still in use, so the push has to fail before the second state is given it.
    second->OnHook = [](const std::string& hook) { EXPECT_NE(hook, "OnViewProvided") << "it would fill the widgets"; };
    stack.Push(second);

    world.ExpectError("Push failed in Second: Its screen is shown by First");
    EXPECT_EQ(view->ParentFlowState(), first.get());
    EXPECT_EQ(view->CurrentState(), FlowViewFSMStateEnum::Interactive);
}

TEST_F(Stack, GivesUpOnAStateOfAnotherStack) {
    FlowStack other;
    other.Push(shop);
    // Leaving a stack does not free a state for another one: it still belongs to the first.
    other.Pop();
    stack.Push(menu);
    stack.Push(shop);
    world.ExpectError("Shop belongs to another stack");
    EXPECT_EQ(menu->CurrentState(), Stage::Active);
}

TEST_F(Stack, ABusyStateTakesNoMessagesAndStaysOnTop) {
    stack.Push(menu);
    EXPECT_EQ(menu->TryBusy()->Status(), Status::OK_Complete);
    menu->Send("Lost");
    // The push fails on deactivating the old top, which Busy does not allow, so the menu stays.
    stack.Push(shop);
    Update();
    world.ExpectError("Transition Deactivate from state Busy failed");
    EXPECT_THAT(stack.States(), ElementsAre(menu));

    EXPECT_EQ(menu->TryUnbusy()->Status(), Status::OK_Complete);
    Update();
    // The message sent while busy was dropped, not kept for later.
    EXPECT_THAT(menu->Processed, testing::IsEmpty());
}

TEST_F(Stack, EveryRequestEndsByTellingItsCallback) {
    std::vector<Status> told;
    const auto note = [&](const FlowStateTransitionStatus& status) { told.push_back(status.Status()); };
    EXPECT_EQ(menu->TryActivate(note)->ErrorMessage(),
              "Transition Activate from state Uninitialized failed (Error_InvalidTransition)\n");

    menu->View().UpdatesPerStep = 1;
    // This attempt is still running when the next is made, so the later one is told its error
    // before this one is told of its success.
    const auto initialising = menu->TryInitialize(note);
    menu->TryInitialize(note);
    EXPECT_EQ(initialising->Status(), Status::OK_InProgress);
    menu->Update();
    EXPECT_THAT(told,
                ElementsAre(Status::Error_InvalidTransition, Status::Error_TransitionInProgress, Status::OK_Complete));
}

TEST_F(Stack, AStateHearsNothingMoreOnceAMessageHasTakenItFromTheFront) {
    // These reach the states through the fixture, so they act on the menu and shop made anew in
    // each round.
    const std::function<void()> waysToLeave[] = {[&] { stack.Pop(); }, [&] { stack.Push(shop); },
                                                 [&] { stack.Swap(shop); }, [&] { menu->TryBusy(); }};
    for (const auto& leave : waysToLeave) {
        stack.ReleaseStates();
        stack.Push(std::make_shared<ProbeScreen>("Below"));
        menu = std::make_shared<ProbeScreen>("Menu");
        shop = std::make_shared<ProbeScreen>("Shop");
        stack.Push(menu);
        menu->OnHook = [&](const std::string& hook) {
            if (hook == "ProcessMessage") leave();
        };
        // Both messages wait for the same frame; the first takes the state from the front, so the
        // second must be dropped, even in the later update.
        for (const char* text : {"Close", "Close"}) menu->Send(text);
        Update(2);
        EXPECT_THAT(menu->Processed, ElementsAre("Close"));
    }
}

TEST_F(Stack, AMessageIsGoneAfterOneUpdateWhateverBecameOfIt) {
    stack.Push(menu);
    for (const char* text : {"First", "Second!", "Third"}) menu->Send(text);
    // "Second!" ends the round, and "Third" is not carried over to the second update.
    Update(2);
    EXPECT_THAT(menu->Processed, ElementsAre("First", "Second!"));

    menu->OnHook = ThrowIn("ProcessMessage");
    menu->Send("Poison");
    // One error in three updates shows that a message whose handling throws is not tried again.
    Update(3);
    world.ExpectError("broken ProcessMessage");
    EXPECT_EQ(world.CountLogged("broken ProcessMessage"), 1);
}

}  // namespace
}  // namespace Veskar::Framework::Flow
