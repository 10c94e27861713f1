#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Mirel::Game {

/// Marks the child of a template that code looks for.
class ChildTransform final : public Component {
    ORVANE_MEMBERS(ChildTransform, ())
};

}  // namespace Veskar::Mirel::Game
