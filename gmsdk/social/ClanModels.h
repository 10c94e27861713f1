/*
 * Describes the JSON records exchanged about clans in two layers: plain records such as
 * ClanDataModel, and envelopes whose data member holds one record or a list. An answer's envelope
 * derives from BaseResponse and names its media type in AcceptHeader, while a body to send names a
 * ContentType. GMClanService hands on what data holds or, for gift requests that are posted or
 * listed, the whole envelope. To change a clan, its editable part is copied into a ClanPostModel.
 * ORVANE_MEMBERS repeats the fields of each record by hand, so a new field joins that list only
 * when it is added there too.
 */
#pragma once

// Clans, memberships ("assignments"), requests to join and requests for gifts, as they travel.

#include "engine/base/DateTime.h"
#include "engine/json/JsonValue.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/WireRecord.h"

namespace Veskar::GameManager::DataModel::Clans {

/// A clan as the asking player sees it.
struct ClanDataModel : HyphenatedRecord {
    // The optional texts keep absent apart from empty, and ClanPostModel copies that difference
    // along. A plain text such as id cannot show it.
    std::optional<std::string> description;
    bool flagged = false;  // by moderation
    std::string gameCode;
    std::string id;
    std::optional<std::string> image;
    std::optional<std::string> language;
    std::optional<std::string> locale;
    int maxMembers = 0;
    int minimumLevel = 0;
    // Depends on who asked, as playerBanned does, so the copies that two players hold of one clan
    // can compare unequal.
    bool myClan = false;
    std::optional<std::string> name;
    int numMembers = 0;
    std::string owner;  // a player id
    // Stands apart from playerBanEndTime: nothing here derives one from the other, so a ban can be
    // present without an end.
    bool playerBanned = false;
    std::optional<std::uint64_t> playerBanEndTime;  // epoch seconds
    bool requireApproval = false;
    int score = 0;
    std::string type;
    int weeklyHelps = 0;

    // Differs from the field by its capital P only. It converts anew on each call and stores
    // nothing.
    std::optional<DateTime> PlayerBanEndTime() const;
    // Compares all fields, so a new score or weeklyHelps makes two copies of one clan unequal.
    // Compare id to ask whether they are the same clan.
    bool operator==(const ClanDataModel&) const = default;
    ORVANE_MEMBERS(ClanDataModel, (), description, flagged, gameCode, id, image, language, locale, maxMembers,
                   minimumLevel, myClan, name, numMembers, owner, playerBanned, playerBanEndTime, requireApproval,
                   score, type, weeklyHelps)
};

// A profile with null data is not the same as no profile: for the latter, the optional in
// ClanAssignmentDataModel is empty.
struct PlayerProfileModel {
    JsonValue data;  // its shape is the game's
    bool flagged = false;

    bool operator==(const PlayerProfileModel&) const = default;
    ORVANE_MEMBERS(PlayerProfileModel, (), data, flagged)
};

// One player's membership in one clan. Its id is the membership's own: KickPlayer and
// PromotePlayerToOwner take that id, not the one in player.
struct ClanAssignmentDataModel : HyphenatedRecord {
    std::string id;
    std::string clan;
    std::string player;
    bool isOwner = false;
    bool isFirstClan = false;
    int joinedAt = 0;
    std::optional<PlayerProfileModel> playerProfile;
    std::string type;
    int weeklyHelps = 0;

    bool operator==(const ClanAssignmentDataModel&) const = default;
    ORVANE_MEMBERS(ClanAssignmentDataModel, (), id, clan, player, isOwner, isFirstClan, joinedAt, playerProfile, type,
                   weeklyHelps)
};

// The record for a single request and for the list by clan. PlayerRequestDataModel has the same
// four texts and adds the requester's profile.
struct ClanRequestDataModel {
    std::string id;
    std::string clan;
    std::string requester;
    std::string type;

    bool operator==(const ClanRequestDataModel&) const = default;
    ORVANE_MEMBERS(ClanRequestDataModel, (), id, clan, requester, type)
};

// Has the fields of PlayerProfileModel, but a ToString in place of ==. Since
// PlayerRequestDataModel holds this type, a defaulted == there would be deleted until this one has
// its own.
struct RequesterProfileDataModel {
    JsonValue data;
    bool flagged = false;

    std::string ToString() const;
    ORVANE_MEMBERS(RequesterProfileDataModel, (), data, flagged)
};

/// A request to join, as it is listed for the player who made it.
struct PlayerRequestDataModel : HyphenatedRecord {
    std::string clan;
    std::string id;
    std::string requester;
    std::optional<RequesterProfileDataModel> requesterProfile;
    std::string type;

    // The caller need not check for a missing profile or null data first: both are written as
    // empty text.
    std::string ToString() const;
    ORVANE_MEMBERS(PlayerRequestDataModel, (), clan, id, requester, requesterProfile, type)
};

// The body both for creating a clan and for updating one. It has no id, so UpdateClan takes the id
// as a separate argument and puts it into the path.
struct ClanPostModel : HyphenatedRecord {
    // The general JSON:API media type, unlike that of PostGiftRequestModel, which is specific to
    // clans.
    static constexpr const char* ContentType = "application/vnd.api+json";

    // Has to be declared, since the constructor below suppresses the implicit one. A model made
    // this way has its texts and requireApproval absent.
    ClanPostModel() = default;
    explicit ClanPostModel(const ClanDataModel& clan);

    std::optional<std::string> name;
    std::optional<std::string> description;
    std::optional<std::string> language;
    std::optional<std::string> locale;
    std::optional<std::string> image;
    std::optional<bool> requireApproval;
    // Has no absent state, unlike its neighbours: it is 0 until set, or the clan's own level when
    // copied from a ClanDataModel.
    int minimumLevel = 0;
    ORVANE_MEMBERS(ClanPostModel, (), name, description, language, locale, image, requireApproval, minimumLevel)
};

struct ClanModel : BaseResponse<ClanModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.clans.clan.v1+json";

    std::optional<ClanDataModel> data;
    ORVANE_MEMBERS(ClanModel, (), data)
};

struct ClanListModel : BaseResponse<ClanListModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.clans.clan-list.v1+json";

    // The entries are whole ClanModel envelopes, not bare records as in the other lists, so each
    // has a data that may be empty. ClansIn unwraps them.
    std::vector<ClanModel> data;
    ORVANE_MEMBERS(ClanListModel, (), data)
};

struct ClanAssignmentModel : BaseResponse<ClanAssignmentModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.clans.clan-assignment.v1+json";

    std::optional<ClanAssignmentDataModel> data;
    ORVANE_MEMBERS(ClanAssignmentModel, (), data)
};

struct ClanAssignmentListModel : BaseResponse<ClanAssignmentListModel>, HyphenatedRecord {
    // Version 2, while the single assignment is at version 1: the two headers do not move
    // together.
    static constexpr const char* AcceptHeader = "application/vnd.veskar.clans.clan-assignment-list.v2+json";

    std::vector<ClanAssignmentDataModel> data;
    ORVANE_MEMBERS(ClanAssignmentListModel, (), data)
};

struct ClanRequestModel : BaseResponse<ClanRequestModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.clans.clan-request.v1+json";

    std::optional<ClanRequestDataModel> data;
    ORVANE_MEMBERS(ClanRequestModel, (), data)
};

struct ClanRequestListModel : BaseResponse<ClanRequestListModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.clans.clan-request-list.v1+json";

    std::vector<ClanRequestDataModel> data;
    ORVANE_MEMBERS(ClanRequestListModel, (), data)
};

// Not interchangeable with ClanRequestListModel: its entries can carry the requester's profile.
struct ClanRequestsByPlayerModel : BaseResponse<ClanRequestsByPlayerModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.clans.player-request-list.v1+json";

    std::vector<PlayerRequestDataModel> data;
    ORVANE_MEMBERS(ClanRequestsByPlayerModel, (), data)
};

// Spelled with underscores and not a HyphenatedRecord, unlike the answer's
// GetGiftRequestAttributesModel, which has giftData for gift_data.
struct PostGiftRequestAttributesModel {
    int max_contributors = 0;
    JsonValue gift_data;
    ORVANE_MEMBERS(PostGiftRequestAttributesModel, (), max_contributors, gift_data)
};

struct PostGiftRequestDataModel {
    // Empty at first, as is data in PostGiftRequestModel. Fill data, then attributes, and only
    // then set max_contributors, for example to 5; reaching through an empty optional is undefined
    // behaviour.
    std::optional<PostGiftRequestAttributesModel> attributes;
    ORVANE_MEMBERS(PostGiftRequestDataModel, (), attributes)
};

struct PostGiftRequestModel {
    static constexpr const char* ContentType = "application/vnd.veskar.clans.clan-gift-request.v2+json";

    std::optional<PostGiftRequestDataModel> data;
    ORVANE_MEMBERS(PostGiftRequestModel, (), data)
};

struct GetGiftRequestAttributesModel : HyphenatedRecord {
    std::string clanId;
    // Carried beside contributors and not computed from it; nothing here keeps the count equal to
    // the length of the list.
    int contributorCount = 0;
    std::vector<std::string> contributors;
    std::uint64_t createdAt = 0;
    JsonValue giftData;
    std::string playerId;  // who asks
    ORVANE_MEMBERS(GetGiftRequestAttributesModel, (), clanId, contributorCount, contributors, createdAt, giftData,
                   playerId)
};

struct GetGiftRequestDataModel : HyphenatedRecord {
    std::optional<GetGiftRequestAttributesModel> attributes;
    std::string id;
    std::string type;
    // Links of this one gift request; the envelope around it has its own.
    std::vector<GenericLink> links;
    ORVANE_MEMBERS(GetGiftRequestDataModel, (), attributes, id, type, links)
};

struct GetGiftRequestModel : BaseResponse<GetGiftRequestModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.clans.clan-gift-request.v2+json";

    std::optional<GetGiftRequestDataModel> data;
    // Lies beside data, so a caller who was given data alone would lose it.
    std::vector<GenericLink> links;
    ORVANE_MEMBERS(GetGiftRequestModel, (), data, links)
};

struct GetListOfGiftRequestsModel : BaseResponse<GetListOfGiftRequestsModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.clans.clan-gift-request-list.v2+json";

    // Bare records, which need no unwrapping as clans do, though the attributes of an entry may
    // still be empty.
    std::vector<GetGiftRequestDataModel> data;
    std::vector<GenericLink> links;
    ORVANE_MEMBERS(GetListOfGiftRequestsModel, (), data, links)
};

}  // namespace Veskar::GameManager::DataModel::Clans
