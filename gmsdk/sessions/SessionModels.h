#pragma once

// What is sent about players and devices. The answers that the cache keeps are in "transport/CachedModels.h".

#include "gmsdk/transport/CachedModels.h"

namespace Veskar::GameManager {

/// How far the device's clock is ahead of UTC now: "+01:00".
std::string CurrentUtcOffset();

struct LoginRequestModel : LoginFields {
    static constexpr const char* ContentType = LoginResponseModel::AcceptHeader;

    ORVANE_MEMBERS(LoginRequestModel, (LoginFields))
};

struct OfflineSessionModel {
    std::vector<std::string> offlineSessions;

    static void Describe(RulesOf<OfflineSessionModel>& rules);
    ORVANE_MEMBERS(OfflineSessionModel, (), offlineSessions)
};

struct PlayerAssociationRequestModel {
    static constexpr const char* ContentType = "application/vnd.veskar.players.player-association.v1+json";

    std::string associatedPlayerId;

    ORVANE_MEMBERS(PlayerAssociationRequestModel, (), associatedPlayerId)
};

struct DevicesModel {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.devices.device.v2+json";

    std::string token;  // for push notifications
    std::optional<std::string> deviceSecret;
    std::string utcOffset;

    bool operator==(const DevicesModel&) const = default;

    static void Describe(RulesOf<DevicesModel>& rules);
    ORVANE_MEMBERS(DevicesModel, (), token, deviceSecret, utcOffset)
};

struct DevicesResponse : BaseResponse<DevicesResponse> {
    static constexpr const char* ContentType = DevicesModel::AcceptHeader;

    std::string platform;
    std::string utcOffset;
    std::string token;

    static void Describe(RulesOf<DevicesResponse>& rules);
    ORVANE_MEMBERS(DevicesResponse, (), platform, utcOffset, token)
};

}  // namespace Veskar::GameManager
