#pragma once

// The tasks that any game can use. None of them fails: what never comes is ended by the time-out.

#include "qa/autoplay/AutoplayTask.h"

namespace Veskar::AutoplayFramework {

struct ClearClipboardTask final : AutoplayTask {
    Routine Execute() override;
    std::string GetDescription() const override { return "Clears the contents of the clipboard"; }

    ORVANE_MEMBERS(ClearClipboardTask, (AutoplayTask))
};

struct DelayTask final : AutoplayTask {
    float Delay = 0;  // scaled seconds

    Routine Execute() override;
    std::string GetDescription() const override;

    ORVANE_MEMBERS(DelayTask, (AutoplayTask), Delay)
};

/// Leaves nothing but the log.
struct DeleteAllPlayerDataTask final : AutoplayTask {
    Routine Execute() override;
    std::string GetDescription() const override {
        return "Deletes all player data in player prefs & persistent storage";
    }

    ORVANE_MEMBERS(DeleteAllPlayerDataTask, (AutoplayTask))
};

/// Asked for the scene that is active, it completes at once, before the reload.
struct LoadSceneAutoplayTask final : AutoplayTask {
    std::string SceneID;

    Routine Execute() override;
    std::string GetDescription() const override { return "Loads (or reloads) " + SceneID + " scene"; }

    ORVANE_MEMBERS(LoadSceneAutoplayTask, (AutoplayTask), SceneID)
};

struct LogAutoplayTask final : AutoplayTask {
    std::string Message;

    Routine Execute() override;
    std::string GetDescription() const override { return "Will log [" + Message + "]"; }

    ORVANE_MEMBERS(LogAutoplayTask, (AutoplayTask), Message)
};

struct WaitForSceneActiveAutoplayTask final : AutoplayTask {
    std::string SceneID;

    Routine Execute() override;
    std::string GetDescription() const override {
        return "Waits until timeout, or the scene changes to " + SceneID + ".";
    }

    ORVANE_MEMBERS(WaitForSceneActiveAutoplayTask, (AutoplayTask), SceneID)
};

}  // namespace Veskar::AutoplayFramework
