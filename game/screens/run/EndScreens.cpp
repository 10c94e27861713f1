/*
 * Settles what a finished run still owes, shows the haul and leads back to the menu. `FSEndScreen`
 * fixes the order of the steps once the view is there, and the win and lose states supply the
 * display through `Setup`. The lose state uses the same call to write the time played.
 */
#include "game/screens/run/EndScreens.h"

#include "engine/ui/Label.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/views/ViewProviders.h"
#include "game/common/utils/TextFormats.h"
#include "game/screens/run/RunEnding.h"
#include "game/screens/widgets/ArenaRewardsDisplay.h"
#include "player/audio/AudioService.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_continue = "Continue";

void FadeOutArenaSounds() {
    auto* audio = AppService<Framework::Audio::AudioService>();
    // Without an audio service the fade is skipped, and the screen still opens.
    if (!audio) return;
    audio->FadeOutGroup("Music");
    audio->FadeOutGroup("SFX");
}

}  // namespace

// The hold is taken here, before any view exists, and kept as a member.
FSEndScreen::FSEndScreen(const GameSceneServices& services)
    : _services(services), _pause(services.TimeScaleService.Hold(Services::PauseReason::UI)) {}

void FSEndScreen::OnViewProvided() {
    // The run was paid when it was decided, but the hero may have gone on collecting under the rising sea.
    ArenaRewardsService& rewards = _services.ArenaRewardsService;
    // A save follows only when `GiveRewards` returns true. Both come before `Initialise`, so the
    // display is filled after the payout.
    if (rewards.GiveRewards()) SaveAccount(_services);
    Setup().Initialise(rewards, _services.GearService);
    FadeOutArenaSounds();
    FSBase::OnViewProvided();
}

FSEndScreen::ProcessResult FSEndScreen::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    if (message.AsString() == k_continue) ReturnToMenu(*_stack);
    return ProcessResult::OK_ActionedExclusive;
}

std::shared_ptr<Framework::Flow::IFlowView> FMWinScreen::GetFlowView() {
    return GetOrMakeView<FVWinScreen>(*this);
}

FSWinScreen::FSWinScreen(const GameSceneServices& services) : FSEndScreen(services) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMWinScreen>>();
}

// Reads the view, so it must not be called before the view is provided; the base class calls it
// from `OnViewProvided`.
ArenaRewardsDisplay& FSWinScreen::Setup() {
    return *ViewAs<FVWinScreen>()->Popup->ArenaRewardsDisplay;
}

std::shared_ptr<Framework::Flow::IFlowView> FMLoseScreen::GetFlowView() {
    return GetOrMakeView<FVLoseScreen>(*this);
}

FSLoseScreen::FSLoseScreen(const GameSceneServices& services, float timePlayed)
    : FSEndScreen(services), _timePlayed(timePlayed) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMLoseScreen>>();
}

ArenaRewardsDisplay& FSLoseScreen::Setup() {
    FMLoseScreen& screen = *ViewAs<FVLoseScreen>()->Popup;
    screen.TotalArenaTimeText->SetText(Mirel::Utils::TimeExtensions::ToLongTimeString(_timePlayed));
    return *screen.ArenaRewardsDisplay;
}

}  // namespace Veskar::Mirel::Game
