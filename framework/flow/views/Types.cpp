#include "framework/flow/views/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "framework/flow/views/FIButton.h"
#include "framework/flow/views/FIToggle.h"

namespace Veskar::Framework::Flow {

void RegisterTypes(TypeRegistry& types) {
    types.Add<FIButton>();
    types.Add<FIButtonEscapeShortcut>();
    types.Add<FIButtonKeycodeShortcut>();
    types.Add<FIToggle>();
}

}  // namespace Veskar::Framework::Flow
