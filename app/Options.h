#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "app/LocalServer.h"
#include "engine/base/Clock.h"
#include "engine/base/Errors.h"
#include "engine/base/Vector.h"
#include "engine/device/DeviceSettings.h"
#include "engine/net/Network.h"
#include "qa/script/Script.h"

namespace Veskar::App {

inline constexpr const char* UsualPicturesFolder = "pictures";

/// What the command line asks of a run. `HelpText` tells what each of them means.
struct Options {
    bool WantsHelp = false;
    bool IsHeadless = false;
    std::string Scene;
    std::optional<std::uint64_t> Seed;
    std::optional<double> Seconds;
    std::optional<Vector2Int> Size;
    Scripting::Script Script;
    std::string PicturesFolder;
    std::optional<double> SecondsBetweenPictures;
    std::string ReportFile;

    ClockSettings Time;
    std::optional<TimeSpan> ZoneOffset;
    DeviceSettings StandIns{.Version = MIREL_VERSION, .Identifier = "com.veskarworks.mirel"};
    NetworkSettings Net;
    std::string PassPhrase;
    std::string GameCode;
    std::string ServerDomain;
    LocalServerOptions Server;
    std::string Arena;
    std::optional<int> AdvertFailureCode;
    bool HasDebugMenu = false;
};

/// One line that says what is wrong.
struct OptionError : Error {
    using Error::Error;
};

/// Throws an `OptionError`.
Options ParseOptions(const std::vector<std::string>& words);
std::string HelpText();

}  // namespace Veskar::App
