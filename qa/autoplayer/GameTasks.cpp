#include "qa/autoplayer/GameTasks.h"

#include "engine/assets/Require.h"
#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/scene/Scenes.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/shell/StartupSettings.h"
#include "qa/autoplayer/AutobotService.h"

namespace {

namespace Game = Veskar::Mirel::Game;
using Orvane::Assets::Require;
using Veskar::AutoplayFramework::AutoplayTaskResult;

constexpr const char* k_automationArenas[] = {"Data/Arena/AutomationArena/ArenaAutomated1"};

}  // namespace

Orvane::Routine TestAutomation::Tasks::LaunchAutobotTask::Execute() {
    co_yield Orvane::Wait::EndOfFrame();
    if (Orvane::Scenes::ActiveName() != Game::GameSceneName) {
        Orvane::Log::Error("Not currently in the game scene, Autobot will not be launched.");
        co_return CompleteTask(AutoplayTaskResult::Failed);
    }
    Game::Autobot::AutobotService::Launch(/*autoPickRandomSkills=*/true);
    CompleteTask(AutoplayTaskResult::Complete);
}

Orvane::Routine SubstituteAutomationArenaTask::Execute() {
    if (AutomationArena < 0 || AutomationArena >= std::ssize(k_automationArenas)) AutomationArena = 0;

    auto& arena = Require<Game::GameplaySequencing::ArenaData>(k_automationArenas[AutomationArena]);
    arena.SetDefaultTroopers();
    Require<Game::GameTransitionData>(Game::GameTransitionData::ResourcePath).ArenaData = &arena;
    // A run that has yet to be started would choose its own.
    Orvane::Global<Game::StartupSettings>().ArenaPath = k_automationArenas[AutomationArena];
    co_yield Orvane::Wait::EndOfFrame();
    CompleteTask(AutoplayTaskResult::Complete);
}

std::string SubstituteAutomationArenaTask::GetDescription() const {
    return Orvane::Format("Will replace arena 2 with automation arena {0}", AutomationArena);
}
