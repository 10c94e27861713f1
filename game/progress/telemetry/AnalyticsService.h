#pragma once

// The game's one way to its makers. It lives as long as the program, but tells nobody anything before `Initialise`,
// which comes after the player has answered the consent popup. Each event follows a fresh set of user properties, and
// goes to attribution first, then to product analytics. It also holds the records of the session and of the latest run.
//
// It is told where its user properties come from: `SetGameAccountService` and `SetConsentService` once the application
// has made its services, `SetPlayerData` at the start-up, and the two of the squad by whoever makes them.

#include <memory>
#include <optional>

#include "analytics/diagnostics/FrameRateRingBuffer.h"
#include "analytics/manager/AnalyticsManager.h"
#include "framework/service/IService.h"
#include "game/economy/account/CurrencyInventory.h"
#include "game/economy/account/SessionTelemetry.h"
#include "game/economy/events/IArenaTelemetry.h"
#include "game/economy/events/IGameEvents.h"
#include "game/progress/telemetry/UserProperties.h"

namespace Veskar::Core::Analytics {
struct IAmplitudeSdk;
struct IAppsFlyerSdk;
}  // namespace Veskar::Core::Analytics
namespace Veskar::Mirel::Game {
class ActiveAccountService;
}

namespace Veskar::Game::Services::Analytics {

class ArenaTelemetry;

class AnalyticsService final : public Framework::Service::IService,
                               public Framework::Service::IUpdateSubscriber,
                               public IGameEvents,
                               public Referable {
public:
    /// Either party may be null. Without both, events go to the log.
    AnalyticsService(std::shared_ptr<Core::Analytics::IAppsFlyerSdk> attribution,
                     std::shared_ptr<Core::Analytics::IAmplitudeSdk> productAnalytics);

    /// With the server's id of the player, which is empty on a device that never logged in.
    void Initialise(const std::string& userId);

    /// Before `Initialise` the event is lost, and an error is logged.
    void SendEvent(Core::Analytics::EventBase&& event) override;

    /// At every main menu and run. The first one begins the session, and reports on those before it. From then on every
    /// save of the account takes the session's record along.
    void TrySendSessionAccountEvent(const PersistentTelemetry& persistentTelemetry);
    SessionTelemetry* GetSessionTelemetry() override { return _session ? &*_session : nullptr; }

    /// Makes it the latest run, counts the attempt and sends "arena_start". Both need an active account.
    void StartArena(std::shared_ptr<Analytics::ArenaTelemetry> run);
    /// Counts a win, writes the counts into the account without saving it, and sends "arena_account".
    void EndArena(EndReason reason);

    /// From here on it reports the gold and gems that the active account spends with a `CurrencySpentTransactionInfo`.
    /// The catalogue and the flag are those of `GameAccountService`.
    void SetGameAccountService(Mirel::Game::ActiveAccountService& accounts,
                               const Mirel::Game::GearGlobalData& gearGlobalData, bool isFlaggedQA);
    void SetSquadUpgradeService(std::shared_ptr<const SquadUpgradeService> service) {
        _squadUpgradeService = std::move(service);
    }
    void SetPlayerData(const Mirel::Game::PlayerData* playerData) { _playerData = playerData; }
    /// Each is asked for as long as it lives.
    void SetSquadService(const SquadService& squad);
    void SetConsentService(const Framework::Consent::ConsentService& consent);

    Core::Analytics::AnalyticsManager& AnalyticsManager() { return _manager; }

    void Update() override { _sessionBuffer.Update(); }

    /// Null before the first run.
    std::shared_ptr<Analytics::ArenaTelemetry> ArenaTelemetry;

private:
    void CreateAndRegisterAppsFlyerAdapter();
    void CreateAndRegisterAmplitudeAdapter();
    void CreateAndRegisterEditorProvider();
    void SetSamplingRates();
    void UpdateUserProperties();
    /// Null while there is none.
    Mirel::Game::GameAccount* ActiveAccount() const;
    void ActiveGameAccountChanged();
    void TrackInventoryCurrencyUpdated(Inventory::CurrencyType type, std::int64_t newValue, std::int64_t delta,
                                       const Mirel::Game::CurrencyTransactionInfo& info);
    void BeginSession(const PersistentTelemetry& persistentTelemetry);
    void UpdateSessionDiagnostics();

    std::shared_ptr<Core::Analytics::IAppsFlyerSdk> _attribution;
    std::shared_ptr<Core::Analytics::IAmplitudeSdk> _productAnalytics;
    Core::Analytics::AnalyticsManager _manager;
    std::optional<UserProperties> _userProperties;  // none before `Initialise`
    std::optional<SessionTelemetry> _session;
    Performance::FrameRateRingBuffer _sessionBuffer{600};
    Performance::PerformanceDiagnostic _sessionDiagnostics;
    const Mirel::Game::PlayerData* _playerData = nullptr;
    Ref<Mirel::Game::ActiveAccountService> _gameAccountService;
    std::weak_ptr<Mirel::Game::GameAccount> _currentGameAccount;  // whose spending is watched
    const Mirel::Game::GearGlobalData* _gearGlobalData = nullptr;
    bool _isFlaggedQA = false;
    std::shared_ptr<const SquadUpgradeService> _squadUpgradeService;
    Ref<const SquadService> _squadService;
    Ref<const Framework::Consent::ConsentService> _consentService;
};

}  // namespace Veskar::Game::Services::Analytics
