#pragma once

// Every call of every service goes through here, and ends with a value: whatever goes wrong is an answer whose
// `WasError` is set. A service keeps a `ServiceBase&`, includes this in its .cpp only, and a call is one expression:
//
//     return _serviceBase.PerformManagedRoute<LeagueResponse>(
//         _serviceBase.Route(RouteKeys::GetLeague, MethodType::GET, PathOf("/leagues/{0}", leagueId))
//             .AddAcceptHeaders({LeagueResponse::AcceptHeader})
//             .AddExpectedErrors({404})
//             .Build());
//
// A route that is called by its key is a registered one, and its answer goes into the cache. In all calls an empty
// content type is none. The SDK and its services live until the world ends, which drops the calls that still wait.

#include "engine/reflect/TypeOf.h"
#include "gmsdk/transport/RouteDefinition.h"

namespace Veskar::GameManager {

struct DataStore;
class RouteDispatcher;
class Routes;

class ServiceBase {
public:
    /// Gets the body of a success just before the cache does.
    using BodyHandler = std::function<void(const std::string&)>;

    ServiceBase(RouteDispatcher& routeDispatcher, DataStore& dataStore)
        : _routeDispatcher(routeDispatcher), _dataStore(dataStore) {}

    std::string HttpDomain() const;
    Routes& RouteList() const;
    DataStore& Cache() const { return _dataStore; }

    /// Begins a route as most are: below the server's address, signed with the session's token, and with its Accept
    /// and Content-Type headers. For a link's address, leave out the path and go on with `WithUrl`.
    RouteDefinition::Builder Route(RouteKeys key, MethodType method, const std::string& path = {}) const;

    /// Sends the route, with its Accept header, and reads the answer as `T`. An empty body is an empty `T`.
    template <class T>
    Task<T> PerformManagedRoute(RouteDefinition route) {
        return SaferPerformManagedRoute<T>(std::move(route), true);
    }
    /// Time-out, body and headers are the route's own.
    template <class T>
    Task<T> SaferPerformManagedRoute(RouteDefinition route, bool addAcceptAndContentTypeHeaders) {
        return Perform<T>(CopyOf(std::move(route), addAcceptAndContentTypeHeaders).Build());
    }
    /// The same for a record of any kind, and its envelope, which both outlive the call. After an error the record is
    /// whatever had been read.
    Task<> PerformManagedRouteInto(RouteDefinition route, const TypeInfo& type, void* record,
                                   ResponseEnvelope& envelope) {
        return PerformInto(CopyOf(std::move(route), true).Build(), type, record, envelope);
    }
    /// Replaces the route's time-out and body, and adds to its headers.
    template <class T>
    Task<T> PerformManagedRoute(RouteDefinition route, std::uint32_t timeoutSeconds, std::string outboundContentType,
                                std::optional<std::string> body, const WebHeaders& requestHeaders,
                                bool addAcceptAndContentTypeHeaders) {
        return Perform<T>(CopyOf(std::move(route), addAcceptAndContentTypeHeaders)
                              .WithTimeoutSeconds(timeoutSeconds)
                              .WithOutboundContentType(std::move(outboundContentType))
                              .WithBody(std::move(body))
                              .AddHeaders(requestHeaders)
                              .Build());
    }

    /// Sends a registered route. A body that cannot be read is a success without links, and fills no slot.
    Task<ResponseLinks> PerformManagedRoute(RouteKeys key, std::string outboundContentType = {},
                                            std::optional<std::string> body = {}, WebHeaders requestHeaders = {},
                                            bool addAcceptAndContentTypeHeaders = true, BodyHandler bodyHandler = {});
    /// The same with a record as its body.
    template <HasMemberList Model>
    Task<ResponseLinks> PerformManagedRoute(RouteKeys key, std::string outboundContentType, const Model& model,
                                            WebHeaders requestHeaders = {},
                                            bool addAcceptAndContentTypeHeaders = true) {
        return PerformWithModel(key, std::move(outboundContentType), TypeOf<Model>(), &model, std::move(requestHeaders),
                                addAcceptAndContentTypeHeaders);
    }

    /// For a service that does not send, because the player is offline.
    template <class T>
    static DataResponse<T> BuildDefaultOfflineResponse() {
        return {T(), OfflineError()};
    }
    static ResponseLinks OfflineError();

private:
    RouteDefinition::Builder CopyOf(RouteDefinition route, bool addAcceptAndContentTypeHeaders) const;

    // All the work is in `PerformInto`, so that one more kind of answer costs next to no compile time.
    template <class T>
    Task<T> Perform(RouteDefinition route) {
        T record;
        co_await PerformInto(std::move(route), TypeOf<T>(), &record, record);
        if (record.WasError) co_return T::BuildErrorResponse(record.StatusCode, record.ErrorMessage);
        co_return std::move(record);
    }
    Task<> PerformInto(RouteDefinition route, const TypeInfo& type, void* record, ResponseEnvelope& envelope);
    Task<ResponseLinks> PerformWithModel(RouteKeys key, std::string outboundContentType, const TypeInfo& type,
                                         const void* model, WebHeaders requestHeaders,
                                         bool addAcceptAndContentTypeHeaders);

    RouteDispatcher& _routeDispatcher;
    DataStore& _dataStore;
};

}  // namespace Veskar::GameManager
