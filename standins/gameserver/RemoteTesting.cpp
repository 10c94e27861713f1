/*
 * Opens a websocket for each game that brings a good token in its query, and sends a harness's
 * text to all that are open. Tokens are judged by Players, which must outlive the host because the
 * route refers to it.
 */
#include "standins/gameserver/RemoteTesting.h"

#include "engine/base/Text.h"
#include "engine/net/Address.h"

namespace Veskar::StandIns {
namespace {

/// Empty when the query has no such key.
std::string QueryValue(const ServedRequest& request, std::string_view key) {
    // Split before decoding, so an encoded "&" or "=" stays within its value. The first match
    // wins.
    for (const std::string& pair : Split(request.Query, '&')) {
        if (const auto [name, value] = SplitOnce(pair, '='); name == key) return DecodeAddressPart(value);
    }
    return {};
}

}  // namespace

RemoteTesting::RemoteTesting(const Players& players, const std::string& domain) : Host("ws." + domain) {
    Host.Embed();
    Host.KeepsRequests = false;
    Host.On("GET", "/rct", [&players](const ServedRequest& request) {
        try {
            // Called for its refusal; the owner's id is not needed.
            players.OwnerOf(QueryValue(request, "token"), QueryValue(request, "game_code"));
            return Answer{.OpensSocket = true};
        } catch (const Refusal& refusal) {
            return Answer{.Status = refusal.Status};
        }
    });
}

void RemoteTesting::Send(const std::string& text) {
    for (const auto& socket : Host.Sockets()) {
        if (!socket->IsOpen) continue;
        socket->SendText(text);
        socket->AwaitArrival();
    }
}

}  // namespace Veskar::StandIns
