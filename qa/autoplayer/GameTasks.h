#pragma once

// The game's side of automated play. Task lists name these classes with their namespaces, which is why they stand
// outside `Veskar`.

#include "qa/autoplay/AutoplayControllerBase.h"

namespace TestAutomation {

class AutoplayController final : public Veskar::AutoplayFramework::AutoplayControllerBase {};

namespace Tasks {

struct LaunchAutobotTask final : Veskar::AutoplayFramework::AutoplayTask {
    Orvane::Routine Execute() override;
    std::string GetDescription() const override { return "Checks if in game scene, then starts the autobot."; }

    ORVANE_MEMBERS(LaunchAutobotTask, (AutoplayTask))
};

}  // namespace Tasks
}  // namespace TestAutomation

/// The next run is played in one of the arenas that were made for tests.
struct SubstituteAutomationArenaTask final : Veskar::AutoplayFramework::AutoplayTask {
    int AutomationArena = 0;  // one that does not exist becomes 0

    Orvane::Routine Execute() override;
    std::string GetDescription() const override;

    ORVANE_MEMBERS(SubstituteAutomationArenaTask, (AutoplayTask), AutomationArena)
};
