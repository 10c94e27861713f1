/*
 * Chooses the languages that slow tests go through, and replaces the localisation service with one
 * for other device locales.
 */
#include "tests/support/Languages.h"

#include <cstdlib>

#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "player/localisation/LocalisationService.h"
#include "services/files/EncryptedFileSystem.h"

namespace Veskar {

std::vector<std::string> DemandingLanguages() {
    const char* chosen = std::getenv("LANGUAGES");
    // A variable that is set but empty still counts as chosen.
    return Split(chosen ? chosen : "en-US,de,ru,ja,ar", ',');
}

void Speak(const std::string& locales) {
    using Game::Localisation::LocalisationService;
    using Locator = Core::Services::ServiceManager;

    Device::Settings().Languages = Split(locales, ',');
    Locator::Remove<Core::Localisation::LocalisationManager>();
    Locator::Remove<Core::Localisation::LTyplexFontManager>();
    // The old service is destroyed before the new one is built, so no reference to it may be used
    // after this.
    Global<std::optional<LocalisationService>>().emplace(
        std::make_shared<Core::FileManagement::UnencryptedFileSystem>(Device::SaveFolder()),
        std::make_shared<Core::FileManagement::EncryptedFileSystem>(Device::SaveFolder()));
}

}  // namespace Veskar
