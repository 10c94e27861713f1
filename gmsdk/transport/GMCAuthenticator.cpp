#include "gmsdk/transport/GMCAuthenticator.h"

#include "engine/base/Clock.h"
#include "engine/base/Tasks.h"
#include "gmsdk/transport/Encryption.h"
#include "gmsdk/transport/IGMConfigProvider.h"

namespace Veskar::GameManager {
namespace {

constexpr double k_renewalMarginSeconds = 30;

bool IsMissing(const std::optional<std::string>& credential) {
    return !credential || credential->empty();
}

void Sign(Http::HttpRequest& request, const std::string& authorization, const std::string& gameCode) {
    request.Headers().Set("Authorization", authorization);
    request.Headers().Set("X-Game-Code", gameCode);
}

}  // namespace

void NewSessionMiddleware::PrepareRequest(Http::HttpRequest& request) {
    if (IsMissing(SessionId) || IsMissing(SessionSecret)) {
        throw GMCAuthenticator::MiddlewareException(
            "Attempting to perform new session auth with no sessionId or sessionSecret");
    }
    Sign(request, "Basic " + CreateBasicAuthToken(), GameCode);
}

bool NewSessionMiddleware::Equals(const IHttpMiddleware& other) const {
    const auto* same = dynamic_cast<const NewSessionMiddleware*>(&other);
    return same && SessionId == same->SessionId && SessionSecret == same->SessionSecret && GameCode == same->GameCode;
}

std::string NewSessionMiddleware::CreateBasicAuthToken() const {
    return Utils::ToBase64(SessionId.value_or("") + ":" + SessionSecret.value_or(""));
}

void SessionAuthMiddleware::PrepareRequest(Http::HttpRequest& request) {
    if (IsMissing(SessionToken))
        throw GMCAuthenticator::MiddlewareException("Attempting to perform authenticated request with no SessionToken");
    Sign(request, "Bearer " + *SessionToken, GameCode);
}

bool SessionAuthMiddleware::Equals(const IHttpMiddleware& other) const {
    const auto* same = dynamic_cast<const SessionAuthMiddleware*>(&other);
    return same && SessionToken == same->SessionToken && GameCode == same->GameCode;
}

GMCAuthenticator::GMCAuthenticator(std::function<Task<ResponseType>()> reauthFunc, const IGMConfigProvider& config)
    : ReauthFunc(std::move(reauthFunc)) {
    _newSessionAuth->GameCode = _sessionAuth->GameCode = config.GameCode();
}

Task<> GMCAuthenticator::TriggerReauthIfNecessary(AuthType authType) {
    // The renewal's own request passes, and so does a login: they would wait for themselves.
    if (authType != AuthType::SessionAuth) co_return;
    if (!Renewal.HasEnded() || ShouldRefreshAuth()) co_await TriggerReAuth();
}

Task<ResponseType> GMCAuthenticator::TriggerReAuth() {
    if (Renewal.HasEnded()) Renewal = ReauthFunc ? ReauthFunc() : CompletedTask(ResponseType::NetworkError);
    return Renewal;
}

void GMCAuthenticator::LeavePlayer() {
    _sessionAuth->SessionToken.reset();  // requests under way hold on to this one
    _sessionAuth = std::make_shared<SessionAuthMiddleware>(*_sessionAuth);
    _sessionExpiry = {};
}

bool GMCAuthenticator::ShouldRefreshAuth() const {
    return _sessionExpiry < Clock::UtcNow().AddSeconds(k_renewalMarginSeconds);
}

}  // namespace Veskar::GameManager
