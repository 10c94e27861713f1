/*
 * Looks the text up without parameters, so places such as {0} remain for the caller; an empty text
 * skips the lookup.
 */
#include "player/localisation/Translate.h"

#include "player/localisation/LocalisationManager.h"

namespace Veskar {

std::string Translate(std::string_view english) {
    const auto* manager = Core::Services::ServiceManager::Get<Core::Localisation::LocalisationManager>();
    if (!manager || english.empty()) return std::string(english);
    return manager->TextLocalisationManager.LookupString(english);
}

}  // namespace Veskar
