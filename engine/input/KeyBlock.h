#pragma once

#include "engine/base/Ref.h"

namespace Orvane {

/// `Global<KeyBlock>()`. For as long as `By` lives no key goes down and nothing is typed. It is for what covers the
/// whole game: that stops presses by lying on top, but keys would pass beneath it. Whoever follows a stick, or what is
/// held already, asks it too.
struct KeyBlock {
    Ref<const Referable> By;
};

}  // namespace Orvane
