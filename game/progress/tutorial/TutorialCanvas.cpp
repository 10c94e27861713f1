#include "game/progress/tutorial/TutorialCanvas.h"

#include "engine/ui/Rectangle.h"
#include "player/animation/AnimationFSMMono.h"

namespace Veskar::Mirel::Game::Tutorial {

void TutorialRaycastFilter::SetRectTransformToIgnore(Rectangle* rectangle) {
    _rectangleToIgnore = rectangle;
}

bool TutorialRaycastFilter::CatchesPointerAt(Vector2 screenPoint) {
    if (!_rectangleToIgnore) return true;
    return !_rectangleToIgnore->Area().Contains(_rectangleToIgnore->FromScreen(screenPoint).value_or(Vector2::Zero()));
}

void TutorialCanvas::Enter() {
    _animator->GoToState("Enter");
}

void TutorialCanvas::Exit() {
    _animator->GoToState("Exit");
}

}  // namespace Veskar::Mirel::Game::Tutorial
