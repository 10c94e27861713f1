/*
 * Answers requests on the main thread that were read on the connections' threads. Each one is put
 * in the inbox and a call of `ServeArrived` is posted, which empties the inbox and passes every
 * request to `Take`; that finds the route, lets a fault interfere and queues the answer or opens a
 * websocket. The inbox is where the threads meet and has a mutex. Routes, faults and sockets have
 * none, so they must be touched on the main thread alone.
 */
#include "standins/http/StandInServer.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/Text.h"
#include "engine/net/Address.h"
#include "standins/http/Doorway.h"

namespace Orvane {
namespace {

using Segments = std::map<std::string, std::string>;

/// What the pattern's named segments stand for; none when the request does not fit.
std::optional<Segments> Match(const std::string& method, const std::string& pattern, const ServedRequest& request) {
    if (method != "*" && method != request.Method) return std::nullopt;

    const std::vector<std::string> wanted = Split(pattern, '/');
    const std::vector<std::string> given = Split(request.Path, '/');
    const bool isOpenEnded = wanted.back() == "*";
    if (isOpenEnded ? given.size() < wanted.size() : given.size() != wanted.size()) return std::nullopt;

    Segments named;
    for (size_t i = 0; i < wanted.size() - (isOpenEnded ? 1 : 0); ++i) {
        if (wanted[i].starts_with('{')) {
            // The path was split before decoding, so a percent-encoded slash stays inside its
            // segment. Of "{id}", 4 characters long, the 2 after the brace are the name.
            named[wanted[i].substr(1, wanted[i].size() - 2)] = DecodeAddressPart(given[i]);
        } else if (wanted[i] != given[i]) {
            return std::nullopt;
        }
    }
    return named;
}

std::string BytesOf(const Answer& answer, const ServedRequest& request) {
    // Raw bytes go out as they are, without a status line, headers or any regard to the request's
    // method.
    if (answer.Raw) return *answer.Raw;

    WebHeaders headers = answer.Headers;
    if (!answer.ContentType.empty() && !headers.Find("Content-Type")) headers.Set("Content-Type", answer.ContentType);
    // The length takes no notice of `CutAfter`. A body of 10 bytes cut after 4 is still announced
    // as 10, which is how the client can tell that something is missing.
    headers.Set("Content-Length", std::to_string(answer.ClaimedLength.value_or(answer.Body.size())));
    headers.Set("Connection", "close");

    std::string bytes = "HTTP/1.1 " + std::to_string(answer.Status) + " Answer\r\n";
    for (const auto& [name, value] : headers) bytes += name + ": " + value + "\r\n";
    bytes += "\r\n";
    // A HEAD request gets the length of the body but not the body, as HTTP has it.
    if (request.Method != "HEAD") bytes += answer.Body.substr(0, answer.CutAfter.value_or(std::string::npos));
    return bytes;
}

}  // namespace

/// Where the connections' threads leave their requests for the main thread.
struct StandInServer::Inbox {
    using Arrival = std::pair<std::shared_ptr<Peer>, ServedRequest>;

    void Add(Arrival arrival) {
        const std::scoped_lock lock(_mutex);
        _arrivals.push_back(std::move(arrival));
    }

    std::vector<Arrival> TakeAll() {
        const std::scoped_lock lock(_mutex);
        // The lock is held just for the swap, so routes run without it and connections can go on
        // adding.
        return std::exchange(_arrivals, {});
    }

private:
    std::mutex _mutex;
    std::vector<Arrival> _arrivals;
};

StandInServer::StandInServer(std::string host, Certificate certificate)
    : _host(std::move(host)), _certificate(certificate), _inbox(std::make_unique<Inbox>()) {
    const ServerTls tls = IssueCertificate(certificate, _host);
    Network::Settings().TrustedCertificates += tls.Authority;
    // The handler uses the inbox from the connections' threads, so the inbox must outlive the
    // doorway. The order of the members sees to that: `_doorway` is declared last and therefore
    // destroyed first.
    _doorway = std::make_unique<Doorway>(tls, [&inbox = *_inbox, self = Ref(this)](auto peer, ServedRequest request) {
        inbox.Add({std::move(peer), std::move(request)});
        MainThread::Post([self] {
            if (self) self->ServeArrived();
        });
    });
    // Needs the port, and so the doorway, to exist already.
    Serve(_host);
}

// Defined here because `Inbox` and `Doorway` are incomplete types in the header, and unique_ptr
// must know them to delete them.
StandInServer::~StandInServer() = default;

void StandInServer::Serve(const std::string& host) {
    _servedHosts.insert(ToLower(host));
    Network::Settings().Hosts[ToLower(host)] = {"127.0.0.1", Port(), _certificate != Certificate::None};
}

void StandInServer::Embed() {
    Network::Settings().Hosts.erase(ToLower(_host));
    Network::Settings().EmbeddedHosts[ToLower(_host)] = Ref<IEmbeddedServer>(this);
}

int StandInServer::Port() const {
    return _doorway->Port();
}

int StandInServer::OpenConnectionCount() const {
    return _doorway->OpenConnectionCount();
}

void StandInServer::On(std::string method, std::string pattern, Answer answer) {
    Script(std::move(method), std::move(pattern), {std::move(answer)});
}

void StandInServer::Script(std::string method, std::string pattern, std::vector<Answer> answers) {
    // `Take` copies the route before calling it, so the counter is shared by pointer; a plain one
    // would start anew in each copy. With 3 answers the indices run 0, 1, 2, 2 and so on.
    On(std::move(method), std::move(pattern), [answers, given = std::make_shared<size_t>()](const ServedRequest&) {
        return answers.at(std::min((*given)++, answers.size() - 1));
    });
}

void StandInServer::OnSocket(std::string pattern, SocketRoute opened) {
    On("GET", std::move(pattern), Answer{.OpensSocket = true});
    // `On` puts a new route at the front, so this is the one just added.
    _routes.front().Opened = std::move(opened);
}

void StandInServer::Spoil(std::string method, std::string pattern, Fault fault, int times) {
    _standingFaults.push_back({std::move(method), std::move(pattern), std::move(fault), times});
}

void StandInServer::Heal() {
    _faultsByNumber.clear();
    _standingFaults.clear();
}

int StandInServer::RequestCount(const std::string& method, const std::string& pattern) const {
    const auto fits = [&](const ServedRequest& request) { return Match(method, pattern, request).has_value(); };
    return static_cast<int>(std::ranges::count_if(_requests, fits));
}

IEmbeddedServer::Pace StandInServer::ServeArrived() {
    Pace pace = Pace::Prompt;
    for (auto& [peer, request] : _inbox->TakeAll()) pace = std::max(pace, Take(peer, std::move(request)));
    return pace;
}

/// A web page can reach loopback too, under a name of its own or from a foreign origin. No game is one.
bool StandInServer::IsMeantForUs(const ServedRequest& request) const {
    const std::string host = request.Headers.Find("Host").value_or("");
    // The port is left out and case does not matter: "LocalHost:8080" counts as "localhost".
    return _servedHosts.contains(ToLower(SplitOnce(host, ':').first)) && !request.Headers.Find("Origin");
}

IEmbeddedServer::Pace StandInServer::Take(const std::shared_ptr<Peer>& peer, ServedRequest request) {
    // Such a request merely reports that bytes were thrown away. It gets no answer and no number.
    if (peer->IsDeaf()) return Pace::HeldBack;
    if (!IsMeantForUs(request)) {
        peer->Send(BytesOf({.Status = 403}, request));
        peer->HangUp();
        return Pace::Prompt;
    }
    if (request.Headers.Find("Upgrade") && Network::EmbeddedServerOf({.Host = ToLower(_host)}))
        peer->ReleaseVirtualTime();

    std::optional<Entry> route;  // a copy, since a route may add others
    for (const Entry& entry : _routes) {
        if (std::optional<Segments> segments = Match(entry.Method, entry.Pattern, request)) {
            request.Segments = std::move(*segments);
            route = entry;
            break;
        }
    }
    // Requests turned away above are not counted, so they do not shift the numbers given to
    // `Spoil`.
    const Fault fault = TakeFault(_requestCount++, request);
    if (KeepsRequests) _requests.push_back(request);

    // The route runs only when this is called, which leaves it to a fault whether the server acts.
    const auto act = [&] { return route ? route->Answers(request) : Answer{.Status = 404}; };
    // Stands if the call below ends before it has assigned an answer.
    Answer answer{.Status = 500};
    Guarded([&] { answer = fault ? fault(act) : act(); });
    // The answer decides, not the request: if a fault has replaced it, even an upgrade request
    // gets plain HTTP.
    if (answer.OpensSocket) {
        if (!KeepsRequests) std::erase_if(_sockets, [](const auto& socket) { return !socket->IsOpen; });
        // The constructor switches the peer to a websocket, so whatever `Opened` sends is queued
        // behind the handshake.
        ServedSocket& socket = *_sockets.emplace_back(std::make_unique<ServedSocket>(peer, request));
        if (route && route->Opened) route->Opened(socket);
        return Pace::Prompt;
    }

    peer->Send(BytesOf(answer, request), answer.DelaySeconds);
    if (!answer.Stalls) peer->HangUp();
    return answer.Stalls || answer.DelaySeconds > 0 ? Pace::HeldBack : Pace::Prompt;
}

Fault StandInServer::TakeFault(size_t number, const ServedRequest& request) {
    // Extracting removes the fault, so it strikes once. It goes before the standing faults and
    // uses up none of their times.
    if (auto entry = _faultsByNumber.extract(number)) return std::move(entry.mapped());
    for (StandingFault& fault : _standingFaults) {
        // Spent faults stay in the list and are passed over, so two faults for the same pattern
        // take effect one after the other.
        if (fault.TimesLeft <= 0 || !Match(fault.Method, fault.Pattern, request)) continue;
        --fault.TimesLeft;
        return fault.Spoils;
    }
    return {};
}

}  // namespace Orvane
