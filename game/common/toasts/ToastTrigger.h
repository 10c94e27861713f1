#pragma once

// One for each run. The timeline, objectives and the squad ask it for toasts, and the arena's screen listens.

#include "engine/base/Event.h"
#include "game/common/actors/Observable.h"
#include "game/common/toasts/ToastData.h"

namespace Veskar::Mirel::Game {

class ToastTrigger : public Referable {
public:
    /// Does nothing for null, or for a toast of neither kind.
    void ShowToast(const ToastData* toast);

    Event<const SequenceToastData&> OnSequenceToastTriggered;
    Event<const ObjectiveToastData&> OnObjectiveToastTriggered;
};

/// Announces a death, if there is a toast for it.
class ToastDestroyObserver final : public IObserver<DestroyObserverParams> {
public:
    ToastDestroyObserver(Ref<ToastTrigger> toastTrigger, const SequenceToastData* toastData)
        : _toastTrigger(toastTrigger), _toastData(toastData) {}

    void OnNext(const DestroyObserverParams&) override {
        if (_toastTrigger) _toastTrigger->ShowToast(_toastData);
    }

private:
    Ref<ToastTrigger> _toastTrigger;
    const SequenceToastData* _toastData;
};

}  // namespace Veskar::Mirel::Game
