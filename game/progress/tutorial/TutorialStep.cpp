#include "game/progress/tutorial/TutorialStep.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Clock.h"
#include "engine/render/Material.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Picture.h"
#include "framework/logging/LogUtils.h"
#include "game/progress/tutorial/TutorialCanvas.h"
#include "game/progress/tutorial/TutorialScreen.h"

namespace Veskar::Mirel::Game::Tutorial {

using Framework::Logging::LogUtils;

void TutorialStep::Dispose() {
    if (_instance) _instance->Destroy();
    _instance = nullptr;
    SetFlashAmount(0);
    _flashedPictures.clear();
}

const Template* TutorialStep::LoadTemplate(const std::string& path, std::string_view errorIfEmpty) {
    if (!path.empty()) return Assets::Load<Template>(path);
    LogUtils::ErrorLog(errorIfEmpty);
    return nullptr;
}

bool TutorialStep::IsActiveScreenValid() const {
    const TutorialScreen* screen = GetActiveScreen();
    return screen && screen->Type == _commonData.Screen;
}

TutorialMono& TutorialStep::Show(const Template& content) {
    _activationTime = Clock::GameTime();
    _instance = content.Instantiate(&GetCanvas()->GetObject());
    auto& runner = _instance->AddComponent<TutorialMono>();
    if (_commonData.ShouldFlashScreenElements) runner.StartRoutine(DoFlashScreenElements());
    return runner;
}

bool TutorialStep::HasShownFor(float seconds) const {
    return Clock::GameTime() - _activationTime >= seconds;
}

Routine TutorialStep::DoFlashScreenElements() {
    for (const std::string& name : _commonData.ElementsToFlash) {
        const SceneObject* element = Scenes::FindObject(name);
        if (auto* picture = element ? element->GetComponent<Picture>() : nullptr) {
            _flashedPictures.emplace_back(picture);
        } else {
            LogUtils::WarningLog("No image to flash for provided name: " + name);
        }
    }
    if (_flashedPictures.empty()) co_return;

    for (float timer = 0; timer <= _commonData.FlashDuration; timer += Clock::FrameTime() * _commonData.FlashSpeed) {
        SetFlashAmount(PingPong(static_cast<float>(Clock::GameTime()), 1));
        co_yield Wait::EndOfFrame();
    }
    SetFlashAmount(0);
}

void TutorialStep::SetFlashAmount(float amount) const {
    for (const Ref<Picture>& picture : _flashedPictures)
        if (picture) picture->OwnMaterial().FlashAmount = amount;
}

}  // namespace Veskar::Mirel::Game::Tutorial
