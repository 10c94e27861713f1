#include "game/common/toasts/ToastTrigger.h"

#include "engine/base/Casts.h"

namespace Veskar::Mirel::Game {

void ToastTrigger::ShowToast(const ToastData* toast) {
    if (const auto* sequenceToast = As<SequenceToastData>(toast))
        OnSequenceToastTriggered.Raise(*sequenceToast);
    else if (const auto* objectiveToast = As<ObjectiveToastData>(toast))
        OnObjectiveToastTriggered.Raise(*objectiveToast);
}

}  // namespace Veskar::Mirel::Game
