#pragma once

// Bases for the server's records in which every listed member must be there, and not null. One with an exception
// to that has a `Describe` of its own.

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRules;
}

namespace Veskar::GameManager {

struct StrictRecord {
    static void Describe(TypeRules& rules);
};

struct StrictHyphenatedRecord {
    static void Describe(TypeRules& rules);
};

}  // namespace Veskar::GameManager
