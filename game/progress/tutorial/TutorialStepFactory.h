#pragma once

#include <memory>

#include "game/progress/tutorial/TutorialStep.h"

namespace Veskar::Mirel::Game::Tutorial {

class TutorialStepFactory {
public:
    TutorialStepFactory(TutorialStepContext context, std::string pointerPath)
        : _context(std::move(context)), _pointerPath(std::move(pointerPath)) {}

    /// Throws `ArgumentOutOfRangeError` for null, and for data of no known kind.
    std::unique_ptr<TutorialStep> Build(const TutorialStepData* data) const;

private:
    TutorialStepContext _context;
    std::string _pointerPath;
};

}  // namespace Veskar::Mirel::Game::Tutorial
