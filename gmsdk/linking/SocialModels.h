#pragma once

// The social networks, and the bodies with which a player logs in through one, or links one.

#include <variant>

#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/WireRecord.h"

namespace Veskar::GameManager::Linking {

enum class SocialNetwork { Facebook, AppleID, FacebookLimited, PlayGames, Pelmor };
ORVANE_ENUM(SocialNetwork, Facebook, AppleID, FacebookLimited, PlayGames, Pelmor)

struct SocialNetworkHelper {
    /// As bodies and paths name it. Throws `ArgumentOutOfRangeError` for a value that is no network.
    static std::string SocialNetworkToString(SocialNetwork network);
};

/// What the network's own sign-in has handed to the game.
struct SocialAuth {
    std::string Id;
    std::string Token;
};

struct BaseLoginAsSocialPlayerModel : HyphenatedRecord {
    static constexpr const char* ContentType = "application/vnd.veskar.players.login.v1+json";

    std::string gameCode;
    std::string version;
    std::string platform;
    std::string socialPlatform;
    ORVANE_MEMBERS(BaseLoginAsSocialPlayerModel, (), gameCode, version, platform, socialPlatform)
};

struct LoginAsSocialPlayerModel : BaseLoginAsSocialPlayerModel {
    std::string authToken;
    ORVANE_MEMBERS(LoginAsSocialPlayerModel, (BaseLoginAsSocialPlayerModel), authToken)
};

struct LoginAsFacebookPlayerModel : LoginAsSocialPlayerModel {
    std::string userId;
    ORVANE_MEMBERS(LoginAsFacebookPlayerModel, (LoginAsSocialPlayerModel), userId)
};

struct LoginAsFacebookLimitedPlayerModel : BaseLoginAsSocialPlayerModel {
    std::string userId;
    std::string jwtToken;
    ORVANE_MEMBERS(LoginAsFacebookLimitedPlayerModel, (BaseLoginAsSocialPlayerModel), userId, jwtToken)
};

struct LoginAsPlayGamesPlayerModel : BaseLoginAsSocialPlayerModel {
    std::string authCode;
    ORVANE_MEMBERS(LoginAsPlayGamesPlayerModel, (BaseLoginAsSocialPlayerModel), authCode)
};

struct LoginAsPelmorPlayerModel : BaseLoginAsSocialPlayerModel {
    std::string jwtToken;
    ORVANE_MEMBERS(LoginAsPelmorPlayerModel, (BaseLoginAsSocialPlayerModel), jwtToken)
};

struct SocialLoginModelFactory {
    using Model = std::variant<LoginAsFacebookPlayerModel, LoginAsSocialPlayerModel, LoginAsFacebookLimitedPlayerModel,
                               LoginAsPlayGamesPlayerModel, LoginAsPelmorPlayerModel>;

    /// Throws `ArgumentError` for a value that is no network.
    static Model Create(const std::string& gameCode, const std::string& version, const std::string& platform,
                        const SocialAuth& auth, SocialNetwork network);
};

struct SocialLinkModel : HyphenatedRecord {
    static constexpr const char* ContentType = "application/vnd.veskar.players.social-link.v2+json";

    std::optional<std::string> userId;

    bool operator==(const SocialLinkModel&) const = default;
    ORVANE_MEMBERS(SocialLinkModel, (), userId)
};

struct AuthSocialLinkModel : SocialLinkModel {
    std::string authToken;
    ORVANE_MEMBERS(AuthSocialLinkModel, (SocialLinkModel), authToken)
};

struct JwtSocialLinkModel : SocialLinkModel {
    std::string jwtToken;
    ORVANE_MEMBERS(JwtSocialLinkModel, (SocialLinkModel), jwtToken)
};

struct AuthCodeSocialLinkModel : SocialLinkModel {
    std::string socialPlatform;
    std::string authCode;
    ORVANE_MEMBERS(AuthCodeSocialLinkModel, (SocialLinkModel), socialPlatform, authCode)
};

struct SocialLinkModelFactory {
    using Model = std::variant<AuthSocialLinkModel, JwtSocialLinkModel, AuthCodeSocialLinkModel>;

    /// Throws `ArgumentError` for a value that is no network.
    static Model Create(SocialNetwork network, const std::string& id, const std::string& token);
};

std::string BodyOf(const SocialLoginModelFactory::Model& model);
std::string BodyOf(const SocialLinkModelFactory::Model& model);

struct SocialNetworkModel : HyphenatedRecord {
    std::optional<std::string> id;
    std::optional<std::string> name;
    bool isLinked = false;
    ORVANE_MEMBERS(SocialNetworkModel, (), id, name, isLinked)
};

struct SocialLinksResponse : BaseResponse<SocialLinksResponse>, HyphenatedRecord {
    static constexpr const char* ContentType = "application/vnd.veskar.players.social-list.v2+json";

    std::vector<SocialNetworkModel> networks;
    ORVANE_MEMBERS(SocialLinksResponse, (), networks)
};

}  // namespace Veskar::GameManager::Linking
