#pragma once

// What travels for consents, the consent page, the player's secret and the removal of a player's data.

#include <cstdint>

#include "gmsdk/transport/Responses.h"

namespace Veskar::GameManager::PlayerConsent {

struct ConsentPutModel {
    static constexpr const char* ContentType = "application/vnd.veskar.player-summary.consent.v1+json";
    static constexpr const char* AcceptHeader = "application/json";

    std::optional<std::string> consentVersion;
    std::uint64_t consentTimestamp = 0;  // epoch seconds
    bool consentGiven = false;

    bool operator==(const ConsentPutModel&) const = default;

    static void Describe(RulesOf<ConsentPutModel>& rules);
    ORVANE_MEMBERS(ConsentPutModel, (), consentVersion, consentTimestamp, consentGiven)
};

struct ConsentModel : BaseResponse<ConsentModel> {
    static constexpr const char* AcceptHeader = ConsentPutModel::ContentType;

    std::string consent_url;
    std::optional<std::string> consent_timestamp;

    bool operator==(const ConsentModel&) const = default;
    ORVANE_MEMBERS(ConsentModel, (), consent_url, consent_timestamp)
};

struct GetPlayerSecretModel : BaseResponse<GetPlayerSecretModel> {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-summary.secret.v1+json";

    std::string secret;
    std::vector<GenericLink> links;

    bool operator==(const GetPlayerSecretModel&) const = default;
    ORVANE_MEMBERS(GetPlayerSecretModel, (), secret, links)
};

struct GDPRRemovalRequest {
    static constexpr const char* ContentType = "application/vnd.veskar.gdpr-service.removal-request.v1+json";

    struct Data {
        std::string removalToken;
        std::string externalId;

        bool operator==(const Data&) const = default;
        ORVANE_MEMBERS(Data, (), removalToken, externalId)
    } data;

    bool operator==(const GDPRRemovalRequest&) const = default;
    ORVANE_MEMBERS(GDPRRemovalRequest, (), data)
};

struct GDPRRemovalResponse : BaseResponse<GDPRRemovalResponse> {
    static constexpr const char* ContentType = GDPRRemovalRequest::ContentType;

    struct Data {
        std::string id;  // of the request that was filed

        bool operator==(const Data&) const = default;
        ORVANE_MEMBERS(Data, (), id)
    } data;

    bool operator==(const GDPRRemovalResponse&) const = default;
    ORVANE_MEMBERS(GDPRRemovalResponse, (), data)
};

}  // namespace Veskar::GameManager::PlayerConsent
