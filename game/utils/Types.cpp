#include "game/utils/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "game/utils/ChildTransform.h"
#include "game/utils/ContainerEntity.h"
#include "game/utils/Currency.h"
#include "game/utils/KeyboardInput.h"
#include "game/utils/MultiSelectDropdown.h"
#include "game/utils/RectTransformFill.h"
#include "game/utils/ServicesData.h"
#include "game/utils/SettingsData.h"
#include "game/utils/SpriteSwapToggle.h"

namespace Veskar::Mirel::Game {

void RegisterUtilsTypes(TypeRegistry& types) {
    types.Add<ChildTransform>();
    types.Add<ContainerEntity>();
    types.Add<CurrencyData>();
    types.Add<Input::KeyboardInput>();
    types.Add<Mirel::Utils::MultiSelectEntry>();
    types.Add<Mirel::Utils::RectTransformFill>();
    types.Add<ServicesData>();
    types.Add<SettingsData>();
    types.Add<SpriteSwapToggle>();
}

}  // namespace Veskar::Mirel::Game
