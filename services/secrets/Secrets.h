#pragma once

// What a log may show of headers, properties and bodies. Only the text for the log is masked: what is sent and stored
// stays whole. For addresses there is the engine's `AddressForLog`.

#include <string>
#include <string_view>

#include "engine/base/Orvane.h"

namespace Veskar::Core::Secrets {

inline constexpr std::string_view Mask = "***";

/// "Authorization", "auth-code", and every name that ends in "secret", "token", "password" or "email", in any case.
bool IsSecretName(std::string_view name);

/// The value of a header or property: the mask under a secret name, else as `TextForLog` shows it.
std::string ValueForLog(std::string_view name, std::string_view value);

/// An address loses its query. In JSON the values of secret members are masked at any depth, and so on inside its
/// texts. The JSON may be broken or cut short, as that of a failed exchange often is; the rest stays as written.
std::string TextForLog(std::string_view text);

}  // namespace Veskar::Core::Secrets
