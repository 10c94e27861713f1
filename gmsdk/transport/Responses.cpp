#include "gmsdk/transport/Responses.h"

#include <algorithm>

#include "engine/net/Address.h"
#include "gmsdk/transport/SdkLog.h"
#include "gmsdk/transport/SerialisationUtils.h"
#include "services/secrets/Secrets.h"

namespace Veskar::GameManager {

std::string ResponseOutcome::ErrorForLog() const {
    if (WasUnanswered()) return "The server did not answer";
    const bool isFromServer = StatusCode >= 100 && StatusCode < 600;
    return isFromServer ? BodyForLog(ErrorMessage) : Core::Secrets::TextForLog(ErrorMessage);
}

std::vector<ErrorResponseMessage::Error> ErrorResponseMessage::ErrorsIn(std::string_view body) {
    return SerialisationUtils::TryDeserialize<ErrorResponseMessage>(body).Data.value_or(ErrorResponseMessage()).errors;
}

std::string GenericLink::ToString() const {
    return rel + ": " + AddressForLog(href);
}

void GenericLink::Describe(RulesOf<GenericLink>& rules) {
    rules.Member(&GenericLink::rel).Required();
    rules.Member(&GenericLink::href).Required();
}

const GenericLink* FindLink(const std::vector<GenericLink>& links, std::string_view rel) {
    const auto found = std::ranges::find(links, rel, &GenericLink::rel);
    return found == links.end() ? nullptr : &*found;
}

}  // namespace Veskar::GameManager
