#include "services/http/HeadersForLog.h"

#include "engine/base/Text.h"
#include "services/secrets/Secrets.h"

namespace Veskar::Core::CommunicationServices::Http {

std::string HeaderValueForLog(std::string_view name, std::string_view value) {
    // A location may be relative, and is then not known for an address by its looks.
    return Secrets::ValueForLog(name, EqualsIgnoringCase(name, "Location") ? SplitOnce(value, '?').first : value);
}

std::string HeadersForLog(const WebHeaders& headers) {
    std::string text;
    for (const auto& [name, value] : headers) text += name + ": " + HeaderValueForLog(name, value) + "\n";
    return text;
}

}  // namespace Veskar::Core::CommunicationServices::Http
