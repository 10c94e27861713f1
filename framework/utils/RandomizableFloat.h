#pragma once

#include "engine/base/Random.h"
#include "engine/reflect/Members.h"

namespace Veskar::Framework::Utils {

/// An authored number that comes out a little different each time, like the pitch of a sound.
struct RandomizableFloat {
    float baseValue = 1;
    float randValue = 0;  // the most it strays to either side
    ORVANE_MEMBERS(RandomizableFloat, (), baseValue, randValue)

    float Value() const { return randValue == 0 ? baseValue : baseValue + Random::Range(-randValue, randValue); }
};

}  // namespace Veskar::Framework::Utils
