/*
 * Brings faults upon a running game and judges its log by them. `_lasting` is the present state,
 * from which the next start, the clock and the server's answers are derived; `_seen` also keeps
 * what has been relieved since the program started, for its log may still complain of it.
 * `Surround` has to precede a change of the clock, which reads the server's date.
 */
#include "tests/career/Troubles.h"

#include <algorithm>

#include "engine/device/Lifecycle.h"
#include "engine/net/Network.h"
#include "standins/http/Faults.h"

namespace Veskar::Mirel::Game {
namespace {

using enum Trouble;

// The player has to wait for energy as long as his clock was ahead.
constexpr TimeSpan k_shiftAhead = TimeSpan::FromMinutes(5);
constexpr TimeSpan k_shiftBack = TimeSpan::FromHours(30);

// A map goes by the order of the enum, so when ServerFails and ServerSilent both last, `Serve`
// takes ServerFails.
const std::map<Trouble, Fault> k_serverFaults = {{ServerRefuses, Faults::HangUpBefore()},
                                                 {ServerFails, Faults::Status(500)},
                                                 {AnswersLost, Faults::HangUpAfter()},
                                                 {ServerSilent, Faults::Silence()}};

// Crash is among them because `Serve` hangs up once the program has stopped. The set must be
// defined before `k_complaints`, which copies it.
const std::set<Trouble> k_silencers = {Crash, NoNetwork, ServerRefuses, ServerFails, AnswersLost, ServerSilent};

struct Complaint {
    std::string_view Text;
    std::set<Trouble> Causes;
};

const Complaint k_complaints[] = {
    {"No space left on device", {FullDisk}},
    {"Input/output error", {Crash}},
    {"already expired at session creation", {Trouble::ClockAhead}},
    {"The server did not answer", k_silencers},
    {"result: NetworkError", k_silencers},
    {"response is null", k_silencers},
    {"Network Error Exception follows", k_silencers},
    {"Error performing network request", k_silencers},
    {"Received response 500, will retry", {ServerFails}},
    {"(0 bytes)", {ServerFails}},  // that response
    {"GetRemoteTimeAsync] Request failed", k_silencers},
};

}  // namespace

LaunchSettings Troubles::Start(LaunchSettings settings) {
    settings.ClockAhead = ClockAhead();
    settings.HasNetwork = !_lasting.contains(NoNetwork);
    return Disk.Use(std::move(settings));
}

void Troubles::Surround(Launch& game) {
    _game = &game;
    // Troubles relieved before this start explain nothing in the new program's log.
    _seen = _lasting;
    game.AllowAnyLog();
    game.Server->Spoil(
        "*", "*", [this](const auto& route) { return Serve(route); }, INT_MAX);
}

void Troubles::Begin(Trouble lasting) {
    _lasting.insert(lasting);
    _seen.insert(lasting);
    Apply(lasting);
}

void Troubles::Relieve(Trouble lasting) {
    if (_lasting.erase(lasting)) Apply(lasting);
}

/// What the server does is up to `Serve`.
void Troubles::Apply(Trouble changed) {
    const bool isOn = _lasting.contains(changed);
    if (changed == FullDisk) isOn ? Disk.GoWrongAt(0, DiskFault::RunsFull) : Disk.Recover();
    if (changed == NoNetwork)
        Network::Settings().ForcedReachability = isOn ? std::optional(Reachability::None) : std::nullopt;
    // Inside the class a bare ClockAhead would be the method.
    if (changed == Trouble::ClockAhead || changed == ClockBehind) {
        // In the phone's settings.
        Lifecycle::SetPaused(true);
        // With both clocks shifted, 5 minutes less 30 hours puts it 29 hours 55 minutes behind the
        // server.
        Clock::SetUtcNow(_game->Server->Date() + ClockAhead());
        Lifecycle::SetPaused(false);
    }
}

void Troubles::StopProgramAt(int step) {
    _isStopping = true;
    _seen.insert(Crash);
    Disk.GoWrongAt(step, DiskFault::Stops);
}

void Troubles::Recover(Trouble ending, RandomGenerator& chance) {
    _isStopping = false;
    ending == PowerCut ? Disk.CutPower(chance) : Disk.Recover();
    // Lets the disk run full again if that still lasts; otherwise the disk recovers, even after a
    // power cut.
    Apply(FullDisk);
}

void Troubles::ExpectExplained(const std::vector<LogEntry>& log) const {
    for (const LogEntry& entry : log) {
        // The text alone is not enough: this program must have seen one of its causes.
        const auto isExplained = [&](const Complaint& complaint) {
            return entry.Message.find(complaint.Text) != std::string::npos &&
                   std::ranges::any_of(complaint.Causes, [&](Trouble cause) { return _seen.contains(cause); });
        };
        EXPECT_TRUE(entry.Level == LogLevel::Log || std::ranges::any_of(k_complaints, isExplained)) << entry.Trace;
    }
}

Answer Troubles::Serve(const std::function<Answer()>& route) const {
    // Comes before any route is run, so the server does nothing more for a program that counts as
    // dead.
    if (HasStopped()) return Answer::HangUp();
    for (const auto& [trouble, fault] : k_serverFaults) {
        if (_lasting.contains(trouble)) return fault(route);
    }
    return route();
}

TimeSpan Troubles::ClockAhead() const {
    return k_shiftAhead * _lasting.contains(Trouble::ClockAhead) - k_shiftBack * _lasting.contains(ClockBehind);
}

}  // namespace Veskar::Mirel::Game
