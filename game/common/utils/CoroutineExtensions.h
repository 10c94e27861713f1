#pragma once

#include <concepts>
#include <vector>

#include "engine/scene/Component.h"

namespace Veskar::Mirel::Utils {

struct CoroutineExtensions {
    /// Starts them all on the component inside the call. The routine that it returns ends when they all have.
    static Routine WaitAll(Component& component, std::same_as<Routine> auto... routines) {
        return WaitForEach({component.StartRoutine(std::move(routines))...});
    }

private:
    static Routine WaitForEach(std::vector<RoutineHandle> routines) {
        for (const RoutineHandle& routine : routines)
            if (routine.IsRunning()) co_yield routine;
    }
};

}  // namespace Veskar::Mirel::Utils
