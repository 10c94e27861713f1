#pragma once

// What a log may show of headers, properties and bodies. Only the text for the log is masked: what is sent and stored
// stays whole. For addresses there is the engine's `AddressForLog`.

#include <string>
#include <string_view>

#include "engine/base/Orvane.h"

namespace Veskar::Core::Secrets {

inline constexpr std::string_view Mask = "***";

/// Every name that ends in "authorization", "auth-code", "secret", "token", "password", "email", "cookie" or "api-key",
/// in any case, and with or without its hyphens.
bool IsSecretName(std::string_view name);

/// The value of a header or property: the mask under a secret name, else as `TextForLog` shows it.
std::string ValueForLog(std::string_view name, std::string_view value);

/// An address loses its query. In JSON the values of secret members are masked at any depth, and so on inside its
/// texts. The JSON may be broken or cut short, as that of a failed exchange often is; the rest stays as written.
std::string TextForLog(std::string_view text);

/// What travels: JSON as `TextForLog` shows it. Of any other body only the length, for nobody can tell where its
/// secrets stand.
std::string BodyForLog(std::string_view body);

}  // namespace Veskar::Core::Secrets
