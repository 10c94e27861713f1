#pragma once

// Documents on the server that several players share, each in a channel. Their data is a record `T` of the game's, or
// any `JsonValue`. Offline, a call gives none.

#include "gmsdk/social/SharedStateModels.h"
#include "gmsdk/social/SocialCall.h"

namespace Veskar::GameManager::SharedState {

class IGMSharedStateService {
public:
    virtual ~IGMSharedStateService() = default;

    template <class T>
    Task<std::optional<ResponseTypes::SharedStateResponse<T>>> CreateSharedState(
        const std::string& channel, const std::vector<std::string>& playerIds, const T& data) {
        return CallIfOnline<ResponseTypes::SharedStateResponse<T>>(Context(),
                                                                   CreateCall(channel, playerIds, ToJsonValue(data)));
    }

    /// The channel goes into the query as it is: the caller encodes it.
    template <class T>
    Task<std::optional<ResponseTypes::SharedStateListResponse<T>>> GetSharedStateList(const std::string& channel,
                                                                                      int pageOffset, int pageLimit) {
        return CallIfOnline<ResponseTypes::SharedStateListResponse<T>>(Context(),
                                                                       ListCall(channel, pageOffset, pageLimit));
    }

    template <class T>
    Task<std::optional<ResponseTypes::SharedStateResponse<T>>> UpdateSharedState(const std::string& stateId,
                                                                                 const T& data) {
        return CallIfOnline<ResponseTypes::SharedStateResponse<T>>(Context(), UpdateCall(stateId, ToJsonValue(data)));
    }

    virtual Task<std::optional<SimpleResponse>> DeleteSharedState(const std::string& stateId) = 0;

private:
    virtual SocialContext Context() const = 0;

    static SocialCall CreateCall(const std::string& channel, const std::vector<std::string>& playerIds, JsonValue data);
    static SocialCall ListCall(const std::string& channel, int pageOffset, int pageLimit);
    static SocialCall UpdateCall(const std::string& stateId, JsonValue data);
};

class GMSharedStateService final : public IGMSharedStateService {
public:
    explicit GMSharedStateService(SocialContext context) : _context(context) {}

    Task<std::optional<SimpleResponse>> DeleteSharedState(const std::string& stateId) override;

private:
    SocialContext Context() const override { return _context; }

    SocialContext _context;
};

}  // namespace Veskar::GameManager::SharedState
