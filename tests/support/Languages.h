#pragma once

#include <string>

namespace Veskar {

/// Gives the world the shipped languages and fonts, on a device with these locales: "de", "nl-NL,pt-PT".
void Speak(const std::string& locales);

}  // namespace Veskar
