#include "game/progress/tutorial/TutorialStepFactory.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "game/progress/tutorial/PointerTutorialStep.h"
#include "game/progress/tutorial/PrefabTutorialStep.h"

namespace Veskar::Mirel::Game::Tutorial {

std::unique_ptr<TutorialStep> TutorialStepFactory::Build(const TutorialStepData* data) const {
    if (const auto* pointer = As<PointerTutorialStepData>(data))
        return std::make_unique<PointerTutorialStep>(*pointer, _context, _pointerPath);
    if (const auto* overlay = As<PrefabTutorialStepData>(data))
        return std::make_unique<PrefabTutorialStep>(*overlay, _context);
    throw ArgumentOutOfRangeError("data");
}

}  // namespace Veskar::Mirel::Game::Tutorial
