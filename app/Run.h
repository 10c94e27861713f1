#pragma once

// One run of the game, from its first scene to its report. In a window, which has been opened before, frames follow
// the real clock at the pace that the game asks for. Headless they follow each other at once, and nothing of the
// machine gets into them: the same options give the same run.

#include <optional>

#include "app/Measurements.h"
#include "app/Options.h"
#include "engine/device/FolderLock.h"
#include "engine/input/EventPump.h"
#include "engine/world/World.h"

namespace Veskar::App {

class Run {
public:
    /// Throws when another game is running on the data folder.
    explicit Run(Options options);

    /// Gives the exit code. Throws when the scene does not exist, or a picture or the report cannot be made.
    int Play();

    /// From now on an interrupt ends a run in good order, with saves and report; a second one ends it at once.
    static void EndOnSignals();

private:
    void Start();
    /// The game starts in the usual way, and neither a person nor a script is there to steer.
    bool IsUnattended() const;
    bool IsOver() const;
    void PumpEvents();
    void PlayScript();
    void TakeDuePicture();
    void AwaitNextFrame();
    void WriteReport() const;

    Options _options;
    std::optional<Measurements> _measurements;  // only for a report
    std::optional<FolderLock> _dataFolderLock;  // a temporary folder needs none
    std::optional<World> _world;
    std::optional<LocalServer> _server;
    std::optional<EventPump> _pump;  // only with a window
    double _nextPictureAt = 0;
    double _nextFrameAt = 0;
};

}  // namespace Veskar::App
