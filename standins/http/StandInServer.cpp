#include "standins/http/StandInServer.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/net/Network.h"
#include "standins/http/Doorway.h"

namespace Orvane {
namespace {

/// Leaves the pattern's named segments in the request when it fits.
bool Fits(const std::string& pattern, ServedRequest& request) {
    const std::vector<std::string> wanted = Split(pattern, '/');
    const std::vector<std::string> given = Split(request.Path, '/');
    const bool isOpenEnded = wanted.back() == "*";
    if (isOpenEnded ? given.size() < wanted.size() : given.size() != wanted.size()) return false;

    std::map<std::string, std::string> named;
    for (size_t i = 0; i < wanted.size() - (isOpenEnded ? 1 : 0); ++i) {
        if (wanted[i].starts_with('{')) {
            named[wanted[i].substr(1, wanted[i].size() - 2)] = DecodeAddressPart(given[i]);
        } else if (wanted[i] != given[i]) {
            return false;
        }
    }
    request.Segments = std::move(named);
    return true;
}

std::string BytesOf(const Answer& answer, const ServedRequest& request) {
    if (answer.Raw) return *answer.Raw;

    WebHeaders headers = answer.Headers;
    if (!answer.ContentType.empty() && !headers.Find("Content-Type")) headers.Set("Content-Type", answer.ContentType);
    headers.Set("Content-Length", std::to_string(answer.ClaimedLength.value_or(answer.Body.size())));
    headers.Set("Connection", "close");

    std::string bytes = "HTTP/1.1 " + std::to_string(answer.Status) + " Answer\r\n";
    for (const auto& [name, value] : headers) bytes += name + ": " + value + "\r\n";
    bytes += "\r\n";
    if (request.Method != "HEAD") bytes += answer.Body.substr(0, answer.CutAfter.value_or(std::string::npos));
    return bytes;
}

}  // namespace

StandInServer::StandInServer(std::string host, Certificate certificate)
    : _host(std::move(host)), _certificate(certificate) {
    const ServerTls tls = IssueCertificate(certificate, _host);
    Network::Settings().TrustedCertificates += tls.Authority;
    _doorway = std::make_unique<Doorway>(tls, [self = Ref(this)](auto peer, ServedRequest request) {
        if (self) self->Take(peer, std::move(request));
    });
    Serve(_host);
}

StandInServer::~StandInServer() = default;

void StandInServer::Serve(const std::string& host) {
    Network::Settings().Hosts[ToLower(host)] = {"127.0.0.1", Port(), _certificate != Certificate::None};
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
    On(std::move(method), std::move(pattern), [answers, given = std::make_shared<size_t>()](const ServedRequest&) {
        return answers.at(std::min((*given)++, answers.size() - 1));
    });
}

void StandInServer::KeepDocuments(std::string pattern, std::string contentType) {
    On("PUT", pattern, [this, contentType](const ServedRequest& request) {
        return Answer{.Body = Store[request.Path] = request.Body, .ContentType = contentType};
    });
    On("GET", pattern, [this, contentType](const ServedRequest& request) {
        if (!Store.contains(request.Path)) return Answer{.Status = 404};
        return Answer{.Body = Store[request.Path], .ContentType = contentType};
    });
    On("DELETE", pattern,
       [this](const ServedRequest& request) { return Answer{.Status = Store.erase(request.Path) > 0 ? 204 : 404}; });
}

void StandInServer::OnSocket(std::string pattern, SocketRoute opened) {
    _routes.insert(_routes.begin(), {"GET", std::move(pattern), {}, std::move(opened)});
}

void StandInServer::Take(const std::shared_ptr<Peer>& peer, ServedRequest request) {
    const auto found = std::ranges::find_if(_routes, [&](const Entry& entry) {
        return (entry.Method == "*" || entry.Method == request.Method) && Fits(entry.Pattern, request);
    });
    _requests.push_back(request);

    // A copy, since a route may add others.
    const std::optional<Entry> route = found == _routes.end() ? std::nullopt : std::optional(*found);
    if (route && !route->Answers) {
        ServedSocket& socket = *_sockets.emplace_back(std::make_unique<ServedSocket>(peer, request));
        if (route->Opened) route->Opened(socket);
        return;
    }

    Answer answer{.Status = 404};
    if (route && !Guarded([&] { answer = route->Answers(request); })) answer = {.Status = 500};
    peer->Send(BytesOf(answer, request), answer.DelaySeconds);
    if (!answer.Stalls) peer->HangUp();
}

}  // namespace Orvane
