#include "game/progress/rating/RateAppGameService.h"

#include "game/economy/events/GameEvents.h"
#include "game/economy/events/IGameEvents.h"
#include "player/review/RateUsService.h"
#include "services/timeservice/ITimeProvider.h"

namespace Veskar::Mirel::Game {

using Veskar::Game::Services::Analytics::RateAppEvent;

bool RateAppGameService::CanShowRateUsPopup() const {
    return _account.NextTriggerDate() <= _time.UtcNow() &&
           (!_rules.TriggerOnlyAfterArenaWin || _account.HasWonLastArena()) &&
           _account.PopupShownCounter() < _rules.PopupTriggerAmount &&
           _account.MaxUnlockedArenaIndex() >= _rules.MinArenaIndex;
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
    _account.SetNextTriggerDate(_time.UtcNow() + TimeSpan::FromSeconds(seconds));
    _account.SetHasWonLastArena(false);
    _account.SetPopupShownCounter(_account.PopupShownCounter() + 1);
    _account.RequestLocalSave();
}

}  // namespace Veskar::Mirel::Game
