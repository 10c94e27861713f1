#include "gmsdk/linking/SocialModels.h"

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/json/Json.h"

namespace Veskar::GameManager::Linking {
namespace {

using enum SocialNetwork;

ArgumentError UnknownNetwork(SocialNetwork network) {
    return {"network", Format("Attempting to sign in with unknown network: {0}", static_cast<int>(network))};
}

}  // namespace

std::string SocialNetworkHelper::SocialNetworkToString(SocialNetwork network) {
    switch (network) {
        case Facebook: return "facebook";
        case AppleID: return "apple";
        case FacebookLimited: return "facebook-limited";
        case PlayGames: return "google";
        case Pelmor: return "pelmor";
    }
    throw ArgumentOutOfRangeError("network", Format("There is no network {0}.", static_cast<int>(network)));
}

SocialLoginModelFactory::Model SocialLoginModelFactory::Create(const std::string& gameCode, const std::string& version,
                                                               const std::string& platform, const SocialAuth& auth,
                                                               SocialNetwork network) {
    const auto common = [&]() -> BaseLoginAsSocialPlayerModel {
        return {{}, gameCode, version, platform, SocialNetworkHelper::SocialNetworkToString(network)};
    };
    switch (network) {
        case Facebook: return LoginAsFacebookPlayerModel{{common(), auth.Token}, auth.Id};
        case AppleID: return LoginAsSocialPlayerModel{common(), auth.Token};
        case FacebookLimited: return LoginAsFacebookLimitedPlayerModel{common(), auth.Id, auth.Token};
        case PlayGames: return LoginAsPlayGamesPlayerModel{common(), auth.Token};
        case Pelmor: return LoginAsPelmorPlayerModel{common(), auth.Token};
    }
    throw UnknownNetwork(network);
}

SocialLinkModelFactory::Model SocialLinkModelFactory::Create(SocialNetwork network, const std::string& id,
                                                             const std::string& token) {
    const SocialLinkModel user{{}, id};
    switch (network) {
        case Facebook:
        case AppleID: return AuthSocialLinkModel{user, token};
        case FacebookLimited: return JwtSocialLinkModel{user, token};
        case PlayGames: return AuthCodeSocialLinkModel{{}, SocialNetworkHelper::SocialNetworkToString(network), token};
        case Pelmor: return JwtSocialLinkModel{{}, token};
    }
    throw UnknownNetwork(network);
}

std::string BodyOf(const SocialLoginModelFactory::Model& model) {
    return std::visit([](const auto& login) { return ToJson(login); }, model);
}

std::string BodyOf(const SocialLinkModelFactory::Model& model) {
    return std::visit([](const auto& link) { return ToJson(link); }, model);
}

}  // namespace Veskar::GameManager::Linking
