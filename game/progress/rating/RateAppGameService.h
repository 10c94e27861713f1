#pragma once

// When the player is asked for a rating: after a won arena, only a few times, and with a long pause after each answer.
// Going to the store's page counts as an answer, wherever it was asked for. What it remembers is in the account.
//
// The application makes it once, with its `RateAppData` ("Data/Settings/RateAppData"). Whoever completes an arena calls
// `ArenaWon`.

#include "engine/assets/Asset.h"
#include "engine/reflect/Members.h"
#include "framework/service/IService.h"

namespace Veskar::Core::RateUs {
class RateUsService;
}
namespace Veskar::Core::TimeService {
struct ITimeProvider;
}
namespace Veskar::Game::Services::Analytics {
struct IGameEvents;
}

namespace Veskar::Mirel::Game {

class ActiveAccountService;

struct RateAppDataModel {
    int PopupTriggerAmount = 3;  // answers after which nobody is asked again
    int DeclinedCooldownSeconds = 7 * 24 * 3600;
    int AcceptedCooldownSeconds = 122 * 24 * 3600;
    int MinArenaIndex = 1;  // that has to be unlocked
    bool TriggerOnlyAfterArenaWin = true;

    ORVANE_MEMBERS(RateAppDataModel, (), PopupTriggerAmount, DeclinedCooldownSeconds, AcceptedCooldownSeconds,
                   MinArenaIndex, TriggerOnlyAfterArenaWin)
};

struct RateAppData : Asset {
    RateAppDataModel DataModel;

    ORVANE_MEMBERS(RateAppData, (Asset), DataModel)
};

class RateAppGameService final : public Framework::Service::IService {
public:
    RateAppGameService(Core::RateUs::RateUsService& rateService, ActiveAccountService& accounts,
                       const RateAppData& data, Core::TimeService::ITimeProvider& time,
                       Veskar::Game::Services::Analytics::IGameEvents& events)
        : _rateService(rateService), _accounts(accounts), _rules(data.DataModel), _time(time), _events(events) {}

    /// Does not save.
    void ArenaWon(int arenaIndex);
    bool CanShowRateUsPopup() const;

    void RateAppDeclined();
    void RateAppFeedback();
    void OpenStorePage();
    void ShowInAppReviewPopup(bool force);

private:
    void SetCooldown(int seconds);

    Core::RateUs::RateUsService& _rateService;
    ActiveAccountService& _accounts;
    const RateAppDataModel& _rules;
    Core::TimeService::ITimeProvider& _time;
    Veskar::Game::Services::Analytics::IGameEvents& _events;
};

}  // namespace Veskar::Mirel::Game
