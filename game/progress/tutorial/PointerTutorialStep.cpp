/*
 * Points the player to one button and waits for him to press it. TryPrepare finds the button on
 * the active screen and starts catching clicks; Activate scrolls it into view, shows the pointer
 * and starts two routines. One keeps the pointer on the button and gives up when it can no longer
 * be pressed, the other opens it to clicks after a minimum time. Dispose takes back the
 * subscription, the gap in the filter and the lock on the list.
 */
#include "game/progress/tutorial/PointerTutorialStep.h"

#include "engine/reflect/Enums.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/controls/ScrollView.h"
#include "framework/flow/views/FIButton.h"
#include "framework/logging/LogUtils.h"
#include "game/progress/tutorial/TutorialCanvas.h"
#include "game/progress/tutorial/TutorialScreen.h"

namespace Veskar::Mirel::Game::Tutorial {
namespace {

using Framework::Flow::FIButton;
using Framework::Logging::LogUtils;

template <class T>
T* FindShownByName(const SceneObject& screen, const std::string& name) {
    // If several components share the name, the first one found is taken.
    for (T* candidate : screen.GetComponentsInChildren<T>())
        if (candidate->Name() == name) return candidate;
    return nullptr;
}

}  // namespace

PointerTutorialStep::PointerTutorialStep(const PointerTutorialStepData& data, TutorialStepContext context,
                                         std::string pointerPath)
    : TutorialStep(data, std::move(context)),
      _data(data),
      _pointerPath(std::move(pointerPath)),
      _pointer(LoadTemplate(_pointerPath, "No path for the the pointer!")) {}

bool PointerTutorialStep::TryPrepare() {
    if (!IsActiveScreenValid()) {
        LogUtils::DebugLog(Format("Wrong screen: for {0}", EnumName(_data.Screen)));
        return false;
    }

    const SceneObject& screen = GetActiveScreen()->GetObject();
    const auto* input = FindShownByName<FIButton>(screen, _data.FiButtonName);
    // The name is that of the FIButton, but the clicks come from the Button on the same object.
    _button = input ? input->GetComponent<Button>() : nullptr;
    if (!_button) {
        LogUtils::WarningLog("No button with name: " + _data.FiButtonName);
        return false;
    }
    if (!_pointer) {
        LogUtils::ErrorLog("Nothing was spawned for path: " + _pointerPath + "!");
        return false;
    }

    // May find nothing; every later use checks for null.
    _frozenScrollView = FindShownByName<ScrollView>(screen, _data.DisableScrollRectName);
    // Already during the delay, or the player could leave the screen before he is shown anything.
    GetCanvas()->ClickImage->SetCatchesPointers(true);
    return true;
}

void PointerTutorialStep::Activate() {
    // A list that was filled anew during the delay has other buttons.
    if ((!_button && !TryPrepare()) || !CanBePressed()) return GiveUp();

    // A list stays where the player left it, and from here on he can touch nothing but this button.
    if (auto* list = _button->GetObject().GetComponentInParents<ScrollView>()) list->ScrollTo(_button->GetRectangle());

    TutorialMono& pointer = Show(*_pointer);
    if (_frozenScrollView) _frozenScrollView->SetLocked(true);
    // The filter gets its gap for the button only later, in BecomeInteractable.
    GetCanvas()->RaycastFilter->SetEnabled(true);
    pointer.StartRoutine(BecomeInteractable());
    pointer.StartRoutine(FollowButton(pointer.GetTransform()));
}

void PointerTutorialStep::Dispose() {
    TutorialStep::Dispose();
    // Also runs when the step ends before BecomeInteractable has subscribed.
    if (_button) _button->OnClick().Unsubscribe(this, &PointerTutorialStep::OnClick);
    if (TutorialCanvas* canvas = GetCanvas()) canvas->RaycastFilter->SetRectTransformToIgnore(nullptr);
    if (_frozenScrollView) _frozenScrollView->SetLocked(false);
    // Forgotten here, so that a second call cannot unlock a list that others have locked since.
    _frozenScrollView = nullptr;
}

// One that is merely unresponsive, as all are while their screen comes in, will answer in a moment.
bool PointerTutorialStep::CanBePressed() const {
    return _button && _button->GetObject().IsActive() && _button->IsInteractable();
}

Routine PointerTutorialStep::FollowButton(Transform& pointer) {
    // Checked anew in each frame, as the button may vanish or be disabled while the pointer is
    // shown.
    while (CanBePressed()) {
        Aim(pointer);
        co_yield Wait::NextFrame();
    }
    GiveUp();
}

void PointerTutorialStep::Aim(Transform& pointer) const {
    const Transform& button = _button->GetTransform();
    const Vector3 scale = button.Scale(), offset = _data.LocalPosition;
    // The offset shrinks and grows with the button: 10 at a scale of 0.5 moves the pointer by 5.
    // Depth is not scaled.
    pointer.SetPosition(button.Position() + Vector3{offset.x * scale.x, offset.y * scale.y, offset.z});
    pointer.SetLocalRotation(Quaternion::Euler(_data.LocalRotation));
}

Routine PointerTutorialStep::BecomeInteractable() {
    co_yield Wait::Until([this] { return HasShownFor(_data.MinDurationBeforeInteractableInSeconds); });
    // The button may have gone during the wait; FollowButton then ends the step.
    if (!_button) co_return;
    _button->OnClick().Subscribe(this, &PointerTutorialStep::OnClick);
    GetCanvas()->RaycastFilter->SetRectTransformToIgnore(&_button->GetRectangle());
}

}  // namespace Veskar::Mirel::Game::Tutorial
