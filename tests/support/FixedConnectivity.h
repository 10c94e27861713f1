/*
 * Answers the questions about the connection from one flag, and ignores responses, updates and
 * settings, so nothing but the test changes the state.
 */
#pragma once

#include "services/connectivityservice/IConnectivityService.h"

namespace Veskar::Core::ConnectivityService {

/// Online or not, as the test says.
struct FixedConnectivity final : IConnectivityService {
    int ErrorShelfLifeInMilliseconds() const override { return 1; }
    void SetErrorShelfLifeInMilliseconds(int) override {}
    bool ConnectionStatus() const override { return IsOnline; }
    bool IsTimeToAsk() const override { return IsOnline; }
    Reachability NetworkType() const override { return IsOnline ? Reachability::Local : Reachability::None; }
    Event<bool>& OnConnectionStatusChanged() override { return Changed; }
    void InitialiseDebugOverride() override {}
    void ProcessResponse(const CommunicationServices::Http::IHttpRequestBuilder&,
                         const CommunicationServices::Http::IHttpResponse*, int) override {}
    void HandleUpdate(float) override {}

    // Setting this does not raise `Changed`. A test whose code listens for the event must raise it
    // as well.
    bool IsOnline = true;
    Event<bool> Changed;
};

}  // namespace Veskar::Core::ConnectivityService
