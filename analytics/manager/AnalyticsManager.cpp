/*
 * Routes analytics calls to the registered providers by what each one's class implements. Commands
 * go through `Broadcast` to all that have the wanted interface, and questions go through
 * `FirstWith` to the first. Events take a path of their own, where `ReadyToSendEvent` weighs each
 * pair of provider and event name against its sampling rate. The last user id is kept, so that a
 * provider registered later still learns it.
 */
#include "analytics/manager/AnalyticsManager.h"

#include <algorithm>
#include <random>

#include "engine/reflect/TypeInfo.h"
#include "framework/debug/DebugManager.h"

namespace Veskar::Core::Analytics {
namespace {

const auto k_managerLog = Debug::DebugManager::GetDebug<AnalyticsManager>();

constexpr float k_wholePercent = 100;

}  // namespace

// Calls `operation` on each provider whose class also derives from `Capability`; the cast gives
// null for the rest, which are skipped. With `AnalyticsProvider` itself as the capability, this
// reaches every one. The arguments have types of their own, so they need only convert to the
// operation's parameters.
template <class Capability, class... Parameters>
void AnalyticsManager::Broadcast(void (Capability::*operation)(Parameters...), const auto&... arguments) {
    for (const auto& [type, provider] : _typeToProvider) {
        if (auto* able = dynamic_cast<Capability*>(provider.get())) (able->*operation)(arguments...);
    }
}

// Searches in the order of registration. The pointer is borrowed: the map shares ownership of the
// provider, and the caller gets none.
template <class Capability>
Capability* AnalyticsManager::FirstWith() const {
    for (const auto& [type, provider] : _typeToProvider) {
        if (auto* able = dynamic_cast<Capability*>(provider.get())) return able;
    }
    return nullptr;
}

// Not seeded from the game's generator: all players would be sampled alike, and a run would depend on its being
// watched.
AnalyticsManager::AnalyticsManager() : _random(std::random_device()()) {}

void AnalyticsManager::RegisterProvider(AnalyticsProviderType type, std::shared_ptr<AnalyticsProvider> provider) {
    // Taken before the move below, which empties `provider`; the map then keeps the object alive.
    // The argument must not be null.
    AnalyticsProvider& added = *provider;
    k_managerLog->InfoFormat("[AnalyticsManager] Registering analytics provider: {0}", DottedName(typeid(added)));
    _typeToProvider.insert_or_assign(type, std::move(provider));

    // `None` means that no id has arrived yet. Otherwise only the new provider is told, as those
    // before it had their chance when the id came.
    if (_cachedUserIdEventType == GameManager::UserIdEventType::None) return;
    if (auto* consumer = dynamic_cast<IUserIdEventConsumer*>(&added)) {
        consumer->OnUserIdChanged(_cachedUserId, _cachedUserIdEventType);
    }
}

// The pointer is borrowed, so do not keep it: registering another provider of this type can
// destroy the object.
AnalyticsProvider* AnalyticsManager::GetProvider(AnalyticsProviderType type) const {
    const auto* provider = _typeToProvider.Find(type);
    return provider ? provider->get() : nullptr;
}

void AnalyticsManager::SetSamplingRate(AnalyticsProviderType type, std::string_view eventName, float samplingRate) {
    k_managerLog->VerboseFormat("[AnalyticsManager] Setting sampling rate for event: {0}, samplingRate: {1} on {2}",
                                eventName, samplingRate, type);
    // Replaces an earlier rate for the same pair. A rate of 250 is stored as 100, and one of -5 as
    // 0.
    _samplingRates[{type, std::string(eventName)}] = std::clamp(samplingRate, 0.f, k_wholePercent);
}

void AnalyticsManager::SendEvent(EventBase&& event) {
    for (const auto& [type, provider] : _typeToProvider) {
        // Each provider is judged by itself, so at 50 percent one may get an event that another
        // misses.
        if (ReadyToSendEvent(type, event.Name())) provider->SendEvent(event);
    }
    // Only after the loop, so that an override holds for all providers of this event.
    ResetProfileSamplingRandomOverride();
}

float AnalyticsManager::GetProfileSamplingRandom() {
    // On the same scale as the rates. An override of 0 lets through every pair that has a rate,
    // since none is below 0.
    if (ProfileSamplingRandomOverride) return *ProfileSamplingRandomOverride;
    return static_cast<float>(_random.NextDouble() * k_wholePercent);
}

bool AnalyticsManager::ReadyToSendEvent(AnalyticsProviderType type, std::string_view eventName) {
    const auto rate = _samplingRates.find({type, std::string(eventName)});
    // A pair without a rate is refused, not treated as 100 percent, and uses up no draw. A rate of
    // 25 admits a draw of 25 but not one of 25.1.
    if (rate != _samplingRates.end() && rate->second >= GetProfileSamplingRandom()) return true;

    k_managerLog->VerboseFormat("[AnalyticsManager] Event {0} skipped on {1} because of the sampling.", eventName,
                                type);
    return false;
}

void AnalyticsManager::OnUserIdChanged(const std::string& userId, GameManager::UserIdEventType type) {
    // Stored before the broadcast, so the id is kept for later providers even if a consumer
    // throws. Passing `None` as the type ends that replay.
    _cachedUserId = userId;
    _cachedUserIdEventType = type;
    Broadcast(&IUserIdEventConsumer::OnUserIdChanged, userId, type);
}

void AnalyticsManager::PostConsentInitialise() {
    Broadcast(&IConsentDependentProvider::PostConsentInitialise);
}

void AnalyticsManager::SetUserProperties(const PropertyTable& userProperties) {
    Broadcast(&AnalyticsProvider::SetUserProperties, userProperties);
}

void AnalyticsManager::TrackAdRevenue(const AdRevenue& revenue) {
    Broadcast(&IAdRevenueTrackingProvider::TrackAdRevenue, revenue);
}

void AnalyticsManager::GdprOptOut(bool optOut) {
    // Reaches every provider, unlike the consent flags below, which go only to those that take
    // consent by hand.
    Broadcast(&AnalyticsProvider::GdprOptOut, optOut);
}

void AnalyticsManager::SetGdprConsentFlags(bool hasDataUsageConsent, bool hasAdsPersonalisation) {
    Broadcast(&IManualConsentProvider::SetGdprConsentFlags, hasDataUsageConsent, hasAdsPersonalisation);
}

void AnalyticsManager::SetNoGdprConsentFlags() {
    Broadcast(&IManualConsentProvider::SetNoGdprConsentFlags);
}

void AnalyticsManager::SetUserIsChild() {
    Broadcast(&IChildAwareProvider::SetUserIsChild);
}

void AnalyticsManager::GrantCollectionPermission() {
    // Permission to collect and permission to upload are separate operations of the same
    // interface; this one leaves the call for uploads to `AllowCachedEventUploads`.
    Broadcast(&IConsentController::GrantConsent);
}

void AnalyticsManager::DeclineCollectionPermission() {
    Broadcast(&IConsentController::DeclineConsent);
}

void AnalyticsManager::AllowCachedEventUploads() {
    Broadcast(&IConsentController::AllowUploads);
}

void AnalyticsManager::PreventCachedEventUploads() {
    Broadcast(&IConsentController::PreventUploads);
}

void AnalyticsManager::ResetCacheUploadPermissions() {
    Broadcast(&IConsentController::ResetPermissions);
}

void AnalyticsManager::EnableCachedEventAutomaticUploads() {
    Broadcast(&ICachingAnalyticsProvider::EnableAutomaticUploads);
}

void AnalyticsManager::DisableCachedEventAutomaticUploads() {
    Broadcast(&ICachingAnalyticsProvider::DisableAutomaticUploads);
}

void AnalyticsManager::SetHalvidBackendID(const std::string& backendId) {
    Broadcast(&IHalvidAnalyticsProvider::SetBackendID, backendId);
}

void AnalyticsManager::SetHalvidProfileID(const std::string& profileId) {
    Broadcast(&IHalvidAnalyticsProvider::SetProfileID, profileId);
}

bool AnalyticsManager::IsCollectionPermissionPending() const {
    // Commands go to every controller, but only the first one answers. False may also mean that
    // there is no controller, here and in the next two questions.
    const auto* controller = FirstWith<IConsentController>();
    return controller && controller->IsConsentPending();
}

bool AnalyticsManager::IsCollectionPermissionGranted() const {
    const auto* controller = FirstWith<IConsentController>();
    return controller && controller->IsConsentGranted();
}

bool AnalyticsManager::IsCachedEventUploadPermitted() const {
    const auto* controller = FirstWith<IConsentController>();
    return controller && controller->IsUploadPermitted();
}

bool AnalyticsManager::IsCachedUploadInFlight() const {
    const auto* cache = FirstWith<ICachingAnalyticsProvider>();
    return cache && cache->IsUploadInFlight();
}

int AnalyticsManager::GetEventCacheCount() const {
    const auto* cache = FirstWith<ICachingAnalyticsProvider>();
    // The count of the first caching provider, not a sum over all.
    return cache ? cache->CachedEventCount() : 0;
}

Task<bool> AnalyticsManager::TriggerCachedEventUpload() {
    // The pointer is held across the wait below, so this provider must stay registered until the
    // task is done.
    auto* cache = FirstWith<ICachingAnalyticsProvider>();
    // False without a caching provider; otherwise the result is that of the provider's own upload.
    if (!cache) co_return false;
    co_return co_await cache->TriggerUpload();
}

}  // namespace Veskar::Core::Analytics
