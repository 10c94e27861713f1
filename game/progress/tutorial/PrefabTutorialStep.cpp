#include "game/progress/tutorial/PrefabTutorialStep.h"

#include "engine/input/Input.h"
#include "engine/reflect/Enums.h"
#include "engine/ui/Picture.h"
#include "framework/logging/LogUtils.h"
#include "game/progress/tutorial/TutorialCanvas.h"

namespace Veskar::Mirel::Game::Tutorial {

using Framework::Logging::LogUtils;

PrefabTutorialStep::PrefabTutorialStep(const PrefabTutorialStepData& data, TutorialStepContext context)
    : TutorialStep(data, std::move(context)),
      _data(data),
      _overlay(LoadTemplate(data.PrefabPath, "No path for the the prefab for tutorial step!")) {}

bool PrefabTutorialStep::TryPrepare() {
    if (!IsActiveScreenValid()) {
        LogUtils::DebugLog(Format("Wrong screen for {0}", EnumName(_data.Screen)));
        return false;
    }
    if (!_overlay) LogUtils::ErrorLog("Spawned null for: " + _data.PrefabPath);
    return _overlay != nullptr;
}

void PrefabTutorialStep::Activate() {
    GetCanvas()->RaycastFilter->SetEnabled(false);
    GetCanvas()->ClickImage->SetCatchesPointers(_data.IsRaycastConsumable);
    Show(*_overlay).StartRoutine(CloseWhenDue());
}

Routine PrefabTutorialStep::CloseWhenDue() {
    co_yield Wait::Until([this] {
        const bool isTouchedAway =
            _data.IsManuallyClosed && HasShownFor(_data.DurationToManualCloseInSeconds) && Input::PressCount() > 0;
        return isTouchedAway || (_data.IsAutomaticallyClosed && HasShownFor(_data.DurationToAutoCloseInSeconds));
    });
    Complete();
}

}  // namespace Veskar::Mirel::Game::Tutorial
