#pragma once

// Texts of unknown length and kind, on their way to a tester.

#include <string>
#include <string_view>

namespace Veskar::DebugMenuFramework {

/// At most so many characters, and "…" for the rest. Of what is no text, each byte but plain ASCII becomes a ".".
std::string Readable(std::string_view bytes, std::size_t mostCharacters);

/// Opens a new mail to nobody, with the game's name before the subject. A link cannot be of any length, so of a very
/// long body only the beginning goes.
void SendByMail(std::string_view subject, std::string_view body);
inline constexpr std::size_t LongestMailBody = 30'000;  // bytes

}  // namespace Veskar::DebugMenuFramework
