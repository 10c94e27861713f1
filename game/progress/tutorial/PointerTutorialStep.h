#pragma once

// Points at one button of the active screen and holds back every other touch, until that button is pressed. It gives
// up on a button that is grey or gone.

#include "game/progress/tutorial/TutorialStep.h"

namespace Orvane {
class Button;
class ScrollView;
}  // namespace Orvane

namespace Veskar::Mirel::Game::Tutorial {

class PointerTutorialStep final : public TutorialStep {
public:
    PointerTutorialStep(const PointerTutorialStepData& data, TutorialStepContext context, std::string pointerPath);

    bool TryPrepare() override;
    void Activate() override;
    void Dispose() override;

private:
    bool CanBePressed() const;
    Routine FollowButton(Transform& pointer);
    void Aim(Transform& pointer) const;
    Routine BecomeInteractable();
    void OnClick() { Complete(); }

    const PointerTutorialStepData& _data;
    std::string _pointerPath;
    const Template* _pointer;
    Ref<Button> _button;
    Ref<ScrollView> _frozenScrollView;  // may be none
};

}  // namespace Veskar::Mirel::Game::Tutorial
