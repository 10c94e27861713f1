#pragma once

#include <string_view>

namespace Veskar::Core {

/// Opens a new mail to nobody in the device's mail program. A link cannot be of any length, so of a very long body only
/// the beginning goes.
void OpenMail(std::string_view subject, std::string_view body);
inline constexpr std::size_t LongestMailBody = 30'000;  // bytes

}  // namespace Veskar::Core
