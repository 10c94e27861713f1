/*
 * Sends the three giveaway requests and turns each HTTP status into the status type of that call.
 * One helper builds all the routes, which differ in address, expected errors and body. There is no
 * check of the connection here: status 0 and 401 are both reported as a server that cannot be
 * reached.
 */
#include "gmsdk/endpoints/GmGiveawayService.h"

#include "engine/json/Json.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/ServiceBase.h"

namespace Veskar::GameManager::GiveawayService {
namespace {

struct GiveawayIsRegisteredResponse : BaseResponse<GiveawayIsRegisteredResponse> {
    // Stays 0 when the answer brings no count.
    int tickets = 0;
    ORVANE_MEMBERS(GiveawayIsRegisteredResponse, (), tickets)
};

/// The answer to both writes.
struct GiveawayResponse : BaseResponseWithErrors<GiveawayResponse> {
    // Has no fields of its own: the callers read only the status code and, for a refused
    // registration, the first error.
    ORVANE_MEMBERS(GiveawayResponse, ())
};

/// With a body it is a POST.
RouteDefinition GiveawayRoute(const ServiceBase& base, std::string url, std::vector<int> expectedErrors,
                              std::optional<std::string> body = std::nullopt) {
    // The body decides both the method and the outbound content type, so a write cannot go out as
    // a GET by mistake.
    return base.Route(RouteKeys::Unused, body ? MethodType::POST : MethodType::GET)
        .WithUrl(std::move(url))
        .AddAcceptHeaders({"application/vnd.veskar.giveaways.registration.v1+json"})
        .AddExpectedErrors(std::move(expectedErrors))
        .WithOutboundContentType(body ? "application/vnd.api+json" : "")
        .WithBody(body)
        .Build();
}

// Called for a 422 only. Client code 2002 gives `InvalidEmail`; an answer without an error is read
// as code 0, which matches no case and gives `None`.
GiveawayStatus WhyRefused(const GiveawayResponse& response) {
    const auto* error = response.GetFirstError();
    switch (error ? error->clientCode : 0) {
        case 2001: return GiveawayStatus::AlreadyRegistered;
        case 2002: return GiveawayStatus::InvalidEmail;
        case 2003: return GiveawayStatus::EmailAlreadyRegistered;
        default: return GiveawayStatus::None;
    }
}

}  // namespace

Task<GiveawayStatus> GmGiveawayService::Register(RegisterGiveawayRequest request, std::string url) {
    const auto response = co_await _serviceBase.PerformManagedRoute<GiveawayResponse>(
        GiveawayRoute(_serviceBase, std::move(url), {422, 502}, ToJson(request)));
    // Only 204 counts as success. A 502 is among the expected errors but has no case, so it ends
    // as `None`, like other unlisted codes.
    switch (response.StatusCode) {
        case 0:
        case 401: co_return GiveawayStatus::ServerNotReachable;
        case 204: co_return GiveawayStatus::Success;
        case 422: co_return WhyRefused(response);
        default: co_return GiveawayStatus::None;
    }
}

Task<GiveawayState> GmGiveawayService::GetRegistrationState(std::string url) {
    const auto response = co_await _serviceBase.PerformManagedRoute<GiveawayIsRegisteredResponse>(
        GiveawayRoute(_serviceBase, std::move(url), {404, 502}));
    switch (response.StatusCode) {
        case 0:
        case 401: co_return {GiveawayRegisteredStatus::ServerNotReachable};
        case 200:
        // The count comes from the body: a 200 with 3 tickets gives `Registered` and 3.
        case 204: co_return {GiveawayRegisteredStatus::Registered, response.tickets};
        // Here a 404 is an ordinary answer, namely that the player has not registered, which is
        // why the route expects it.
        case 404: co_return {GiveawayRegisteredStatus::NotRegistered};
        default: co_return {GiveawayRegisteredStatus::None, response.tickets};
    }
}

Task<GiveawaySetTicketsStatus> GmGiveawayService::SetTickets(SetGiveawayTicketsRequest request, std::string url) {
    const auto response = co_await _serviceBase.PerformManagedRoute<GiveawayResponse>(
        GiveawayRoute(_serviceBase, std::move(url), {404, 502}, ToJson(request)));
    switch (response.StatusCode) {
        case 0:
        case 401: co_return GiveawaySetTicketsStatus::ServerNotReachable;
        case 204: co_return GiveawaySetTicketsStatus::Success;
        // Tickets belong to a registration, so this tells the caller to register first. Client
        // codes are not read in this call.
        case 404: co_return GiveawaySetTicketsStatus::NotRegistered;
        default: co_return GiveawaySetTicketsStatus::None;
    }
}

}  // namespace Veskar::GameManager::GiveawayService
