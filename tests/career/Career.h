#pragma once

// A player who plays the shipped game from its first launch to the last arena. The automatic player fights for him; for
// the rest he taps what the screen shows, at a person's pace. He takes what is free, buys what he can, plays on once a
// run, tries an easier arena after a clear loss, and stops for the day after an hour.
//
//     const Phone phone;
//     Career career(phone);
//     while (!career.HasWonEverything()) {
//         career.PlayOneRun();
//         career.SpendWhatItHas();
//         career.Restart();  // on the same phone
//     }
//
// Each call begins wherever the game is, also amid a fight or a purchase, and answers every popup on its way. When
// nothing that he taps leads on, it throws, and tells what is on the screen.

#include <optional>

#include "engine/base/Random.h"
#include "tests/career/Wishes.h"
#include "tests/support/shell/Launch.h"

namespace Veskar::Scripting {
class Sight;
}

namespace Veskar::Mirel::Game {

class Career {
public:
    struct Run {
        int Arena = 0;  // its place in the list; the first-time arena is -1
        bool IsWon = false;
        float Seconds = 0;  // by the arena's clock
    };

    /// Every start has a seed of its own that follows from the one in the settings.
    explicit Career(const Phone& phone, LaunchSettings settings = {});

    /// To the end of the run that is going on, or else of the next one, and back to the menu.
    Run PlayOneRun();
    /// Until he can buy nothing more. Back to the main menu.
    void SpendWhatItHas();
    /// Goes on with the career and stops in the frame in which it is so, whatever is on the screen then.
    void PlayUntil(const std::function<bool()>& isSo);

    /// Ends the program as it stands.
    void End();
    /// Ends it unless it has ended, and starts it again on the same phone. `Later` counts from now, and an `Uptime`
    /// means that the phone was switched on so long ago.
    void Restart(LaunchSettings settings = {});

    Launch& Game() { return *_game; }
    std::vector<std::string> Belongings();
    bool HasWonEverything();

    const std::vector<Run>& Runs() const { return _runs; }
    double SecondsPlayed() const { return _secondsPlayed; }
    double SecondsWithoutEnergy() const { return _secondsWithoutEnergy; }

private:
    enum class Errand { Career, Purchases, Run };

    void Start(LaunchSettings settings);
    void Follow(Errand errand, const std::function<bool()>& isDone);
    void Steer(bool isFighting);
    void NoteRun(bool isWon);

    void Look();
    bool TryTap(const Scripting::Sight& sight);
    bool TryTap(const Scripting::Sight& sight, const std::string& name);
    bool TryChoose(const Scripting::Sight& sight);

    void Plan();
    void PlanRun();
    void SleepUntilTomorrow();

    const Phone& _phone;
    const std::uint64_t _seed;
    RandomGenerator _chance;
    TimeSpan _date;                       // true, and counted like `Later`
    std::optional<TimeSpan> _switchedOn;  // likewise; none: the phone has always been on
    int _starts = 0;
    std::optional<Launch> _game;

    Errand _errand = Errand::Career;
    Taps _taps;               // the next one first
    std::string _lastAnswer;  // to a popup, if that was the last that he did
    bool _hasSpentAll = false;
    double _nextLook = 0;
    double _idleSince = 0;

    std::vector<Run> _runs;
    int _easyArena = 0;  // one below that of his last clear loss
    int _easyRunsToPlay = 0;
    double _secondsPlayed = 0;
    double _secondsToday = 0;
    double _secondsWithoutEnergy = 0;
};

}  // namespace Veskar::Mirel::Game
