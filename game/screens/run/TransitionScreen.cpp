/*
 * Covers the change to another scene. Once its view is there, the state tells the screen object to
 * start loading and stores a reference to it in the transition data. The object keeps the game
 * paused until a load is reported, and whoever holds the reference lifts it later through
 * DestroyView.
 */
#include "game/screens/run/TransitionScreen.h"

#include "framework/flow/mono/AppMono.h"
#include "framework/flow/views/ViewProviders.h"

namespace Veskar::Mirel::Game {
namespace {

class FVTransitionScreen final : public Framework::Flow::FVBaseUI {
public:
    explicit FVTransitionScreen(FMTransitionScreen& screen) : FVBaseUI(screen), Screen(screen) {
        _remainActiveInBackground = true;  // a late advert's reward may still be pushed, and goes with the scene
    }

    Ref<FMTransitionScreen> Screen;
};

}  // namespace

void FMTransitionScreen::CoverLoadOf(const std::string& sceneName) {
    // Comes before the load, which would otherwise take this object away with the old scene.
    GetObject().SurviveSceneLoads();
    Scenes::LoadAsync(sceneName);
    // Heard here, since the state is gone by then.
    Scenes::OnLoaded().Subscribe(this, &FMTransitionScreen::OnSceneLoaded);
    _pause = AppService<Services::TimeScaleService>()->Hold(Services::PauseReason::SceneTransition);
}

void FMTransitionScreen::OnSceneLoaded(const std::string&) {
    // The object lives on after this load, so without this it would be called for later ones too.
    Scenes::OnLoaded().Unsubscribe(this, &FMTransitionScreen::OnSceneLoaded);
    // Letting go of the hold ends this screen's pause, though the cover itself stays up.
    _pause.reset();
}

// Returns at once: the object stays until the exit animation has played, and the routine then
// destroys it.
void FMTransitionScreen::DestroyView() {
    PlayExitAnimation();
    StartRoutine(DestroyAfterExit());
}

Routine FMTransitionScreen::DestroyAfterExit() {
    co_yield Wait::Until([this] { return !IsPlayingAnimation(); });
    GetObject().Destroy();
}

std::shared_ptr<Framework::Flow::IFlowView> FMTransitionScreen::GetFlowView() {
    return GetOrMakeView<FVTransitionScreen>(*this);
}

FSTransitionScreen::FSTransitionScreen(std::string sceneName, GameTransitionData& gameTransitionData)
    : _sceneName(std::move(sceneName)), _gameTransitionData(gameTransitionData) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMTransitionScreen>>();
}

void FSTransitionScreen::OnViewProvided() {
    FMTransitionScreen& screen = *ViewAs<FVTransitionScreen>()->Screen;
    screen.CoverLoadOf(_sceneName);
    // The reference is what lets the cover be lifted after this state is gone.
    _gameTransitionData.TransitionView = Ref(screen);
    FSBase::OnViewProvided();
}

}  // namespace Veskar::Mirel::Game
