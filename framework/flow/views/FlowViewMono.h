#pragma once

// A screen is an inactive root object with a `FlowViewMono`, which holds its widgets and makes its view:
//
//     class FMToast : public FlowViewMono {
//     public:
//         Ref<Label> InfoText;
//         std::shared_ptr<IFlowView> GetFlowView() override { return GetOrMakeView<FVToast>(*this); }
//         ORVANE_MEMBERS(FMToast, (FlowViewMono), InfoText)
//     };
//
// The view is asked for, and often filled, before the screen is first shown: none of its components has woken then.

#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"
#include "framework/flow/IFlowView.h"

namespace Orvane {
class Canvas;
}

namespace Veskar::Framework::Flow {

struct IFlowViewMono {
    virtual ~IFlowViewMono() = default;
    virtual std::shared_ptr<IFlowView> GetFlowView() = 0;
    virtual std::vector<IFlowInput*> GetEmbeddedInputs() = 0;
};

/// A view that tells on which canvas it draws, so that a provider can give that a camera.
struct IFlowViewCameraCanvas {
    virtual ~IFlowViewCameraCanvas() = default;
    virtual Canvas* GetCanvas() = 0;
};

class FlowViewMono : public Component, public IFlowViewMono {
public:
    /// All on its object and below it, inactive ones too.
    std::vector<IFlowInput*> GetEmbeddedInputs() override {
        return GetObject().GetComponentsInChildren<IFlowInput>(Include::Inactive);
    }

protected:
    /// Makes the view on the first call, and keeps it.
    template <class View, class... Args>
    std::shared_ptr<IFlowView> GetOrMakeView(Args&&... arguments) {
        if (!_flowView) _flowView = std::make_shared<View>(std::forward<Args>(arguments)...);
        return _flowView;
    }

    std::shared_ptr<IFlowView> _flowView;

    ORVANE_MEMBERS(FlowViewMono, (Component))
};

}  // namespace Veskar::Framework::Flow
