#pragma once

// How the present run stands: a service of the arena's scene. Its figures go into the program's report when the run
// ends, so the report tells of the latest finished run; only if none has finished, of the one that was going on.

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "framework/service/IService.h"

namespace Veskar::Mirel::Game {

class SkillSystem;

enum class RunOutcome { Running, Won, Lost };

class RunRecord final : public Framework::Service::IService,
                        public Framework::Service::IAppQuitSubscriber,
                        public Referable {
public:
    /// Counts from now on, so the registries must have been cleared. `troopers` grows by the name of each one who
    /// joins. Both last for as long as the run does.
    RunRecord(const SkillSystem& skills, const std::vector<std::string>& troopers);

    /// Once in a run, at the moment of the win, or when a fallen hero cannot or will not play on. Subscribers may
    /// outlive scenes.
    static Event<const RunRecord&>& OnRunEnded();

    /// The figures stand still from here on, and a second end changes nothing.
    void End(RunOutcome outcome);

    RunOutcome Outcome() const { return _outcome; }
    int Kills() const { return _kills; }
    /// The pick-ups that were collected, experience included.
    int Drops() const { return _drops; }

    void AppQuit() override;

private:
    void Report() const;

    const SkillSystem& _skills;
    const std::vector<std::string>& _troopers;
    RunOutcome _outcome = RunOutcome::Running;
    int _kills = 0;
    int _drops = 0;
};

}  // namespace Veskar::Mirel::Game
