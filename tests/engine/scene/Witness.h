#pragma once

#include <functional>
#include <string>
#include <utility>

#include "engine/base/Global.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {

/// Writes its callbacks into one story that all witnesses share.
struct Witness : Component {
    struct Story {
        std::string Text;
    };
    static std::string TakeStory() { return std::exchange(Global<Story>().Text, {}); }

    void OnWake() override { Note("wake"); }
    void OnEnabled() override { Note("on"); }
    void OnStart() override { Note("start"); }
    void OnPhysicsStep() override { Note("step"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDisabled() override { Note("off"); }
    void OnDestroyed() override { Note("gone"); }
    void OnQuit() override { Note("quit"); }

    void Note(const std::string& callback) {
        Global<Story>().Text += Name() + "." + callback + " ";
        if (callback == Cue) Act();
    }

    /// `Act` is called inside the callback that `Cue` names.
    std::string Cue;
    std::function<void()> Act;
};

}  // namespace Orvane
