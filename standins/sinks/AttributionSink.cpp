/*
 * Turns calls about events, revenue and the player into lines of an event file. The setters write
 * under fixed keys of one shared JSON object, and SendEvent puts that object beside the properties
 * of the event, so a line knows what was set before it and nothing that comes later. Revenue goes
 * the same way, as an event called "ad_revenue".
 */
#include "standins/sinks/AttributionSink.h"

#include "engine/base/Format.h"
#include "engine/json/Json.h"

namespace Veskar::StandIns {

using Core::Analytics::MediationNetwork;
using Core::Analytics::TextTable;

void AttributionSink::SetConsentData(const Core::Analytics::AttributionConsent& consent) {
    _user.Set("subject_to_gdpr", consent.IsSubjectToGdpr);
    _user.Set("data_usage_consent", consent.HasDataUsageConsent);
    _user.Set("ads_personalisation", consent.HasAdsPersonalisation);
}

void AttributionSink::SetCustomerUserId(const std::string& userId) {
    _user.Set("id", userId);
}

void AttributionSink::SetSharingFilter(const std::vector<std::string>& partners) {
    _user.Set("not_shared_with", ToJsonValue(partners));
}

void AttributionSink::SendEvent(const std::string& name, const TextTable& properties) {
    JsonValue table = JsonValue::Object();
    for (const auto& [key, text] : properties) table.Set(key, text);
    _file.Append(name, JsonValue::Object({{"properties", table}, {"user", _user}}));
}

void AttributionSink::LogAdRevenue(const std::string& monetisationNetwork, MediationNetwork mediation, double price,
                                   const std::string& currencyCode, const TextTable& additionalParameters) {
    TextTable properties{{"network", monetisationNetwork},
                         {"mediation", mediation == MediationNetwork::IronSource ? "ironsource" : "custom"},
                         {"price", ToText(price)},
                         {"currency_code", currencyCode}};
    // The four entries above go in first because emplace leaves a key that is already there as it
    // is: an additional "price" does not displace the real one.
    for (const auto& [key, text] : additionalParameters) properties.emplace(key, text);
    SendEvent("ad_revenue", properties);
}

}  // namespace Veskar::StandIns
