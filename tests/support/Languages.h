#pragma once

#include <string>
#include <vector>

namespace Veskar {

/// All that the game speaks, as phones name them, English first.
inline const std::vector<std::string> AllLanguages = {"en-US", "fr", "it", "de",      "es",      "es-419", "pt-BR",
                                                      "ru",    "ko", "ja", "zh-Hans", "zh-Hant", "ar"};

/// Those whose texts are the hardest to fit, for tests that take their time. `LANGUAGES=fr,ko` puts others in their
/// place.
std::vector<std::string> DemandingLanguages();

/// Gives the world the shipped languages and fonts, on a device with these locales: "de", "nl-NL,pt-PT".
void Speak(const std::string& locales);

}  // namespace Veskar
