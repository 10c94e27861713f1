#include "app/AutomatedPlay.h"

#include "app/Program.h"
#include "engine/assets/Assets.h"
#include "engine/base/Tasks.h"
#include "engine/device/Device.h"
#include "engine/device/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/mono/SceneMono.h"
#include "framework/flow/views/FIButton.h"
#include "game/progress/run/RunRecord.h"
#include "player/consent/ConsentPopups.h"
#include "qa/autoplayer/AutobotService.h"
#include "qa/autoplayer/GameTasks.h"

namespace Veskar::App {

bool StartTaskList() {
    namespace Autoplay = AutoplayFramework;
    const auto arguments = Autoplay::AutoplayArgumentProvider::TryGetAutoplayArguments();
    if (!arguments) return false;

    auto& controller = Autoplay::AutoplayControllerBase::Create<TestAutomation::AutoplayController>();
    const auto* data = Assets::Load<Autoplay::AutoplayData>(Autoplay::AutoplayConsts::AUTOPLAY_DATA_RESOURCES_PATH);
    const bool hasStarted = controller.StartAutomatedTestingWithArguments(*arguments, data);
    // Nobody is watching, and the report would never come.
    if (!hasStarted && (arguments->ExitOnComplete || Device::IsHeadless())) Lifecycle::Quit(ExitFailed);
    return true;
}

void PressAccept() {
    const auto* popup = Scenes::FindComponent<Framework::Consent::FMConsentPopup>();
    if (!popup) return;
    for (auto* button : popup->GetObject().GetComponentsInChildren<Framework::Flow::FIButton>()) {
        if (button->InputName == "Accept") button->ForcePress();
    }
}

Task<> AcceptConsent() {
    for (; !SceneService<Mirel::Game::RunRecord>(); co_await NextFrame()) PressAccept();
}

void PlayOneArena() {
    Mirel::Game::Autobot::AutobotService::Launch(/*autoPickRandomSkills=*/true);
    Mirel::Game::RunRecord::OnRunEnded().Subscribe([] { Lifecycle::Quit(); });
}

}  // namespace Veskar::App
