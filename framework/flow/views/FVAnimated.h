#pragma once

#include "framework/flow/views/SceneObjectViews.h"

namespace Veskar::Framework::Flow {

/// What an animated view needs of a component that plays named animation states. The player lives on a higher floor.
class AnimationStatePlayer : public Component {
public:
    /// Plays the state from its start. An unknown name changes nothing.
    virtual void GoToState(std::string_view stateName) = 0;
    virtual bool IsPlaying() const = 0;

    ORVANE_MEMBERS(AnimationStatePlayer, (Component))
};

class FMAnimated : public FlowViewMono {
public:
    Ref<AnimationStatePlayer> AnimationFSMMono;

    ORVANE_MEMBERS(FMAnimated, (FlowViewMono), AnimationFSMMono)
};

/// Plays "Show" while presenting and "Hide" while dismissing. Each step ends with the first update in which nothing
/// plays, so it takes one at least.
class FVAnimated : public FVSceneObjectBasicPresentation {
public:
    explicit FVAnimated(FMAnimated* fmMono);

protected:
    virtual std::string PresentAnimName() const { return "Show"; }
    virtual std::string DismissAnimName() const { return "Hide"; }

    void StateEntry_Presenting() override;
    void StateUpdate_Presenting() override;
    void StateEntry_Dismissing() override;
    void StateUpdate_Dismissing() override;
    void StateExit_Dismissing() override;

    Ref<FMAnimated> _fmMono;

private:
    AnimationStatePlayer* Player() const;
    void CompleteUnlessPlaying(TransitionEnum completion);
};

}  // namespace Veskar::Framework::Flow
