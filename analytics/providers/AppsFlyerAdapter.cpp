/*
 * Turns events and user properties into texts and passes them, with consent, user ids and advert
 * revenue, to the one platform provider of the process. That provider sits in a global slot which
 * either constructor fills, so one must have run before any other method. User properties stay in
 * the adapter itself and are merged into each event as it is sent.
 */
#include "analytics/providers/AppsFlyerAdapter.h"

#include "engine/base/Global.h"
#include "framework/debug/DebugManager.h"

namespace Veskar::Core::Analytics {
namespace {

const auto k_attributionLog = Debug::DebugManager::GetDebug<AppsFlyerAdapter>();

std::shared_ptr<IAppsFlyerPlatformProvider>& SharedProvider() {
    return Global<std::shared_ptr<IAppsFlyerPlatformProvider>>();
}

// Lists and objects become JSON, so nested values survive in a table that holds only texts.
std::string TextFormOf(const JsonValue& value) {
    if (value.IsArray() || value.IsObject()) return value.ToJson();
    return value.Kind() == JsonKind::Boolean ? ToText(value.AsBool()) : value.Text();
}

TextTable AsTexts(const PropertyTable& properties) {
    TextTable texts;
    for (const auto& [key, value] : properties.Members()) texts.emplace(key, TextFormOf(value));
    return texts;
}

}  // namespace

AppsFlyerAdapter::AppsFlyerAdapter(std::shared_ptr<IAppsFlyerSdk> sdk) {
    // With the slot already filled, `sdk` is dropped unused and the earlier provider keeps its
    // state.
    if (!SharedProvider()) SharedProvider() = std::make_shared<AppsFlyerNativePlatformProvider>(std::move(sdk));
}

AppsFlyerAdapter::AppsFlyerAdapter(std::shared_ptr<IAppsFlyerPlatformProvider> provider) {
    SharedProvider() = std::move(provider);
}

void AppsFlyerAdapter::Initialise() {
    // The flag lives in the provider, so a second adapter skips this step, while a replaced
    // provider goes through it afresh.
    if (!SharedProvider()->IsInitialised()) SharedProvider()->Initialise();
}

void AppsFlyerAdapter::PostConsentInitialise() {
    if (!SharedProvider()->IsPostConsentInitialised()) SharedProvider()->PostConsentInitialise();
}

void AppsFlyerAdapter::SendEvent(EventBase& event) {
    if (!event.ShouldSendToAppsFlyer) return;

    TextTable properties = AsTexts(event.EventProperties);
    // `try_emplace` leaves existing keys alone: an event with level "3" and user properties with
    // level "7" and rank "2" give level "3", rank "2".
    for (const auto& [key, text] : _userProperties) properties.try_emplace(key, text);
    SharedProvider()->SendEvent(std::string(event.Name()), properties);
}

void AppsFlyerAdapter::SetUserProperties(const PropertyTable& properties) {
    k_attributionLog->Info("[AppsFlyer] settings user properties.");
    _userProperties = AsTexts(properties);
}

void AppsFlyerAdapter::GdprOptOut(bool optOut) {
    SharedProvider()->GdprOptOut(optOut);
}

void AppsFlyerAdapter::SetGdprConsentFlags(bool hasDataUsageConsent, bool hasAdsPersonalisation) {
    // Manual consent is not part of the platform interface. The browser provider lacks it, so the
    // cast gives null and the call does nothing.
    if (auto* consent = dynamic_cast<IManualConsentProvider*>(SharedProvider().get())) {
        consent->SetGdprConsentFlags(hasDataUsageConsent, hasAdsPersonalisation);
    }
}

void AppsFlyerAdapter::SetNoGdprConsentFlags() {
    if (auto* consent = dynamic_cast<IManualConsentProvider*>(SharedProvider().get())) consent->SetNoGdprConsentFlags();
}

void AppsFlyerAdapter::OnUserIdChanged(const std::string& userId, GameManager::UserIdEventType) {
    // An empty id is ignored, so the one set before stays in place.
    if (!userId.empty()) SharedProvider()->SetUserId(userId);
}

void AppsFlyerAdapter::TrackAdRevenue(const AdRevenue& revenue) {
    SharedProvider()->TrackAdRevenue(revenue);
}

void AppsFlyerAdapter::SetUserIsChild() {
    SharedProvider()->SetUserIsChild();
}

}  // namespace Veskar::Core::Analytics
