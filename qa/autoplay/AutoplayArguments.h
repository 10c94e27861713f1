#pragma once

// What starts a recorded run. On the command line each switch is a word that is followed by its value:
//
//     ./play --headless AUTOPLAY_TEST_PATH_IN_RESOURCES Autoplay/Tests/ShortArena
//            AUTOPLAY_REPORT_OUTPUT_FILEPATH report.json EXIT_APPLICATION_ON_AUTOPLAY_COMPLETE true

#include <optional>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"

namespace Veskar::AutoplayFramework {

namespace AutoplayConsts {

inline constexpr const char* AUTOPLAY_DATA_RESOURCES_PATH = "Autoplay/AutoplayData";
inline constexpr const char* AUTOPLAY_TEST_PATH_IN_RESOURCES = "AUTOPLAY_TEST_PATH_IN_RESOURCES";
inline constexpr const char* AUTOPLAY_REPORT_OUTPUT_FILEPATH = "AUTOPLAY_REPORT_OUTPUT_FILEPATH";
inline constexpr const char* EXIT_APPLICATION_ON_AUTOPLAY_COMPLETE = "EXIT_APPLICATION_ON_AUTOPLAY_COMPLETE";
inline constexpr const char* ENABLE_AUTOPLAY_DEBUG_VIEW = "ENABLE_AUTOPLAY_DEBUG_VIEW";
inline constexpr int EXIT_CODE_FAILED = 1;

}  // namespace AutoplayConsts

struct AutoplayArguments {
    std::string InputPathInResources;  // of the task list
    std::string OutputFilePath;        // of the report
    bool ExitOnComplete = false;
    bool EnableDebugView = false;

    std::string ToString() const;
};

struct AutoplayData : Asset {
    std::vector<std::string> ErrorsToIgnore;  // an error that holds one of these does not fail a run
    // For the tools that start runs; a run reads neither.
    std::string RelativePathToTestCasesToRunFile;
    std::string RelativePathToAutoplayTestCasesRootFolder;

    ORVANE_MEMBERS(AutoplayData, (Asset), ErrorsToIgnore, RelativePathToTestCasesToRunFile,
                   RelativePathToAutoplayTestCasesRootFolder)
};

namespace AutoplayCommandLineUtilities {

bool IsAutomaticAutoplayEnabled();
/// Of a switch that is repeated the last counts.
AutoplayArguments GetAutoplayArguments();

}  // namespace AutoplayCommandLineUtilities

namespace AutoplayArgumentProvider {

/// None when nobody asks for a recorded run.
std::optional<AutoplayArguments> TryGetAutoplayArguments();

}  // namespace AutoplayArgumentProvider

}  // namespace Veskar::AutoplayFramework
