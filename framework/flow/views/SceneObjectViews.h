#pragma once

// Views that show a scene object. They outlive it without harm: with the object gone, every step still completes.

#include "framework/flow/FlowView.h"
#include "framework/flow/views/FlowViewMono.h"

namespace Veskar::Framework::Flow {

/// Finds its inputs on the object and below it, and completes no step by itself.
class FVSceneObjectBase : public FlowView {
public:
    explicit FVSceneObjectBase(SceneObject* sceneObject) : _sceneObject(sceneObject) {}

    std::vector<IFlowInput*> FindEmbeddedInputs() override;
    void Withdraw() override;

protected:
    void SetObjectActive(bool isActive);

    Ref<SceneObject> _sceneObject;
};

/// Switches its object on and off, and completes every step at once.
class FVSceneObjectBasicPresentation : public FVSceneObjectBase {
public:
    using FVSceneObjectBase::FVSceneObjectBase;

protected:
    void StateEntry_Initializing() override;
    void StateEntry_Presenting() override;
    void StateEntry_Interactive() override { SetInputState(FlowInputState::Interactive); }
    void StateExit_Interactive() override { SetInputState(FlowInputState::Unresponsive); }
    void StateEntry_Backgrounding() override;
    void StateEntry_Foregrounding() override;
    void StateEntry_Dismissing() override;

    bool _remainActiveInBackground = false;  ///< stays on screen while other states cover it
};

/// The same over the object of a screen's component, which also names the inputs. The base of the game's views.
class FVMonoBase : public FVSceneObjectBasicPresentation {
public:
    explicit FVMonoBase(IFlowViewMono& fm);

    std::vector<IFlowInput*> FindEmbeddedInputs() override;

protected:
    Ref<IFlowViewMono> _fm;
    Ref<Component> _mono;  ///< the same thing; none when it is no component
};

}  // namespace Veskar::Framework::Flow
