#pragma once

// Lays an explanation over the active screen, until a touch or its time closes it.

#include "game/progress/tutorial/TutorialStep.h"

namespace Veskar::Mirel::Game::Tutorial {

class PrefabTutorialStep final : public TutorialStep {
public:
    PrefabTutorialStep(const PrefabTutorialStepData& data, TutorialStepContext context);

    bool TryPrepare() override;
    void Activate() override;

private:
    Routine CloseWhenDue();

    const PrefabTutorialStepData& _data;
    const Template* _overlay;
};

}  // namespace Veskar::Mirel::Game::Tutorial
