#pragma once

// A player's public profile as it travels, with the moderators' notes about that player.

#include "engine/json/JsonValue.h"
#include "gmsdk/transport/IRemoteState.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/WireRecord.h"

namespace Veskar::GameManager::ResponseTypes::PlayerProfile {

struct BanModel : HyphenatedRecord {
    std::optional<std::string> expireAt;
    std::optional<std::string> id;
    std::optional<std::string> updatedAt;
    ORVANE_MEMBERS(BanModel, (), expireAt, id, updatedAt)
};

struct ClanNameChangedModel : HyphenatedRecord {
    std::optional<std::string> clanId;
    std::optional<std::string> id;
    std::optional<std::string> updatedAt;
    ORVANE_MEMBERS(ClanNameChangedModel, (), clanId, id, updatedAt)
};

struct PlayerNameChangedModel : HyphenatedRecord {
    std::optional<std::string> id;
    std::optional<std::string> updatedAt;
    ORVANE_MEMBERS(PlayerNameChangedModel, (), id, updatedAt)
};

struct GetPlayerProfileResponse : BaseResponse<GetPlayerProfileResponse>, IRemoteState, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-profiles.profile.v3+json";

    std::optional<BanModel> chatBan;
    std::optional<ClanNameChangedModel> clanNameChanged;
    std::optional<BanModel> customNameBan;
    JsonValue data;  // the profile
    bool flagged = false;
    std::optional<PlayerNameChangedModel> playerNameChanged;
    std::optional<BanModel> reportBan;
    std::uint64_t updated_at = 0;  // epoch seconds
    std::optional<std::string> clanId;
    std::optional<std::string> clanName;

    bool WasNon404Error() const override { return WasError && StatusCode != 404; }
    bool IsNullData() const override { return data.IsNull(); }

    ORVANE_MEMBERS(GetPlayerProfileResponse, (), chatBan, clanNameChanged, customNameBan, data, flagged,
                   playerNameChanged, reportBan, updated_at, clanId, clanName)
};

struct PutPlayerProfileResponse : BaseResponse<PutPlayerProfileResponse>, HyphenatedRecord {
    std::uint64_t updatedAt = 0;  // epoch seconds
    ORVANE_MEMBERS(PutPlayerProfileResponse, (), updatedAt)
};

struct DeletePlayerProfileResponse : BaseResponse<DeletePlayerProfileResponse> {
    ORVANE_MEMBERS(DeletePlayerProfileResponse, ())
};

}  // namespace Veskar::GameManager::ResponseTypes::PlayerProfile

namespace Veskar::GameManager::DataModel {

struct PutPlayerProfileRequest {
    static constexpr const char* ContentType = "application/vnd.veskar.player-profiles.profile.v1+json";

    JsonValue data;
    ORVANE_MEMBERS(PutPlayerProfileRequest, (), data)
};

}  // namespace Veskar::GameManager::DataModel
