#pragma once

// Texts of unknown length and kind, on their way to a tester.

#include <string>
#include <string_view>

namespace Veskar::DebugMenuFramework {

/// At most so many characters, and "…" for the rest. Of what is no text, each byte but plain ASCII becomes a ".".
std::string Readable(std::string_view bytes, std::size_t mostCharacters);

}  // namespace Veskar::DebugMenuFramework
