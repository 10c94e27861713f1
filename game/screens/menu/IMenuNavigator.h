#pragma once

#include <memory>

namespace Veskar::Framework::Flow {
struct IFlowState;
}

namespace Veskar::Mirel::Game {

enum class MenuScreen { Arena, Gear, Merge, Shop, Squad };

/// The screens of the menu lead to each other in circles. Only the navigator knows them all.
struct IMenuNavigator {
    virtual ~IMenuNavigator() = default;

    /// A new state, on no stack.
    virtual std::shared_ptr<Framework::Flow::IFlowState> CreateScreen(MenuScreen screen) = 0;
};

}  // namespace Veskar::Mirel::Game
