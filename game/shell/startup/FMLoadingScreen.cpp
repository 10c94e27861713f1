#include "game/shell/startup/FMLoadingScreen.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Slider.h"

namespace Veskar::Mirel::Game {

void FMLoadingScreen::Set(float progress) {
    _slider->SetValue(progress);
    _timerText->SetText(Format("{0}%", ToInt(Clamp01(progress) * 100)));
}

void FMLoadingScreen::SetDontDestroyElements() {
    GetObject().SurviveSceneLoads();
    if (_sceneBackground) _sceneBackground->SurviveSceneLoads();
}

void FMLoadingScreen::DestroyView() {
    if (_sceneBackground) _sceneBackground->Destroy();
    GetObject().Destroy();
}

std::shared_ptr<Framework::Flow::IFlowView> FMLoadingScreen::GetFlowView() {
    return GetOrMakeView<FVLoadingScreen>(*this);
}

FVLoadingScreen::FVLoadingScreen(FMLoadingScreen& loadingScreen)
    : FVMonoBase(loadingScreen), _loadingScreen(&loadingScreen) {
    _remainActiveInBackground = true;
}

void FVLoadingScreen::Setup(float duration) {
    _duration = duration;
    _timer = 0;
    _loadingScreen->Set(0);
}

Ref<IDestroyableTransition> FVLoadingScreen::SetFtueRequirements() {
    _loadingScreen->SetDontDestroyElements();
    return _loadingScreen;
}

void FVLoadingScreen::StateUpdate_Interactive() {
    _timer = std::min(_timer + Clock::FrameTime(), _maxPercent * _duration);
    if (_loadingScreen) _loadingScreen->Set(_timer / _duration);
}

}  // namespace Veskar::Mirel::Game
