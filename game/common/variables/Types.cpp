#include "game/common/variables/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/common/variables/Variables.h"

namespace Veskar::Mirel::Game {

void RegisterVariablesTypes(TypeRegistry& types) {
    types.Add<Variables::FloatVariable>();
    types.Add<Variables::UIntVariable>();
}

}  // namespace Veskar::Mirel::Game
