#pragma once

#include "analytics/providers/IAppsFlyerSdk.h"
#include "standins/sinks/EventFile.h"

namespace Veskar::StandIns {

/// Plays the attribution service: each event, and each advert's revenue, becomes a line with its "properties" and with
/// what has been said of the player so far. It wants no key and asks no server, so no answer ever comes.
class AttributionSink final : public Core::Analytics::IAppsFlyerSdk {
public:
    explicit AttributionSink(std::string path) : _file(std::move(path)) {}

    Event<int, const std::string&>& OnRequestResponse() override { return _onRequestResponse; }
    Event<int, const std::string&>& OnInAppResponse() override { return _onInAppResponse; }

    void SetDebugLogging(bool) override {}
    void Initialise(const std::string&) override {}
    void EnableTcfDataCollection() override {}
    void Start() override {}
    void StartAdRevenue() override {}

    void SetConsentData(const Core::Analytics::AttributionConsent& consent) override;
    void SetCustomerUserId(const std::string& userId) override;
    void SetSharingFilter(const std::vector<std::string>& partners) override;

    void SendEvent(const std::string& name, const Core::Analytics::TextTable& properties) override;
    void LogAdRevenue(const std::string& monetisationNetwork, Core::Analytics::MediationNetwork mediation, double price,
                      const std::string& currencyCode, const Core::Analytics::TextTable& additionalParameters) override;

private:
    EventFile _file;
    JsonValue _user = JsonValue::Object();
    Event<int, const std::string&> _onRequestResponse;
    Event<int, const std::string&> _onInAppResponse;
};

}  // namespace Veskar::StandIns
