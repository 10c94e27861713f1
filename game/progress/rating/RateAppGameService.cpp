#include "game/progress/rating/RateAppGameService.h"

#include "engine/base/StoredTime.h"
#include "game/economy/account/ActiveAccountService.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/RateAppAccountState.h"
#include "game/economy/account/StoredCount.h"
#include "game/economy/events/GameEvents.h"
#include "game/economy/events/IGameEvents.h"
#include "player/review/RateUsService.h"
#include "services/timeservice/ITimeProvider.h"

namespace Veskar::Mirel::Game {

using Veskar::Game::Services::Analytics::RateAppEvent;

void RateAppGameService::ArenaWon(int arenaIndex) {
    RateAppAccountState& state = _accounts.ActiveAccount()->RateAppAccountState;
    state.SetHasWonLastArena(true);
    state.SetLastArenaIndex(arenaIndex);
}

bool RateAppGameService::CanShowRateUsPopup() const {
    if (!_accounts.IsReady()) return false;

    const GameAccount& account = *_accounts.ActiveAccount();
    const RateAppAccountState& state = account.RateAppAccountState;
    const auto longest =
        TimeSpan::FromSeconds(std::max(_rules.DeclinedCooldownSeconds, _rules.AcceptedCooldownSeconds));
    return HasEnded(state.NextTriggerDate(), longest, _time.UtcNow()) &&
           (!_rules.TriggerOnlyAfterArenaWin || state.HasWonLastArena()) &&
           state.PopupShownCounter() < _rules.PopupTriggerAmount &&
           account.ArenaAccountProgression.GetMaxUnlockedArena() >= _rules.MinArenaIndex;
}

void RateAppGameService::RateAppDeclined() {
    SetCooldown(_rules.DeclinedCooldownSeconds);
    _events.SendEvent(RateAppEvent(RateAppEvent::ResultDeclined));
}

void RateAppGameService::RateAppFeedback() {
    SetCooldown(_rules.DeclinedCooldownSeconds);
    _events.SendEvent(RateAppEvent(RateAppEvent::ResultFeedback));
}

void RateAppGameService::OpenStorePage() {
    SetCooldown(_rules.AcceptedCooldownSeconds);
    _rateService.OpenStorePage();
    _events.SendEvent(RateAppEvent(RateAppEvent::ResultRated));
}

void RateAppGameService::ShowInAppReviewPopup(bool force) {
    SetCooldown(_rules.AcceptedCooldownSeconds);
    _rateService.ShowInAppReviewPopup(force);
    _events.SendEvent(RateAppEvent(RateAppEvent::ResultRated));
}

void RateAppGameService::SetCooldown(int seconds) {
    if (!_accounts.IsReady()) return;  // a forced update leads to the store before an account is loaded

    GameAccount& account = *_accounts.ActiveAccount();
    RateAppAccountState& state = account.RateAppAccountState;
    state.SetNextTriggerDate(_time.UtcNow() + TimeSpan::FromSeconds(seconds));
    state.SetHasWonLastArena(false);
    state.SetPopupShownCounter(OneMore(state.PopupShownCounter()));
    account.RequestSave(true, false);
}

}  // namespace Veskar::Mirel::Game
