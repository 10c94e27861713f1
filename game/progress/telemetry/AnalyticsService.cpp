/*
 * Gathers what is known of the player, the session and the latest run, and passes it as events and
 * user properties to one manager. `Initialise` registers the providers, and from then on each
 * `SendEvent` pushes the properties before the event. The account service drives much of the rest:
 * a change of account moves the currency delegates to the new inventory, whose spending comes back
 * as events, and a coming save collects the session's record. A run goes through `StartArena` and
 * then `EndArena`, which share `ArenaTelemetry` and the counts stored in the account.
 */
#include "game/progress/telemetry/AnalyticsService.h"

#include <cmath>

#include "analytics/providers/AmplitudeAdapter.h"
#include "analytics/providers/AppsFlyerAdapter.h"
#include "analytics/providers/EditorAnalyticsProvider.h"
#include "engine/base/Casts.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Maths.h"
#include "game/arena/squad/SquadService.h"
#include "game/economy/account/ActiveAccountService.h"
#include "game/economy/account/StoredCount.h"
#include "game/economy/events/GameEvents.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "player/consent/ConsentService.h"

namespace Veskar::Game::Services::Analytics {
namespace {

using Core::Analytics::AnalyticsProviderType;
using Mirel::Game::OneMore;

constexpr float k_defaultSamplingRate = 100;
// `ActiveGameAccountChanged` both removes and adds its delegates by this list, so a currency added
// here is watched and released in step.
constexpr Inventory::CurrencyType k_watchedCurrencies[] = {Inventory::CurrencyType::Gem, Inventory::CurrencyType::Gold};

/// No address, no position and no advertising id.
constexpr Core::Analytics::AmplitudeTrackingOptions k_defaultAmplitudeTrackingOptions{
    .TrackCarrier = true,
    .TrackCity = true,
    .TrackCountry = true,
    .TrackDeviceManufacturer = true,
    .TrackDeviceModel = true,
    .TrackLanguage = true,
    .TrackOSName = true,
    .TrackOSVersion = true,
    .TrackPlatform = true,
    .TrackRegion = true,
    .TrackVersionName = true,
};

}  // namespace

AnalyticsService::AnalyticsService(std::shared_ptr<Core::Analytics::IAppsFlyerSdk> attribution,
                                   std::shared_ptr<Core::Analytics::IAmplitudeSdk> productAnalytics)
    : _attribution(std::move(attribution)), _productAnalytics(std::move(productAnalytics)) {
    // Frames are measured from construction on, so `Update` may come before `Initialise` and the
    // first session already has frames to draw on.
    _sessionBuffer.Start();
}

void AnalyticsService::Initialise(const std::string& userId) {
    if (_attribution) CreateAndRegisterAppsFlyerAdapter();
    if (_productAnalytics) CreateAndRegisterAmplitudeAdapter();
    if (!_attribution && !_productAnalytics) CreateAndRegisterEditorProvider();

    // A repeated call keeps the properties if `CheckGMUser` accepts the id. Otherwise they are
    // built anew, and the update below fills them from the sources again.
    if (!_userProperties || !_userProperties->CheckGMUser(userId)) _userProperties.emplace(userId);
    UpdateUserProperties();
    SetSamplingRates();
    // Comes last, when the providers, the user properties and the sampling rates are all in place.
    _manager.PostConsentInitialise();
}

void AnalyticsService::CreateAndRegisterAppsFlyerAdapter() {
    const auto adapter = std::make_shared<Core::Analytics::AppsFlyerAdapter>(_attribution);
    adapter->Initialise();
    _manager.RegisterProvider(AnalyticsProviderType::AppsFlyer, adapter);
}

void AnalyticsService::CreateAndRegisterAmplitudeAdapter() {
    const auto adapter = std::make_shared<Core::Analytics::AmplitudeAdapter>(_productAnalytics);
    adapter->SetTrackingOptions(k_defaultAmplitudeTrackingOptions);
    adapter->GdprOptOut(false);  // nobody gets this far without the consent popup
    _manager.RegisterProvider(AnalyticsProviderType::Amplitude, adapter);
}

void AnalyticsService::CreateAndRegisterEditorProvider() {
    const auto provider = std::make_shared<Core::Analytics::EditorAnalyticsProvider>();
    provider->GdprOptOut(false);
    _manager.RegisterProvider(AnalyticsProviderType::Mock, provider);
}

void AnalyticsService::SetSamplingRates() {
    using enum AnalyticsProviderType;
    for (const std::string_view eventName : k_sampledEventNames) {
        for (const auto type : {AppsFlyer, Amplitude, Mock}) {
            // A type without a provider is passed over, so the providers must be registered before
            // this runs. With both SDKs present, for example, Mock gets no rate.
            if (_manager.GetProvider(type)) _manager.SetSamplingRate(type, eventName, k_defaultSamplingRate);
        }
    }
}

// Before `Initialise` the update only logs its error and returns. The event still goes to the
// manager, but this class has registered no provider there yet.
void AnalyticsService::SendEvent(Core::Analytics::EventBase&& event) {
    UpdateUserProperties();
    _manager.SendEvent(std::move(event));
}

void AnalyticsService::SetSquadService(const SquadService& squad) {
    _squadService = &squad;
}

void AnalyticsService::SetConsentService(const Framework::Consent::ConsentService& consent) {
    _consentService = &consent;
}

void AnalyticsService::UpdateUserProperties() {
    if (!_userProperties) {
        Log::Error("UserProperties are null");
        return;
    }

    // Each source below is optional and is skipped while it is absent, so the setters may be
    // called in any order, before or after `Initialise`.
    _userProperties->TryAddBaseInfo();
    if (_session) _userProperties->UpdateSessionInfo(*_session);
    if (_playerData) _userProperties->UpdatePlayerStats(*_playerData);
    // `ActiveAccount` is null until `SetGameAccountService` has run, and that call sets the
    // catalogue too, so `_gearGlobalData` is set whenever this branch is taken.
    if (auto* account = ActiveAccount())
        _userProperties->UpdateGameAccountInfo(*account, *_gearGlobalData, _isFlaggedQA);
    if (_squadUpgradeService) _userProperties->SetSquadUpgradeInfo(*_squadUpgradeService);
    if (_squadService) _userProperties->UpdateSquadInfo(*_squadService);
    if (_consentService) _userProperties->UpdateConsent(*_consentService);
    _manager.SetUserProperties(_userProperties->Properties());
}

void AnalyticsService::SetGameAccountService(Mirel::Game::ActiveAccountService& accounts,
                                             const Mirel::Game::GearGlobalData& gearGlobalData, bool isFlaggedQA) {
    _gameAccountService = &accounts;
    _gearGlobalData = &gearGlobalData;
    _isFlaggedQA = isFlaggedQA;
    accounts.ActiveGameAccountChanged.Subscribe(this, [this] { ActiveGameAccountChanged(); });
    // Runs just before the account is written, so the session's figures go into that same save.
    // Before the session begins there is nothing to add.
    accounts.StartingSave.Subscribe(this, [this](Mirel::Game::GameAccount& account) {
        if (_session) account.PersistentTelemetry.SaveEntry(*_session);
    });
    // An account that became active before the subscription sends no signal to this service, so it
    // is taken up here.
    if (accounts.IsReady()) ActiveGameAccountChanged();
}

// The pointer does not own the account: use it at once and don't store it. `_currentGameAccount`
// is the weak reference to keep.
Mirel::Game::GameAccount* AnalyticsService::ActiveAccount() const {
    return _gameAccountService ? _gameAccountService->ActiveAccount().get() : nullptr;
}

// Moves the watch from the old account to the new one; there must be an active account. A delegate
// is removed by the same currency, object and method it was added with. If the same account is
// announced twice, its delegates are removed and added again, so a purchase is still reported
// once.
void AnalyticsService::ActiveGameAccountChanged() {
    constexpr auto track = &AnalyticsService::TrackInventoryCurrencyUpdated;
    // Locked before the field is overwritten at the end. If the old account is already gone, this
    // is null and there is nothing to remove.
    const auto previous = _currentGameAccount.lock();
    for (const auto currency : k_watchedCurrencies) {
        if (previous) previous->Inventory.RemoveDelegate(currency, this, track);
        ActiveAccount()->Inventory.AddDelegate(currency, this, track);
    }
    _currentGameAccount = _gameAccountService->ActiveAccount();
}

void AnalyticsService::TrackInventoryCurrencyUpdated(Inventory::CurrencyType type, std::int64_t, std::int64_t delta,
                                                     const Mirel::Game::CurrencyTransactionInfo& info) {
    // The cast gives null for other kinds of transaction, so income and the like end here.
    const auto* spend = As<Mirel::Game::CurrencySpentTransactionInfo<>>(&info);
    if (!spend) return;

    SendEvent(
        CurrencySpentEvent(CurrencySpentTelemetry(spend->Context, type, static_cast<int>(delta), spend->PurchasedItem,
                                                  spend->PurchasedItemQuantity, spend->Parameters)));
}

void AnalyticsService::StartArena(std::shared_ptr<Analytics::ArenaTelemetry> run) {
    // A new player's first run is saved before he has seen a menu.
    TrySendSessionAccountEvent(ActiveAccount()->PersistentTelemetry);

    ArenaTelemetry = std::move(run);
    // Loading replaces both counts, so it must come before the attempt is added: with 4 stored,
    // the record and the start event say 5. This method does not write the 5 back; `EndArena`
    // does.
    ActiveAccount()->PersistentTelemetry.LoadEntry(*ArenaTelemetry);
    ArenaTelemetry->ArenaTotalAttempts = OneMore(ArenaTelemetry->ArenaTotalAttempts);
    ArenaTelemetry->StartTime = Clock::UtcNow();
    SendEvent(ArenaStartEvent(*ArenaTelemetry));
}

// Needs a run from `StartArena`, and one call for each run, because every call with `PlayerWon`
// adds a win.
void AnalyticsService::EndArena(EndReason reason) {
    ArenaTelemetry->EndReason = reason;
    // Counted before the save and the event, so both carry it: 2 stored wins become 3 after a win
    // and stay 2 otherwise. Without an active account the event is still sent.
    if (reason == EndReason::PlayerWon) ArenaTelemetry->ArenaTotalWins = OneMore(ArenaTelemetry->ArenaTotalWins);
    if (auto* account = ActiveAccount()) account->PersistentTelemetry.SaveEntry(*ArenaTelemetry);
    SendEvent(ArenaAccountEvent(*ArenaTelemetry));
}

void AnalyticsService::TrySendSessionAccountEvent(const PersistentTelemetry& persistentTelemetry) {
    if (_session)
        UpdateSessionDiagnostics();
    else
        BeginSession(persistentTelemetry);
    // Needed even when no event went out. After `BeginSession` it also passes on the raised
    // session counter, which the event's own update came too early for.
    UpdateUserProperties();
}

// Creates the record first, because the diagnostics and the properties update inside `SendEvent`
// both read `_session`.
void AnalyticsService::BeginSession(const PersistentTelemetry& persistentTelemetry) {
    SessionTelemetry& session = _session.emplace();
    persistentTelemetry.LoadEntry(session);
    UpdateSessionDiagnostics();
    // Sent before the counter goes up, so it reports the stored number. A loaded 3 is sent as 3
    // and then becomes 4; a loaded 0 means no earlier session, so nothing is sent and it becomes
    // 1.
    if (session.SessionCounter > 0) SendEvent(SessionAccountEvent(session));

    // Whole seconds, cut and not rounded: 12.7 becomes 12.
    session.BootLoadTime = static_cast<float>(std::trunc(Clock::RunningTime()));
    session.SessionCounter = OneMore(session.SessionCounter);
}

// Requires a session, since `_session` is used unchecked; both callers make sure of it.
void AnalyticsService::UpdateSessionDiagnostics() {
    _sessionBuffer.UpdateDiagnostics(_sessionDiagnostics);
    _session->FramerateMean = ToInt(_sessionDiagnostics.meanFPS);
    _session->FramerateP1 = ToInt(_sessionDiagnostics.percentile1FPS);
    _session->FramerateP5 = ToInt(_sessionDiagnostics.percentile5FPS);
    _session->Framerate50 = ToInt(_sessionDiagnostics.percentile50FPS);
}

}  // namespace Veskar::Game::Services::Analytics
