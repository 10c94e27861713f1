#include "game/economy/energy/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/economy/energy/EnergyData.h"

namespace Veskar::Mirel::Game {

void RegisterEnergyTypes(TypeRegistry& types) {
    types.Add<Energy::EnergyData>();
}

}  // namespace Veskar::Mirel::Game
