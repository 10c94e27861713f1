#include "gmsdk/social/GMSharedStateService.h"

namespace Veskar::GameManager::SharedState {

namespace {

struct SharedStateCreateRequestModel {
    static constexpr const char* ContentType = "application/vnd.veskar.player-shared-states.state.v1+json";

    std::string channel;
    std::optional<std::string> externalId;
    JsonValue sharedStateData;
    std::optional<std::vector<std::string>> playerLinkExternalIds;
    std::vector<std::string> linkedPlayers;
    ORVANE_MEMBERS(SharedStateCreateRequestModel, (), channel, externalId, sharedStateData, playerLinkExternalIds,
                   linkedPlayers)
};

/// The server takes a whole response, with the members of its envelope last.
struct SharedStateUpdateRequestModel {
    static constexpr const char* ContentType = "application/vnd.veskar.player-shared-states.state.v1+json";

    ResponseTypes::SharedStateResponseData<JsonValue> data;
    bool WasError = false;
    int StatusCode = 0;
    JsonValue ResponseContentType;
    JsonValue ErrorMessage;
    JsonValue Headers;
    ORVANE_MEMBERS(SharedStateUpdateRequestModel, (), data, WasError, StatusCode, ResponseContentType, ErrorMessage,
                   Headers)
};

}  // namespace

SocialCall IGMSharedStateService::CreateCall(const std::string& channel, const std::vector<std::string>& playerIds,
                                             JsonValue data) {
    const SharedStateCreateRequestModel request{
        .channel = channel, .sharedStateData = std::move(data), .linkedPlayers = playerIds};
    return SocialCall{.Method = MethodType::POST, .Path = "/multiplayer/shared-states/states", .ExpectedErrors = {403}}
        .With(request);
}

SocialCall IGMSharedStateService::ListCall(const std::string& channel, int pageOffset, int pageLimit) {
    return {.Path = Format("/multiplayer/shared-states/states?channel={0}&page[offset]={1}&page[limit]={2}", channel,
                           pageOffset, pageLimit),
            .ExpectedErrors = {403}};
}

SocialCall IGMSharedStateService::UpdateCall(const std::string& stateId, JsonValue data) {
    SharedStateUpdateRequestModel request;
    request.data.attributes.emplace().sharedStateData = std::move(data);
    return SocialCall{.Method = MethodType::PATCH,
                      .Path = PathOf("/multiplayer/shared-states/states/{0}", stateId),
                      .ExpectedErrors = {403, 404}}
        .With(request);
}

Task<std::optional<SimpleResponse>> GMSharedStateService::DeleteSharedState(const std::string& stateId) {
    return CallIfOnline<SimpleResponse>(_context, {.Method = MethodType::DELETE,
                                                   .Path = PathOf("/multiplayer/shared-states/states/{0}", stateId),
                                                   .ExpectedErrors = {403, 404}});
}

}  // namespace Veskar::GameManager::SharedState
