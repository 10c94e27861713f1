#pragma once

#include "engine/base/Event.h"
#include "engine/net/Network.h"

namespace Veskar::Core::CommunicationServices::Http {
struct IHttpRequestBuilder;
struct IHttpResponse;
}  // namespace Veskar::Core::CommunicationServices::Http

namespace Veskar::Core::ConnectivityService {

struct IConnectivityService {
    virtual ~IConnectivityService() = default;

    /// For how long a failed exchange means "offline". At least 1.
    virtual int ErrorShelfLifeInMilliseconds() const = 0;
    virtual void SetErrorShelfLifeInMilliseconds(int milliseconds) = 0;

    /// Whether the game is online now. Whatever the player does goes by this.
    virtual bool ConnectionStatus() const = 0;
    /// Whether the game may ask a server of its own accord. While nobody answers, each rest is three times as long as
    /// the one before, up to five minutes. An answer to anybody ends that, as do another network and a return to the
    /// game.
    virtual bool IsTimeToAsk() const = 0;
    virtual Reachability NetworkType() const = 0;
    /// Raised by `HandleUpdate` when `IsTimeToAsk` has flipped, which is true at first.
    virtual Event<bool>& OnConnectionStatusChanged() = 0;

    /// Puts an override that the last session left into force, for this session only. Call it before the first update.
    virtual void InitialiseDebugOverride() = 0;
    /// To be told of every finished exchange. A request that could not be sent is none, and says nothing of the
    /// network. A null response counts as a failed exchange.
    virtual void ProcessResponse(const CommunicationServices::Http::IHttpRequestBuilder& request,
                                 const CommunicationServices::Http::IHttpResponse* latestResponse, int retryCount) = 0;
    virtual void HandleUpdate(float deltaTime) = 0;
};

}  // namespace Veskar::Core::ConnectivityService
