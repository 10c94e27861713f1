#pragma once

// What the game asks of the attribution service, which tells the makers where their players came from.

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"

namespace Veskar::Core::Analytics {

using TextTable = OrderedMap<std::string, std::string>;

struct AttributionConsent {
    bool IsSubjectToGdpr = false;
    bool HasDataUsageConsent = false;
    bool HasAdsPersonalisation = false;

    bool operator==(const AttributionConsent&) const = default;
};

enum class MediationNetwork { IronSource, Custom };

struct IAppsFlyerSdk {
    virtual ~IAppsFlyerSdk() = default;

    /// How the start, and an event, were answered: a status code and the description of an error. On the main thread.
    virtual Event<int, const std::string&>& OnRequestResponse() = 0;
    virtual Event<int, const std::string&>& OnInAppResponse() = 0;

    virtual void SetDebugLogging(bool isOn) = 0;
    virtual void Initialise(const std::string& devKey) = 0;
    /// Lets it read what a consent dialogue of the advertising industry's framework left on the device.
    virtual void EnableTcfDataCollection() = 0;
    virtual void Start() = 0;
    virtual void StartAdRevenue() = 0;

    virtual void SetConsentData(const AttributionConsent& consent) = 0;
    virtual void SetCustomerUserId(const std::string& userId) = 0;
    /// The partners that get no data.
    virtual void SetSharingFilter(const std::vector<std::string>& partners) = 0;

    virtual void SendEvent(const std::string& name, const TextTable& properties) = 0;
    virtual void LogAdRevenue(const std::string& monetisationNetwork, MediationNetwork mediation, double price,
                              const std::string& currencyCode, const TextTable& additionalParameters) = 0;
};

}  // namespace Veskar::Core::Analytics
