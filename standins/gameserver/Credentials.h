#pragma once

#include <string>
#include <string_view>

#include "engine/base/Orvane.h"

namespace Veskar::StandIns::Credentials {

/// 32 hexadecimal digits that nobody can guess. They do not draw on the run's seed.
std::string NewSecret();
/// SHA-256, in hexadecimal digits.
std::string DigestOf(std::string_view secret);
/// Empty for what is not Base64.
std::string FromBase64(std::string_view text);

}  // namespace Veskar::StandIns::Credentials
