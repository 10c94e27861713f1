#include "game/common/utils/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/common/utils/ChildTransform.h"
#include "game/common/utils/ServicesData.h"

namespace Veskar::Mirel::Game {

void RegisterUtilsTypes(TypeRegistry& types) {
    types.Add<ChildTransform>();
    types.Add<ServicesData>();
}

}  // namespace Veskar::Mirel::Game
