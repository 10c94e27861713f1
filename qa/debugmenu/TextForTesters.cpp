#include "qa/debugmenu/TextForTesters.h"

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/net/Address.h"

namespace Veskar::DebugMenuFramework {

std::string Readable(std::string_view bytes, std::size_t mostCharacters) {
    std::string text;
    for (std::size_t count = 0; !bytes.empty() && count < mostCharacters; ++count) {
        const char32_t character = TakeCharacter(bytes);
        const bool isControl = character < ' ' || (character >= 0x7F && character < 0xA0);
        if (character == '\t' || character == '\r')
            text += ' ';
        else
            AppendCharacter(text, (isControl && character != '\n') || character == 0xFFFD ? '.' : character);
    }
    return bytes.empty() ? text : text + "…";
}

void SendByMail(std::string_view subject, std::string_view body) {
    Device::OpenLink(Format("mailto:?subject={0}&body={1}", EncodeAddressPart(Format("Mirel {0}", subject)),
                            EncodeAddressPart(body.substr(0, LongestMailBody))));
}

}  // namespace Veskar::DebugMenuFramework
