/*
 * Runs a world for one test, frame by frame, and judges the log when the test is over. The
 * constructor subscribes to the log before it makes the world, so messages from the world's own
 * start are collected too. The methods that pass time all come down to `RunFrame` on the world.
 * Expectations are only compared with the collected entries in the destructor, which is why a test
 * may state them before or after the message.
 */
#include "tests/support/TestWorld.h"

#include <algorithm>

#include "engine/assets/Require.h"
#include "engine/assets/Template.h"
#include "engine/base/Global.h"
#include "framework/debug/DebugManager.h"

namespace Orvane {

TestWorld::TestWorld(const WorldSettings& settings) {
    DropGlobals();  // what a test without a world has left behind
    Log::SetPrinting(false);
    Log::OnWritten().Subscribe([this](const LogEntry& entry) { _entries.push_back(entry); });
    Veskar::Core::Debug::DebugManager::Initialise();
    _world = std::make_unique<World>(settings);
}

// The world is reset by hand because members are destroyed only after this body, and what the
// world logs as it goes must be there for `CheckLog`.
TestWorld::~TestWorld() {
    _world.reset();
    Log::SetPrinting(true);
    if (!_allowsAnyLog) CheckLog();
}

// The counter gives each text a path of its own, "Test/Placed1", then "Test/Placed2".
SceneObject& TestWorld::Place(const std::string& json) {
    const std::string path = "Test/Placed" + std::to_string(++_placedCount);
    Assets::AddFile(path + ".json", json);
    return Assets::Require<Template>(path).Instantiate();
}

void TestWorld::RunFrames(int count) {
    for (int frame = 0; frame < count; ++frame) _world->RunFrame();
}

// The limit is in unscaled seconds, 60 for 50 steps. It ends the loop with a failure when time is
// scaled to nothing and no step comes.
void TestWorld::RunSteps(int count) {
    const auto last = Clock::StepNumber() + count;
    EXPECT_TRUE(RunUntil([&] { return Clock::StepNumber() >= last; }, 10.0 + count)) << "Scaled time stands still.";
}

void TestWorld::Run(double seconds) {
    static_cast<void>(RunUntil([] { return false; }, seconds));
}

// The condition is tested before the clock, so one that already holds runs no frame, and one that
// the last frame fulfils still counts.
bool TestWorld::RunUntil(const std::function<bool()>& condition, double seconds) {
    for (double passed = 0; !condition(); passed += Clock::VirtualFrameLength()) {
        if (Clock::HasReached(passed, seconds)) return false;
        _world->RunFrame();
    }
    return true;
}

std::string TestWorld::LogText() const {
    std::string text;
    for (const LogEntry& entry : _entries) text += entry.Message + "\n";
    return text;
}

int TestWorld::CountLogged(std::string_view text) const {
    const auto holdsText = [&](const LogEntry& entry) { return entry.Message.find(text) != std::string::npos; };
    return static_cast<int>(std::ranges::count_if(_entries, holdsText));
}

// An expected error is met by any level from `Error` up, but an expected warning only by a
// warning.
bool TestWorld::Expectation::IsMetBy(const LogEntry& entry) const {
    const bool hasLevel = IsError ? entry.Level >= LogLevel::Error : entry.Level == LogLevel::Warning;
    return hasLevel && entry.Message.find(Text) != std::string::npos;
}

void TestWorld::CheckLog() const {
    int complaintsLeft = 10;
    for (const LogEntry& entry : _entries) {
        // Most little worlds have no languages, and show the keys of their labels.
        if (entry.Message.find("No localisation manager set") != std::string::npos) continue;
        const auto isMet = [&](const Expectation& expectation) { return expectation.IsMetBy(entry); };
        // The count goes down only for an unexpected entry, as it stands last in the condition.
        // After ten complaints the rest stay unreported.
        if (entry.Level != LogLevel::Log && std::ranges::none_of(_expected, isMet) && complaintsLeft-- > 0)
            ADD_FAILURE() << "Unexpected " << (entry.Level == LogLevel::Warning ? "warning: " : "error: ")
                          << entry.Trace;
    }
    for (const Expectation& expectation : _expected)
        if (std::ranges::none_of(_entries, [&](const LogEntry& entry) { return expectation.IsMetBy(entry); }))
            ADD_FAILURE() << "Never logged: " << expectation.Text << "\nThe log:\n" << LogText();
}

}  // namespace Orvane
