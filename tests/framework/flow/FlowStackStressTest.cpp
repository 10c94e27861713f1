/*
 * Throws random requests and failures at a flow stack from inside its own hooks and events, then
 * lets it calm down and checks that it still works. One seeded generator makes every choice, and
 * requests and hooks are logged, so a seed that fails can be run again with the same course. The
 * ten rounds of a run share one stack, so damage from an early round can surface in a later one.
 */
#include <random>

#include "engine/base/Format.h"
#include "framework/flow/FlowStack.h"
#include "tests/framework/flow/ProbeScreen.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Flow {
namespace {

using Stage = FlowStateFSMStateEnum;

/// Pushes, pops, swaps and failures out of every hook of states and views, and every event of the stack.
class Storm {
public:
    Storm(unsigned seed, bool withFailures) : _dice(seed), _withFailures(withFailures) {
        _world.AllowAnyLog();
        _stack.FlowStackTopStateChangedEvent.Subscribe([this] { Meddle("top changed"); });
        _stack.FlowStateFSMChangedEvent.Subscribe([this] { Meddle("state changed"); });
        _stack.FlowMessageProcessedEvent.Subscribe([this] { Meddle("message processed"); });
    }

    /// Rages, calms down, and expects a stack in working order.
    void Run() {
        for (int round = 0; round < 10; ++round) {
            _isRaging = true;
            for (int frame = 0; frame < 40; ++frame) {
                if (OneIn(3)) MakeRequest();
                if (_stack.Top()) _stack.Top()->ReceiveMessage(std::make_shared<StringFlowMessage>("Poke"));
                _stack.Update();
            }
            _isRaging = false;
            Settle();
            ExpectWorkingOrder();
        }
    }

    std::string Log() const { return _log + _world.LogText(); }
    int Failures() const { return _world.CountLogged(" failed in "); }

private:
    // Each call uses up one draw, so adding, dropping or moving a call changes the course of a
    // seed.
    bool OneIn(unsigned count) { return _dice() % count == 0; }

    std::shared_ptr<ProbeScreen> NewScreen() {
        const std::string name = "Screen" + std::to_string(_screens.size());
        const auto screen = _screens.emplace_back(std::make_shared<ProbeScreen>(name));
        screen->View().UpdatesPerStep = OneIn(2) ? 0 : 1 + _dice() % 2;
        screen->OnHook = [this, name](const std::string& hook) { Meddle(name + " " + hook); };
        screen->View().OnHook = [this, name](const std::string& hook) { Meddle(name + " view " + hook); };
        return screen;
    }

    void MakeRequest() {
        const auto type = static_cast<FlowStackOperationType>(_dice() % 3);
        // Three times in four a new screen; otherwise an old one, which may still be on the stack
        // and so provoke a refusal.
        const auto state = _screens.empty() || !OneIn(4) ? NewScreen() : _screens[_dice() % _screens.size()];
        const bool accepted = _stack.RequestOperation({type, state}).Accepted();
        _log += Format("{0} {1}: {2}\n", type, state->Name(), accepted);
    }

    void Meddle(const std::string& place) {
        // Leaving before any draw keeps calm frames free of requests and failures, which Settle
        // relies on.
        if (!_isRaging) return;
        _log += place + '\n';
        if (OneIn(40)) MakeRequest();
        if (_withFailures && OneIn(50)) throw Error("thrown in " + place);
    }

    /// Long enough for eleven operations of three slow steps each.
    void Settle() {
        // At up to two updates a step that makes 11 * 3 * 2 = 66 frames, and 80 leaves a margin.
        for (int frame = 0; frame < 80; ++frame) _stack.Update();
    }

    void ExpectWorkingOrder() {
        ASSERT_TRUE(_stack.ReadyForRequest());
        for (const auto& state : _stack.States()) {
            EXPECT_EQ(state->CurrentState(), state.get() == _stack.Top() ? Stage::Active : Stage::Backgrounded);
        }
        for (const auto& screen : _screens) {
            // Both sides are truth values, so this also catches a screen off the stack that still
            // takes input.
            EXPECT_EQ(screen->View().InputState() == FlowInputState::Interactive, screen.get() == _stack.Top())
                << screen->Name() << ": the top takes input, and no other";
            if (std::count(_stack.States().begin(), _stack.States().end(), screen) > 0) continue;
            // Relies on the order of the enum: the values up to Dismissed are those in which
            // nothing is shown.
            EXPECT_LE(screen->View().CurrentState(), FlowViewFSMStateEnum::Dismissed) << screen->Name() << " is shown";
        }

        const auto last = NewScreen();
        EXPECT_EQ(_stack.Push(last).Response, FlowStackRequestResponseEnum::AcceptedImmediate);
        Settle();
        EXPECT_EQ(_stack.Top(), last.get());
    }

    TestWorld _world;
    std::mt19937 _dice;
    bool _withFailures;
    bool _isRaging = false;
    std::string _log;
    std::vector<std::shared_ptr<ProbeScreen>> _screens;
    // Declared last and so destroyed first, while the dice, log and screens that the hooks use
    // still exist.
    FlowStack _stack;
};

std::string LogOf(unsigned seed) {
    Storm storm(seed, true);
    storm.Run();
    return storm.Log();
}

TEST(FlowStackUnderStress, NeverGivesUpAnOperationOfSoundStates) {
    for (unsigned seed = 1; seed <= 20 && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        Storm storm(seed, false);
        storm.Run();
        EXPECT_EQ(storm.Failures(), 0);
    }
}

TEST(FlowStackUnderStress, IsNeverLeftStuckByHooksThatThrow) {
    for (unsigned seed = 1; seed <= 60 && !HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        Storm storm(seed, true);
        storm.Run();
        // Without this, a run in which nothing threw would pass unnoticed.
        EXPECT_GT(storm.Failures(), 0);
    }
}

TEST(FlowStackUnderStress, TheSameSeedGivesTheSameLog) {
    const std::string log = LogOf(7);
    // Compared as a truth value, so a mismatch does not print two long logs.
    EXPECT_TRUE(LogOf(7) == log);
    EXPECT_FALSE(LogOf(8) == log);
}

}  // namespace
}  // namespace Veskar::Framework::Flow
