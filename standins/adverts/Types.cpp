/*
 * Registers the advert panel with the parts it needs. AdvertPanel uses these three without a null
 * check; its reward note is not listed, since Open tests for it.
 */
#include "standins/adverts/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/Button.h"
#include "standins/adverts/AdvertPanel.h"

namespace Veskar::StandIns {

void RegisterAdvertTypes(TypeRegistry& types) {
    types.Add<AdvertPanel>().Needs({"Seconds", "Progress", "Close"});
}

}  // namespace Veskar::StandIns
