#include "gmsdk/linking/Relinking.h"

namespace Veskar::GameManager::Linking {

GetRelinkingPlayersResult GetRelinkingPlayersResult::Error(AuthCopy localAuth, std::string message) {
    return {.localAuth = std::move(localAuth),
            .resultType = ConnectWithSocialResultType::Error,
            .errorMessage = std::move(message)};
}

}  // namespace Veskar::GameManager::Linking
