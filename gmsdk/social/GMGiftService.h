/*
 * Defines the JSON records for listing, creating and collecting gifts, and the service that sends
 * the requests. A creation goes out as GiftCreateAssignmentsModel, and its answer tells the
 * recipients that were not found apart from the gifts that were made. In the list answer an
 * assignment may hold a sender, and the sender a profile. Callers can work through the
 * IGMGiftService interface, which GMGiftService implements. The media types are constants of the
 * records, beside the fields whose format they name.
 */
#pragma once

// Gifts from one player to others. What a gift holds is the game's own.

#include "engine/base/OrderedMap.h"
#include "engine/json/JsonValue.h"
#include "gmsdk/social/SocialContext.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/WireRecord.h"

namespace Veskar::GameManager::DataModel {

struct GiftCreateAssignmentsModel {
    // Equal to the type that GiftAssignmentsCreatedResponse accepts, while the list is asked for
    // as v3. Each is a constant of its own, so changing one version leaves the others as they are.
    static constexpr const char* ContentType = "application/vnd.veskar.gifts.assigned-list.v2+json";

    std::vector<std::string> recipients;
    std::string platform;
    JsonValue payload;

    // Recipients are compared as a vector, so {"a", "b"} and {"b", "a"} are not equal.
    bool operator==(const GiftCreateAssignmentsModel&) const = default;
    ORVANE_MEMBERS(GiftCreateAssignmentsModel, (), recipients, platform, payload)
};

}  // namespace Veskar::GameManager::DataModel

namespace Veskar::GameManager::ResponseTypes {

struct GiftAssignmentsListResponse : BaseResponse<GiftAssignmentsListResponse>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.gifts.assigned-list.v3+json";

    struct SenderProfileDataModel {
        std::string player_id;
        std::optional<std::string> clan_id;
        std::optional<std::string> clan_name;
        JsonValue data;
        ORVANE_MEMBERS(SenderProfileDataModel, (), player_id, clan_id, clan_name, data)
    };

    struct GiftSenderDataModel {
        std::string id;
        // May be unset even when the sender is there, so check both levels before reading
        // player_id. The clan fields inside are optional again.
        std::optional<SenderProfileDataModel> profile;
        ORVANE_MEMBERS(GiftSenderDataModel, (), id, profile)
    };

    struct GiftAssignmentDataModel {
        std::string id;
        bool collected = false;
        std::optional<GiftSenderDataModel> sender;
        JsonValue gift_data;  // an object, or null
        std::vector<GenericLink> links;

        static void Describe(RulesOf<GiftAssignmentDataModel>& rules);
        ORVANE_MEMBERS(GiftAssignmentDataModel, (), id, collected, sender, gift_data, links)
    };

    std::vector<GiftAssignmentDataModel> assigned;
    ORVANE_MEMBERS(GiftAssignmentsListResponse, (), assigned)
};

struct GiftAssignmentsCreatedResponse : BaseResponse<GiftAssignmentsCreatedResponse>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.gifts.assigned-list.v2+json";

    // A nested struct does not inherit the bases of the one around it, so HyphenatedRecord has to
    // be named again here.
    struct CreatedGiftAssignmentDataModel : HyphenatedRecord {
        std::string id;
        std::string playerId;
        bool collected = false;
        // A map of strings, while the list answer has a vector of GenericLink; code that reads one
        // does not fit the other.
        OrderedMap<std::string, std::string> links;
        ORVANE_MEMBERS(CreatedGiftAssignmentDataModel, (), id, playerId, collected, links)
    };

    std::vector<std::string> notFound;  // recipients
    std::vector<CreatedGiftAssignmentDataModel> gifts;
    ORVANE_MEMBERS(GiftAssignmentsCreatedResponse, (), notFound, gifts)
};

// Adds no fields, so the outcome is read from what the base carries.
struct GiftCollectedResponse : BaseResponse<GiftCollectedResponse> {
    static constexpr const char* AcceptHeader = "application/json";

    ORVANE_MEMBERS(GiftCollectedResponse, ())
};

}  // namespace Veskar::GameManager::ResponseTypes

namespace Veskar::GameManager::Gifts {

struct IGMGiftService {
    // Lets an implementation be deleted through a pointer to the interface.
    virtual ~IGMGiftService() = default;

    /// Those addressed to the player.
    virtual Task<ResponseTypes::GiftAssignmentsListResponse> GetGiftAssignments() = 0;
    virtual Task<ResponseTypes::GiftCollectedResponse> DeleteGiftAssignment(const std::string& uuid) = 0;
    virtual Task<ResponseTypes::GiftAssignmentsCreatedResponse> CreateGiftAssignments(
        const std::string& platform, const std::vector<std::string>& recipients, const JsonValue& payload) = 0;
};

class GMGiftService final : public IGMGiftService {
public:
    explicit GMGiftService(SocialContext context) : _context(context) {}

    Task<ResponseTypes::GiftAssignmentsListResponse> GetGiftAssignments() override;
    Task<ResponseTypes::GiftCollectedResponse> DeleteGiftAssignment(const std::string& uuid) override;
    Task<ResponseTypes::GiftAssignmentsCreatedResponse> CreateGiftAssignments(
        const std::string& platform, const std::vector<std::string>& recipients, const JsonValue& payload) override;

private:
    SocialContext _context;
};

}  // namespace Veskar::GameManager::Gifts
