#pragma once

// A game server on loopback, which answers as a test tells it to. Make it after the test's world: it enters its host
// in the table of hosts, so that the game's own https and wss addresses lead here. Routes run on the main thread at
// the start of a frame, and so may use all that the test has.
//
//     StandInServer server;
//     server.On("GET", "/players/{id}", [](const ServedRequest& request) { return Answer{.Body = ...}; });
//     server.Script("POST", "/login", {{.Status = 503}, {.Body = "{}", .CutAfter = 1}, {.Body = "{}"}});
//     server.Spoil(server.RequestCount() + 2, Faults::HangUpAfter());

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/net/Network.h"
#include "engine/net/WebHeaders.h"
#include "standins/http/Certificate.h"
#include "standins/http/ServedSocket.h"

namespace Orvane {

class Doorway;

struct Answer {
    int Status = 200;
    std::string Body;
    std::string ContentType = "application/json";  // empty: none
    WebHeaders Headers;
    bool OpensSocket = false;  // in place of all the rest: the request becomes a websocket

    // Ways to go wrong.
    double DelaySeconds = 0;              // of real time
    std::optional<size_t> CutAfter;       // bytes of the body, after which the server hangs up
    std::optional<size_t> ClaimedLength;  // in place of the true Content-Length
    std::optional<std::string> Raw;       // sent in place of the whole answer
    bool Stalls = false;                  // in place of hanging up, keeps the connection open for good

    static Answer Silence() { return {.Raw = "", .Stalls = true}; }
    static Answer HangUp() { return {.Raw = ""}; }
};

/// Lies over a route, and gives the answer in its place. The server acts only if it calls `route`. See "Faults.h".
using Fault = std::function<Answer(const std::function<Answer()>& route)>;

class StandInServer : public Referable, public IEmbeddedServer {
public:
    using Route = std::function<Answer(const ServedRequest&)>;
    using SocketRoute = std::function<void(ServedSocket&)>;

    explicit StandInServer(std::string host = "api.example.com", Certificate certificate = Certificate::None);
    ~StandInServer() override;

    /// Leads one more host here.
    void Serve(const std::string& host);
    /// Makes its host an embedded one: reached in every build, and in step with the frames of the virtual clock.
    void Embed();
    int Port() const override;
    Pace ServeArrived() override;
    /// "https://api.example.com" + path, and the same with "wss".
    std::string Address(const std::string& path) const { return "https://" + _host + path; }
    std::string SocketAddress(const std::string& path) const { return "wss://" + _host + path; }

    // In a pattern "{name}" stands for one segment, and a closing "*" for all the rest; the method "*" is any.
    // The route that was given last is tried first. Without one the answer is 404.

    template <std::convertible_to<Route> Function>
    void On(std::string method, std::string pattern, Function route) {
        _routes.insert(_routes.begin(), {std::move(method), std::move(pattern), std::move(route)});
    }
    void On(std::string method, std::string pattern, Answer answer);
    /// Gives the answers one after the other, and then the last one for good.
    void Script(std::string method, std::string pattern, std::vector<Answer> answers);
    /// Accepts every websocket. To choose, give its "GET" an ordinary route.
    void OnSocket(std::string pattern, SocketRoute opened = {});

    /// For one request, by its number: the first that the server got is 0.
    void Spoil(size_t number, Fault fault) { _faultsByNumber[number] = std::move(fault); }
    /// For the next requests that fit, so many of them.
    void Spoil(std::string method, std::string pattern, Fault fault, int times = 1);
    /// Drops the faults that are still to come.
    void Heal();

    size_t RequestCount() const { return _requestCount; }
    /// Of those in `Requests`.
    int RequestCount(const std::string& method, const std::string& pattern) const;
    /// All that came, in order, the openings of websockets included.
    const std::vector<ServedRequest>& Requests() const { return _requests; }
    /// All websockets that were accepted, in order.
    const std::vector<std::unique_ptr<ServedSocket>>& Sockets() const { return _sockets; }
    /// Connections that neither side has ended.
    int OpenConnectionCount() const;

    /// Off, `Requests` stays empty and closed `Sockets` are dropped: a server that runs for hours does not grow.
    bool KeepsRequests = true;

private:
    struct Entry {
        std::string Method;
        std::string Pattern;
        Route Answers;
        SocketRoute Opened;
    };

    struct StandingFault {
        std::string Method;
        std::string Pattern;
        Fault Spoils;
        int TimesLeft;
    };
    struct Inbox;

    Pace Take(const std::shared_ptr<Peer>& peer, ServedRequest request);
    bool IsMeantForUs(const ServedRequest& request) const;
    /// Empty when the request is to be left alone.
    Fault TakeFault(size_t number, const ServedRequest& request);

    std::string _host;
    std::set<std::string> _servedHosts{"127.0.0.1", "localhost"};
    Certificate _certificate;
    std::vector<Entry> _routes;
    std::map<size_t, Fault> _faultsByNumber;
    std::vector<StandingFault> _standingFaults;
    size_t _requestCount = 0;
    std::vector<ServedRequest> _requests;
    std::vector<std::unique_ptr<ServedSocket>> _sockets;
    std::unique_ptr<Inbox> _inbox;
    std::unique_ptr<Doorway> _doorway;
};

}  // namespace Orvane
