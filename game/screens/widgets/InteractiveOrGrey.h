#pragma once

#include "framework/flow/IFlowInput.h"

namespace Veskar::Mirel::Game {

/// The local state of a button that stays in sight while it cannot be used.
constexpr Framework::Flow::FlowInputState InteractiveOrGrey(bool canBeUsed) {
    return canBeUsed ? Framework::Flow::FlowInputState::Interactive : Framework::Flow::FlowInputState::Grey;
}

}  // namespace Veskar::Mirel::Game
