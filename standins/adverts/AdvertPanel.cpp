/*
 * Shows the countdown of an advert and ends it either when the time is up or when the player
 * closes it early. Open makes the panel from its template, OnFrame counts down, and both ways out
 * meet in End, which tells the subscribers whether the advert was watched.
 */
#include "standins/adverts/AdvertPanel.h"

#include <cmath>

#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/base/Global.h"
#include "engine/input/KeyBlock.h"
#include "engine/scene/Copy.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/Button.h"

namespace Veskar::StandIns {

AdvertPanel* AdvertPanel::Open(bool isRewarded) {
    const auto* original = Assets::Load<AdvertPanel>(TemplatePath);
    if (!original) return nullptr;

    AdvertPanel& panel = Instantiate(*original);
    panel.GetObject().SurviveSceneLoads();
    if (panel._rewardNote) panel._rewardNote->SetActive(isRewarded);
    return &panel;
}

void AdvertPanel::OnWake() {
    Global<KeyBlock>().By = this;
    _close->OnClick().Subscribe(this, [this] { End(false); });
    ShowTimeLeft();
}

void AdvertPanel::OnFrame() {
    _secondsLeft -= Clock::UnscaledFrameTime();
    // Returns here so that a panel that has ended is not drawn again.
    if (_secondsLeft <= 0) return End(true);
    ShowTimeLeft();
}

void AdvertPanel::ShowTimeLeft() {
    // Rounded up, so 4.2 seconds show as 5 and 0 is never shown. With 1.25 of 5 seconds left, the
    // bar is filled to 0.75.
    _seconds->SetText(std::to_string(static_cast<int>(std::ceil(_secondsLeft))));
    _progress->SetFill(1 - _secondsLeft / Duration);
}

void AdvertPanel::End(bool wasWatched) {
    GetObject().Destroy();
    OnEnded.Raise(wasWatched);
}

}  // namespace Veskar::StandIns
