#include "game/arena/squad/downing/ReviveDisplays.h"

#include "engine/base/Format.h"
#include "engine/render/LineRenderer.h"
#include "engine/ui/Label.h"

namespace Veskar::Mirel::Game::Squads {

void Components::ReviveArea::SetProgress(float progress) {
    _radialInidicator->Arc = 360 * Clamp01(progress);
}

void DownedIndicator::DoUpdate() {
    IndicatorDisplay::DoUpdate();
    for (const Ref<SceneObject>& part : _shownOffScreen)
        if (part) part->SetActive(!IsTargetOnScreen());
}

void DownedIndicator::Set(float seconds) {
    const int whole = ToInt(std::round(seconds));
    if (std::exchange(_shownSeconds, whole) != whole) _timerText->SetText(Format("{0}s", whole));
}

}  // namespace Veskar::Mirel::Game::Squads
