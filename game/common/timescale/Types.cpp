#include "game/common/timescale/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/common/timescale/PauseReasonChanger.h"

namespace Veskar::Mirel::Game::Services {

void RegisterTimeScaleTypes(TypeRegistry& types) {
    types.Add<PauseReasonChanger>()
        .Operation("AddPauseReason", &PauseReasonChanger::AddPauseReason)
        .Operation("RemovePauseReason", &PauseReasonChanger::RemovePauseReason);
}

}  // namespace Veskar::Mirel::Game::Services
