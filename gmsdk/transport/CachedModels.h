#pragma once

// The answers that the cache keeps. A text that the server left out is none, which is not the same as an empty one.

#include "engine/base/DateTime.h"
#include "engine/json/JsonValue.h"
#include "gmsdk/transport/Responses.h"

namespace Veskar::GameManager {

struct SessionModel {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.players.session.v1+json";

    std::optional<std::string> sessionToken;
    std::optional<std::string> sessionSecret;
    std::optional<std::string> sessionId;
    DateTime sessionExpires;
    std::optional<std::string> Href;  // of the "self" link

    /// Whether it has all that a player would be lost without.
    bool IsComplete() const;
    bool operator==(const SessionModel&) const = default;

    static void Describe(RulesOf<SessionModel>& rules);
    ORVANE_MEMBERS(SessionModel, (), sessionToken, sessionSecret, sessionId, sessionExpires, Href)
};

/// What the request and the answer of a login both hold.
struct LoginFields {
    std::optional<std::string> gameCode;
    std::optional<std::string> version;
    std::optional<std::string> platform;
    std::optional<std::string> deviceId;
    std::optional<std::string> deviceSecret;
    std::optional<std::string> deviceToken;
    std::optional<std::string> utcOffset;
    std::optional<std::string> playerId;
    std::optional<std::string> sessionId;
    std::optional<std::string> sessionSecret;
    std::optional<std::string> sessionToken;
    DateTime sessionExpires;

    bool operator==(const LoginFields&) const = default;

    static void Describe(RulesOf<LoginFields>& rules);
    ORVANE_MEMBERS(LoginFields, (), gameCode, version, platform, deviceId, deviceSecret, deviceToken, utcOffset,
                   playerId, sessionId, sessionSecret, sessionToken, sessionExpires)
};

struct LoginResponseModel : BaseResponse<LoginResponseModel>, LoginFields {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.players.login.v1+json";

    std::optional<std::string> Href;

    bool IsComplete() const;
    bool operator==(const LoginResponseModel&) const = default;

    static void Describe(RulesOf<LoginResponseModel>& rules);
    ORVANE_MEMBERS(LoginResponseModel, (LoginFields), Href)
};

struct PlayerModel {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.players.player.v2+json";

    std::optional<std::string> playerId;
    std::optional<std::string> gameCode;
    std::optional<std::string> Href;

    bool IsComplete() const;
    bool operator==(const PlayerModel&) const = default;

    static void Describe(RulesOf<PlayerModel>& rules);
    ORVANE_MEMBERS(PlayerModel, (), playerId, gameCode, Href)
};

/// The cloud save.
struct PlayerStateGetModel {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-state.state.v1+json";
    /// A member of a save that had waited on its device when it was sent, so that it does not pass for a later one.
    static constexpr const char* SecondsWaited = "secondsWaited";
    /// Members of one that brought no new play, with the dates that the cloud has given to the play in it.
    static constexpr const char* PlayedAt = "playedAt";
    static constexpr const char* KnownSince = "knownSince";

    JsonValue data;
    std::optional<std::string> last_modified;
    std::uint64_t PlayKnownSince = 0;  // epoch seconds; when the cloud got it

    bool operator==(const PlayerStateGetModel&) const = default;
    ORVANE_MEMBERS(PlayerStateGetModel, (), data, last_modified)
};

struct ConsentsListModel : BaseResponse<ConsentsListModel> {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-summary.consent-list.v2+json";

    struct ConsentListItem {
        std::optional<std::string> timestamp;  // epoch seconds
        std::optional<std::string> consentVersion;
        std::vector<GenericLink> links;
        std::optional<std::string> service;       // the category
        std::optional<std::string> consentGiven;  // "true" or "false"; none while unanswered

        bool operator==(const ConsentListItem&) const = default;

        static void Describe(RulesOf<ConsentListItem>& rules);
        ORVANE_MEMBERS(ConsentListItem, (), timestamp, consentVersion, links, service, consentGiven)
    };

    std::optional<std::vector<ConsentListItem>> requiredConsents;

    bool operator==(const ConsentsListModel&) const = default;

    static void Describe(RulesOf<ConsentsListModel>& rules);
    ORVANE_MEMBERS(ConsentsListModel, (), requiredConsents)
};

}  // namespace Veskar::GameManager
