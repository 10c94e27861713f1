/*
 * Registers the settings asset and the two popup components with the type registry, and names the
 * parts a consent popup needs.
 */
#include "player/consent/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "player/consent/ConsentManagementService.h"
#include "player/consent/ConsentPopups.h"

namespace Veskar::Framework::Consent {

void RegisterTypes(TypeRegistry& types) {
    types.Add<Core::ConsentManagement::ConsentManagementSettings>();
    types.Add<FMAttBenefitsPopup>();
    types.Add<FMConsentPopup>().Needs({"DownloadSizeText", "DescriptionText"});
}

}  // namespace Veskar::Framework::Consent
