#pragma once

// The game's side of automated play. A task that lacks its scene, screen, service or account logs that and fails; one
// that waits is ended only by its time-out. Task lists name these classes with their namespaces, or the lack of one,
// which is why they stand outside `Veskar`.

#include "qa/autoplay/AutoplayControllerBase.h"

namespace TestAutomation {

class AutoplayController final : public Veskar::AutoplayFramework::AutoplayControllerBase {};

namespace Tasks {

using Orvane::Routine;
using Veskar::AutoplayFramework::AutoplayTask;

/// From the first frame of a new player, accepting the consent.
struct HandleBootFlowIntoFirstLevel final : AutoplayTask {
    Routine Execute() override;
    std::string GetDescription() const override {
        return "Will handle any popups & scene changes until the GameScene scene is active";
    }

    ORVANE_MEMBERS(HandleBootFlowIntoFirstLevel, (AutoplayTask))
};

/// From the first frame, accepting the consent. The menu opens a little after this has ended.
struct HandleBootFlowWithProgress final : AutoplayTask {
    int ArenaToMarkComplete = 0;

    Routine Execute() override;
    std::string GetDescription() const override {
        return "Will handle any popups & scene changes until the MainScene scene is active";
    }

    ORVANE_MEMBERS(HandleBootFlowWithProgress, (AutoplayTask), ArenaToMarkComplete)
};

/// Ends as the last banner begins to slide. Until that has come to rest, the menu ignores every press.
struct NavigateMainMenuToSwitchToArenaTask final : AutoplayTask {
    static constexpr const char* NextButtonID = "NextArena";
    static constexpr const char* PreviousButtonID = "PreviousArena";

    int ArenaIndex = 0;

    Routine Execute() override;
    std::string GetDescription() const override;

    ORVANE_MEMBERS(NavigateMainMenuToSwitchToArenaTask, (AutoplayTask), ArenaIndex)
};

/// Waits until there is an interactive one.
struct PressFIButtonAutoplayTask final : AutoplayTask {
    std::string ButtonID;  // its input name

    Routine Execute() override;
    std::string GetDescription() const override {
        return "Tries to press any active button in scene with Name: [" + ButtonID + "]";
    }

    ORVANE_MEMBERS(PressFIButtonAutoplayTask, (AutoplayTask), ButtonID)
};

struct WaitForNamedFlowViewMonoActive final : AutoplayTask {
    std::string Name;  // of its scene object

    Routine Execute() override;
    std::string GetDescription() const override { return "Waits until a view named [" + Name + "] is active in scene"; }

    ORVANE_MEMBERS(WaitForNamedFlowViewMonoActive, (AutoplayTask), Name)
};

/// Fails for more than a player can hold.
struct SetEnergyValueTask final : AutoplayTask {
    int Value = 0;

    Routine Execute() override;
    std::string GetDescription() const override;

    ORVANE_MEMBERS(SetEnergyValueTask, (AutoplayTask), Value)
};

/// Steers four ways, a second each, and leaves the last direction set.
struct CheckPlayerCanMoveTask final : AutoplayTask {
    Routine Execute() override;
    std::string GetDescription() const override {
        return "Checks that player moves when provided a direction by the debug input provider";
    }

    ORVANE_MEMBERS(CheckPlayerCanMoveTask, (AutoplayTask))
};

/// Once the fight has begun, and of a kind for which the arena has a pool.
struct SpawnEnemyAutoplayTask final : AutoplayTask {
    std::string EnemyDataPathInResources;

    Routine Execute() override;
    std::string GetDescription() const override { return "Spawn in " + EnemyDataPathInResources; }

    ORVANE_MEMBERS(SpawnEnemyAutoplayTask, (AutoplayTask), EnemyDataPathInResources)
};

struct LaunchAutobotTask final : AutoplayTask {
    Routine Execute() override;
    std::string GetDescription() const override { return "Checks if in game scene, then starts the autobot."; }

    ORVANE_MEMBERS(LaunchAutobotTask, (AutoplayTask))
};

}  // namespace Tasks
}  // namespace TestAutomation

struct WaitForLoadingScreenRemoval final : Veskar::AutoplayFramework::AutoplayTask {
    Orvane::Routine Execute() override;
    std::string GetDescription() const override { return "Waits for loading screen to disappear"; }

    ORVANE_MEMBERS(WaitForLoadingScreenRemoval, (AutoplayTask))
};

struct WaitForTransitionScreenRemoval final : Veskar::AutoplayFramework::AutoplayTask {
    Orvane::Routine Execute() override;
    std::string GetDescription() const override { return "Waits for transition screen to disappear"; }

    ORVANE_MEMBERS(WaitForTransitionScreenRemoval, (AutoplayTask))
};

struct ConfirmGMIDOnClipboardTask final : Veskar::AutoplayFramework::AutoplayTask {
    Orvane::Routine Execute() override;
    std::string GetDescription() const override { return "Checks that the clipboard contains the current GM ID"; }

    ORVANE_MEMBERS(ConfirmGMIDOnClipboardTask, (AutoplayTask))
};

struct MarkGearTutorialCompleteTask final : Veskar::AutoplayFramework::AutoplayTask {
    Orvane::Routine Execute() override;
    std::string GetDescription() const override { return "Marks gear tutorial as complete"; }

    ORVANE_MEMBERS(MarkGearTutorialCompleteTask, (AutoplayTask))
};

/// In the main menu: chooses the wave with which the next run begins, whatever its name says.
struct SetArenaIndexTask final : Veskar::AutoplayFramework::AutoplayTask {
    int Value = 0;

    Orvane::Routine Execute() override;
    std::string GetDescription() const override;

    ORVANE_MEMBERS(SetArenaIndexTask, (AutoplayTask), Value)
};

/// In the main menu: "Play" leads into one of the arenas that were made for tests, until another arena is shown.
struct SubstituteAutomationArenaTask final : Veskar::AutoplayFramework::AutoplayTask {
    int AutomationArena = 0;  // one that does not exist becomes 0

    Orvane::Routine Execute() override;
    std::string GetDescription() const override;

    ORVANE_MEMBERS(SubstituteAutomationArenaTask, (AutoplayTask), AutomationArena)
};
