/*
 * Plain data that the content engine's service reads from the server's answers, and one body that
 * it sends. Each list answer nests the model of a single item, and the matching single answer
 * inherits that model, so an item has the same fields whichever way it was fetched. `AcceptHeader`
 * is what the service asks for by default when it follows a link to that type.
 * `PutEventTerminatedRequest` goes the other way: the service fills it and turns it into JSON.
 */
#pragma once

// The goals, rewards and tiers of a live event, and the word that it has ended.

#include "engine/base/OrderedMap.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/StrictRecord.h"

namespace Veskar::GameManager {

// Goals and rewards share this model. Keys and values are both text, so a reader that needs a
// number from `data` has to parse it.
struct RulesDataModel : StrictRecord {
    OrderedMap<std::string, std::string> data;
    std::string comparator;
    ORVANE_MEMBERS(RulesDataModel, (), data, comparator)
};

struct EventGoalsResponse : BaseResponse<EventGoalsResponse>, StrictHyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.events.goals.full.v1+json";

    struct GoalsModel : StrictRecord {
        std::vector<RulesDataModel> rules;
        std::string name;
        std::vector<GenericLink> links;
        ORVANE_MEMBERS(GoalsModel, (), rules, name, links)
    };

    std::vector<GoalsModel> eventGoals;
    std::vector<GenericLink> links;
    ORVANE_MEMBERS(EventGoalsResponse, (), eventGoals, links)
};

struct EventGoalResponse : BaseResponse<EventGoalResponse>, EventGoalsResponse::GoalsModel {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.events.goal.v1+json";

    // Names the base in place of its fields, so a field added to `GoalsModel` is listed there and
    // not here.
    ORVANE_MEMBERS(EventGoalResponse, (GoalsModel))
};

struct EventRewardsResponse : BaseResponse<EventRewardsResponse>, StrictHyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.events.rewards.full.v1+json";

    struct RewardsModel : StrictHyphenatedRecord {
        std::vector<RulesDataModel> rules;
        std::vector<OrderedMap<std::string, std::string>> credit;
        std::string type;
        std::string name;
        std::vector<GenericLink> links;
        ORVANE_MEMBERS(RewardsModel, (), rules, credit, type, name, links)
    };

    std::vector<GenericLink> links;
    std::vector<RewardsModel> eventRewards;
    ORVANE_MEMBERS(EventRewardsResponse, (), links, eventRewards)
};

struct EventRewardResponse : BaseResponse<EventRewardResponse>, EventRewardsResponse::RewardsModel {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.events.reward.v1+json";

    // Stands beside the inherited `type` and does not replace it: the list answer carries only
    // `type`.
    std::string rewardType;
    ORVANE_MEMBERS(EventRewardResponse, (RewardsModel), rewardType)
};

struct EventTiersResponse : BaseResponse<EventTiersResponse>, StrictHyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.events.tier-list.v1+json";

    struct TiersModel : StrictRecord {
        OrderedMap<std::string, std::string> attributes;
        std::vector<GenericLink> links;
        ORVANE_MEMBERS(TiersModel, (), attributes, links)
    };

    std::vector<GenericLink> links;
    std::vector<TiersModel> eventTiers;
    ORVANE_MEMBERS(EventTiersResponse, (), links, eventTiers)
};

struct EventTierResponse : BaseResponse<EventTierResponse>, EventTiersResponse::TiersModel {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.events.tier.v1+json";

    ORVANE_MEMBERS(EventTierResponse, (TiersModel))
};

struct PutEventTerminatedRequest {
    static constexpr const char* ContentType = "application/vnd.veskar.event.completion.results.v1+json";

    // Text in a fixed form, not a `DateTime`: the service formats it before it fills this body.
    std::string terminatedAt;
    bool hasCompletedEvent = false;

    bool operator==(const PutEventTerminatedRequest&) const = default;
    ORVANE_MEMBERS(PutEventTerminatedRequest, (), terminatedAt, hasCompletedEvent)
};

}  // namespace Veskar::GameManager
