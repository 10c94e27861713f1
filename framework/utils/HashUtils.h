#pragma once

#include "engine/base/Text.h"

namespace Veskar::Framework::Utils {

struct HashUtils {
    static std::uint32_t GetStableHashCode(std::string_view text) { return StableHash(text); }
};

}  // namespace Veskar::Framework::Utils
