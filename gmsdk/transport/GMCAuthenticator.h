#pragma once

// Holds the credentials of a session in memory, signs requests with them, and says when they must be renewed. The
// renewal itself is a function that it is given.

#include <functional>

#include "engine/base/DateTime.h"
#include "engine/base/Task.h"
#include "gmsdk/transport/Responses.h"
#include "services/http/HttpRequest.h"

namespace Veskar::GameManager {

namespace Http = Core::CommunicationServices::Http;

struct IGMConfigProvider;

enum class AuthType { NoAuth, NewSession, SessionAuth };
ORVANE_ENUM(AuthType, NoAuth, NewSession, SessionAuth)

/// Signs the renewal of a session with its id and secret.
struct NewSessionMiddleware final : Http::Middleware::IHttpMiddleware {
    void PrepareRequest(Http::HttpRequest& request) override;
    bool Equals(const IHttpMiddleware& other) const override;
    std::string CreateBasicAuthToken() const;

    std::optional<std::string> SessionId;
    std::optional<std::string> SessionSecret;
    std::string GameCode;
};

/// Signs all other requests with the session's token.
struct SessionAuthMiddleware final : Http::Middleware::IHttpMiddleware {
    void PrepareRequest(Http::HttpRequest& request) override;
    bool Equals(const IHttpMiddleware& other) const override;

    std::optional<std::string> SessionToken;
    std::string GameCode;
};

struct IAuthenticator {
    virtual ~IAuthenticator() = default;

    virtual std::shared_ptr<NewSessionMiddleware> NewSessionAuth() const = 0;
    virtual std::shared_ptr<SessionAuthMiddleware> SessionAuth() const = 0;
    /// Before every send. What bears a token waits for the renewal that is under way, or due. One that fails does not
    /// stop it: the server's answer decides.
    virtual Task<> TriggerReauthIfNecessary(AuthType authType) = 0;
    /// There is never more than one renewal: who asks meanwhile shares its outcome.
    virtual Task<ResponseType> TriggerReAuth() = 0;
};

class GMCAuthenticator final : public IAuthenticator {
public:
    /// A credential is missing, so the request does not leave the device.
    struct MiddlewareException : Orvane::Error {
        using Error::Error;
    };

    /// `reauthFunc` may be empty.
    GMCAuthenticator(std::function<Task<ResponseType>()> reauthFunc, const IGMConfigProvider& config);

    std::shared_ptr<NewSessionMiddleware> NewSessionAuth() const override { return _newSessionAuth; }
    std::shared_ptr<SessionAuthMiddleware> SessionAuth() const override { return _sessionAuth; }
    Task<> TriggerReauthIfNecessary(AuthType authType) override;
    Task<ResponseType> TriggerReAuth() override;

    /// For another player. What the former one has asked for and is still to be sent fails: it must not go out as the
    /// next one's.
    void LeavePlayer();

    /// Whether the token ends within half a minute.
    bool ShouldRefreshAuth() const;

    const std::optional<std::string>& SessionId() const { return _newSessionAuth->SessionId; }
    const std::optional<std::string>& SessionSecret() const { return _newSessionAuth->SessionSecret; }
    const std::optional<std::string>& SessionToken() const { return _sessionAuth->SessionToken; }
    /// In UTC.
    DateTime SessionExpiry() const { return _sessionExpiry; }
    void SetSessionId(std::optional<std::string> id) { _newSessionAuth->SessionId = std::move(id); }
    void SetSessionSecret(std::optional<std::string> secret) { _newSessionAuth->SessionSecret = std::move(secret); }
    void SetSessionToken(std::optional<std::string> token) { _sessionAuth->SessionToken = std::move(token); }
    /// A date without a zone is local time.
    void SetSessionExpiry(DateTime expiry) { _sessionExpiry = expiry.ToUtc(); }

    std::function<Task<ResponseType>()> ReauthFunc;
    /// The last renewal or login, which may still be under way.
    Task<ResponseType> Renewal;

private:
    std::shared_ptr<NewSessionMiddleware> _newSessionAuth = std::make_shared<NewSessionMiddleware>();
    std::shared_ptr<SessionAuthMiddleware> _sessionAuth = std::make_shared<SessionAuthMiddleware>();
    DateTime _sessionExpiry;
};

}  // namespace Veskar::GameManager
