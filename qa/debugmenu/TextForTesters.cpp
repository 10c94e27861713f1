#include "qa/debugmenu/TextForTesters.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace Veskar::DebugMenuFramework {

std::string Readable(std::string_view bytes, std::size_t mostCharacters) {
    std::string_view rest = bytes;
    bool isBinary = false;
    for (std::size_t count = 0; !rest.empty() && count < mostCharacters; ++count) {
        const char32_t character = TakeCharacter(rest);
        isBinary |= character == 0xFFFD || (character < ' ' && !IsSpace(static_cast<char>(character)));
    }

    std::string text(bytes.substr(0, bytes.size() - rest.size()));
    if (isBinary)
        std::ranges::replace_if(
            text, [](unsigned char byte) { return byte < ' ' || byte > '~'; }, '.');
    return rest.empty() ? text : text + "…";
}

}  // namespace Veskar::DebugMenuFramework
