#pragma once

#include <string>

#include "engine/reflect/Members.h"

namespace Veskar::Framework::Flow {

struct IFlowView;

/// From the most responsive to the least. Where two meet, the less responsive one wins.
enum class FlowInputState {
    Interactive,
    Unresponsive,  ///< looks as usual, does nothing
    Grey,
};
ORVANE_ENUM(FlowInputState, Interactive, Unresponsive, Grey)

struct IFlowInput {
    virtual ~IFlowInput() = default;

    virtual std::string Name() const = 0;
    /// What the view allows.
    virtual FlowInputState ParentState() const = 0;
    /// What the screen's own code, or the scene, has set.
    virtual FlowInputState LocalState() const = 0;
    virtual FlowInputState EffectiveState() const = 0;
    virtual IFlowView* ParentView() const = 0;

    virtual void SetParentView(IFlowView* view) = 0;
    /// Binds the widget. Safe to call again.
    virtual void Integrate() = 0;
    virtual void SetParentState(FlowInputState state) = 0;
    virtual void SetLocalState(FlowInputState state) = 0;
    virtual std::string AsString() const = 0;
};

}  // namespace Veskar::Framework::Flow
