#pragma once

// What goes wrong around the game while somebody plays it. A lasting trouble outlives the program, until it is
// relieved.
//
//     Troubles troubles;
//     Career career(phone, troubles.Start({}));
//     troubles.Surround(career.Game());  // after each start
//     troubles.Begin(Trouble::FullDisk);

#include <set>

#include "tests/support/shell/PhoneDisk.h"

namespace Veskar::Mirel::Game {

enum class Trouble {
    // The program ends.
    Crash,
    PowerCut,
    Reboot,
    // These last.
    FullDisk,
    NoNetwork,
    ServerRefuses,
    ServerFails,
    AnswersLost,  // the server has acted
    ClockAhead,
    ClockBehind,
    ServerSilent,  // the last, as time limits run in real seconds: what comes after it may differ between two runs
};
ORVANE_ENUM(Trouble, Crash, PowerCut, Reboot, FullDisk, NoNetwork, ServerRefuses, ServerFails, AnswersLost, ClockAhead,
            ClockBehind, ServerSilent)

class Troubles {
public:
    static bool EndsProgram(Trouble trouble) { return trouble <= Trouble::Reboot; }

    /// For the next start of the program.
    LaunchSettings Start(LaunchSettings settings);
    /// Takes hold of a program that has just been started.
    void Surround(Launch& game);

    void Begin(Trouble lasting);
    void Relieve(Trouble lasting);
    const std::set<Trouble>& Lasting() const { return _lasting; }

    /// From that step of the disk on, nothing that the program does leaves any trace.
    void StopProgramAt(int step);
    bool HasStopped() const { return _isStopping && Disk.HasGoneWrong(); }
    /// Once it is gone: the disk serves the next one, with what this trouble has left on it.
    void Recover(Trouble ending, RandomGenerator& chance);

    /// Fails the test for a warning or an error that none of them explains.
    void ExpectExplained(const std::vector<LogEntry>& log) const;

    PhoneDisk Disk;

private:
    Answer Serve(const std::function<Answer()>& route) const;
    TimeSpan ClockAhead() const;
    void Apply(Trouble changed);

    std::set<Trouble> _lasting;
    std::set<Trouble> _seen;  // by this program
    bool _isStopping = false;
    Launch* _game = nullptr;
};

}  // namespace Veskar::Mirel::Game
