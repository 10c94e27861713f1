/*
 * Drives the attribution service on platforms that have it. `Initialise` subscribes to the
 * answers, hands over the key of this build and turns on the reading of consent data;
 * `PostConsentInitialise` then starts the service and its advert revenue part. Each step ends by
 * setting a flag, which callers read to avoid a repeat and `SendEvent` reads to decide on a
 * warning. All consent calls end in one consent record given to the service.
 */
#include "analytics/providers/AppsFlyerPlatformProviders.h"

#include "analytics/providers/AppsFlyerSettings.h"
#include "engine/assets/Assets.h"
#include "framework/debug/DebugManager.h"

namespace Veskar::Core::Analytics {
namespace {

const auto k_platformLog = Debug::DebugManager::GetDebug<AppsFlyerNativePlatformProvider>();

std::string DevKeyOfThisBuild() {
    const auto* settings = Assets::Load<AppsFlyerSettings>(AppsFlyerSettings::ResourcePath);
    const BuildManager::BuildData& build = BuildManager::Build::Data();
    // The asset may be absent, so a null result gives an empty text instead of being dereferenced.
    return settings ? settings->DevKey(build.GetPlatform(), build.StoreVendor) : "";
}

}  // namespace

void AppsFlyerNativePlatformProvider::Initialise() {
    k_platformLog->Info("[AppsFlyer] Initialising.");
    // Both answers are subscribed to before the service is set up or started, so that no early
    // answer is missed. The handlers only log.
    _sdk->OnRequestResponse().Subscribe(this, [](int status, const std::string& error) {
        k_platformLog->InfoFormat("[AppsFlyer] AppsFlyerOnRequestResponse {0} {1}", status, error);
    });
    _sdk->OnInAppResponse().Subscribe(this, [](int status, const std::string& error) {
        k_platformLog->InfoFormat("[AppsFlyer] AppsFlyerInAppResponse {0} {1}", status, error);
    });
    _sdk->SetDebugLogging(AppsFlyerSettings::IsDebug);
    _sdk->Initialise(DevKeyOfThisBuild());
    _sdk->EnableTcfDataCollection();
    _initialised = true;
}

void AppsFlyerNativePlatformProvider::PostConsentInitialise() {
    k_platformLog->Info("[AppsFlyer] Post-consent Initialise.");
    // Kept apart from `Initialise` so that consent can be passed on between the two steps, before
    // the service begins.
    _sdk->Start();
    _sdk->StartAdRevenue();
    _postConsentInitialised = true;
}

void AppsFlyerNativePlatformProvider::SendEvent(const std::string& name, const TextTable& properties) {
    // The warning does not stop the event: the call to the service below is made either way.
    if (!_initialised || !_postConsentInitialised) {
        k_platformLog->WarnFormat(
            "[AppsFlyer] AppsFlyerNativePlatformProvider is not fully initialised, sending {0} event may fail.", name);
    }
    k_platformLog->InfoFormat("[AppsFlyer] Sending event {0}.", name);
    _sdk->SendEvent(name, properties);
}

void AppsFlyerNativePlatformProvider::GdprOptOut(bool optOut) {
    k_platformLog->InfoFormat("[AppsFlyer] GDPR opt out: {0}.", optOut);
    // One answer sets both consents: opting out gives false and false, opting back in gives true
    // and true. The player counts as subject to GDPR in both cases.
    SetGdprConsentFlags(!optOut, !optOut);
}

void AppsFlyerNativePlatformProvider::SetGdprConsentFlags(bool hasDataUsageConsent, bool hasAdsPersonalisation) {
    k_platformLog->InfoFormat("[AppsFlyer] SetGdprConsentFlags hasDataUsageConsent: {0}, hasAdsPersonalisation {1}",
                              hasDataUsageConsent, hasAdsPersonalisation);
    _sdk->SetConsentData({.IsSubjectToGdpr = true,
                          .HasDataUsageConsent = hasDataUsageConsent,
                          .HasAdsPersonalisation = hasAdsPersonalisation});
}

void AppsFlyerNativePlatformProvider::SetNoGdprConsentFlags() {
    k_platformLog->Info("[AppsFlyer] SetNoGdprConsentFlags");
    // The two consent fields keep their default of false.
    _sdk->SetConsentData({.IsSubjectToGdpr = false});
}

void AppsFlyerNativePlatformProvider::SetUserId(const std::string& userId) {
    k_platformLog->InfoFormat("[AppsFlyer] Set user id: {0}.", userId);
    _sdk->SetCustomerUserId(userId);
}

void AppsFlyerNativePlatformProvider::SetUserIsChild() {
    k_platformLog->Info("[AppsFlyer] Set user is child.");
    // The filter names partners to be kept from the data, and "all" covers every one of them.
    _sdk->SetSharingFilter({"all"});
}

void AppsFlyerNativePlatformProvider::TrackAdRevenue(const AdRevenue& revenue) {
    k_platformLog->InfoFormat(
        "[AppsFlyer] Track Ad Revenue: {0}, {1} {2}, networkId: {3}, unitId: {4}, placementId: {5}.", revenue.Source,
        revenue.Price, revenue.CurrencyCode, revenue.NetworkId, revenue.UnitId, revenue.PlacementId);
    // The service's list knows only these two, so each source other than IronSource is reported as
    // `Custom`.
    const MediationNetwork mediation =
        revenue.Source == AdRevenueSource::IronSource ? MediationNetwork::IronSource : MediationNetwork::Custom;
    // The price goes out unconverted, beside its currency code. Unit and placement have no
    // parameter of their own and travel as extra texts.
    _sdk->LogAdRevenue(revenue.NetworkId, mediation, revenue.Price, revenue.CurrencyCode,
                       {{"ad_unit", revenue.UnitId}, {"placement", revenue.PlacementId}});
}

}  // namespace Veskar::Core::Analytics
