#pragma once

#include "tests/support/FaultyDisk.h"
#include "tests/support/shell/Launch.h"

namespace Veskar::Mirel::Game {

/// In place of a phone's own: `Launch game(phone, disk.Use());`
struct PhoneDisk : FaultyDisk {
    /// The system makes this folder, not the game.
    PhoneDisk() {
        EXPECT_FALSE(MakeFolder(Folder() + "/saves"));
        EXPECT_FALSE(Flush(Folder()));
    }

    LaunchSettings Use(LaunchSettings settings = {}) {
        settings.Folder = Folder();
        settings.Disk = this;
        return settings;
    }
};

}  // namespace Veskar::Mirel::Game
