#pragma once

// The requests of the content engine. Only the index has a fixed path: every other address is a link of an earlier
// answer. Offline, each call ends at once with an error and sends nothing.

#include "engine/base/DateTime.h"
#include "engine/base/Task.h"
#include "gmsdk/contentengine/ContentResponses.h"
#include "gmsdk/contentengine/EventResponses.h"

namespace Veskar::GameManager {

struct IOnlineAuthenticator;
struct RouteDefinition;
enum class RouteKeys;
class ServiceBase;

struct IGmContentEngineService {
    virtual ~IGmContentEngineService() = default;

    virtual Task<ContentEngineResponse> GetContent() = 0;
    /// `eventAcceptHeaders` are the media types of the kinds of event that the game knows; it may be empty.
    virtual Task<EventContentResponse> GetEventContent(std::string url, std::string eventAcceptHeaders) = 0;
    virtual Task<EventRewardsResponse> GetEventRewards(std::string url) = 0;
    virtual Task<EventRewardResponse> GetEventReward(std::string url) = 0;
    virtual Task<EventGoalsResponse> GetEventGoals(std::string url) = 0;
    virtual Task<EventGoalResponse> GetEventGoal(std::string url) = 0;
    virtual Task<EventTiersResponse> GetEventTiers(std::string url) = 0;
    virtual Task<EventTierResponse> GetEventTier(std::string url) = 0;
    virtual Task<EventPlayerDataResponse> GetPlayerData(std::string url) = 0;
    /// `terminatedAt` is UTC. True when the server has taken it.
    virtual Task<bool> PutEventTerminated(DateTime terminatedAt, bool hasCompleted, std::string url) = 0;
    virtual Task<OTAContentResponse> GetOTAContent(std::string url) = 0;
};

class GmContentEngineService final : public IGmContentEngineService {
public:
    GmContentEngineService(ServiceBase& serviceBase, const IOnlineAuthenticator& onlineAuthenticator,
                           const IGMConfigProvider& gameManagerConfig)
        : _serviceBase(serviceBase), _onlineAuthenticator(onlineAuthenticator), _gameManagerConfig(gameManagerConfig) {}

    Task<ContentEngineResponse> GetContent() override;
    Task<EventContentResponse> GetEventContent(std::string url, std::string eventAcceptHeaders) override;
    Task<EventRewardsResponse> GetEventRewards(std::string url) override;
    Task<EventRewardResponse> GetEventReward(std::string url) override;
    Task<EventGoalsResponse> GetEventGoals(std::string url) override;
    Task<EventGoalResponse> GetEventGoal(std::string url) override;
    Task<EventTiersResponse> GetEventTiers(std::string url) override;
    Task<EventTierResponse> GetEventTier(std::string url) override;
    Task<EventPlayerDataResponse> GetPlayerData(std::string url) override;
    Task<bool> PutEventTerminated(DateTime terminatedAt, bool hasCompleted, std::string url) override;
    Task<OTAContentResponse> GetOTAContent(std::string url) override;

private:
    template <class T>
    Task<T> GetLink(RouteKeys key, std::string url, const WebHeaders& headers = {{"Accept", T::AcceptHeader}});
    template <class T>
    Task<T> SendIfOnline(RouteDefinition route);

    ServiceBase& _serviceBase;
    const IOnlineAuthenticator& _onlineAuthenticator;
    const IGMConfigProvider& _gameManagerConfig;
};

}  // namespace Veskar::GameManager
