/*
 * Carries out the general tasks. Each routine does its work or waits for it, then reports
 * Complete, so a wait that is never met reports nothing by itself.
 */
#include "qa/autoplay/GeneralTasks.h"

#include <filesystem>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/scene/Scenes.h"

namespace Veskar::AutoplayFramework {
namespace {

namespace fs = std::filesystem;

constexpr const char* k_logFile = "Player.log";

// Compares before it first waits, so a scene that is already active costs no frame here.
Routine WaitForScene(std::string name) {
    while (Scenes::ActiveName() != name) co_yield Wait::EndOfFrame();
}

// The folder is listed in full before anything is removed, so that deleting does not disturb the
// iteration. The log survives only as a file: a directory of the same name is removed.
void EmptySaveFolder() {
    const std::vector<fs::directory_entry> entries(fs::directory_iterator(Device::SaveFolder()), {});
    for (const fs::directory_entry& entry : entries)
        if (entry.is_directory() || entry.path().filename() != k_logFile) fs::remove_all(entry);
}

}  // namespace

Routine ClearClipboardTask::Execute() {
    co_yield Wait::EndOfFrame();
    Device::SetClipboardText("");
    CompleteTask(AutoplayTaskResult::Complete);
}

Routine DelayTask::Execute() {
    co_yield Wait::Seconds(Delay);
    CompleteTask(AutoplayTaskResult::Complete);
}

std::string DelayTask::GetDescription() const {
    return Format("Waits for {0} seconds.", Delay);
}

Routine DeleteAllPlayerDataTask::Execute() {
    Preferences::DeleteAll();
    Preferences::Save();
    EmptySaveFolder();
    CompleteTask(AutoplayTaskResult::Complete);
    // There is nothing to wait for, and without this statement the function would be no coroutine
    // and could not return a Routine this way.
    co_return;
}

Routine LoadSceneAutoplayTask::Execute() {
    Scenes::Load(SceneID);
    co_yield WaitForScene(SceneID);
    CompleteTask(AutoplayTaskResult::Complete);
}

Routine LogAutoplayTask::Execute() {
    Log::Info(Message);
    CompleteTask(AutoplayTaskResult::Complete);
    co_return;
}

Routine WaitForSceneActiveAutoplayTask::Execute() {
    co_yield WaitForScene(SceneID);
    CompleteTask(AutoplayTaskResult::Complete);
}

}  // namespace Veskar::AutoplayFramework
