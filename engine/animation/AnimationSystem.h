#pragma once

// Moves clips, animators and timelines on, once a frame, between the frame callbacks and the late ones. It visits only
// those that have something to do.

#include <vector>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {

class Animator;

/// A component that the animation system moves on.
class Animated : public Component {
protected:
    /// From now on `Advance` is called in each frame, until it gives false or the component leaves play.
    void KeepBusy();

private:
    friend class AnimationSystem;
    virtual bool Advance() = 0;

    bool _isBusy = false;
    bool _wasRoused = false;  // since its last `Advance` began
};

class AnimationSystem : public Referable {
public:
    AnimationSystem();

    void Update();

    int BusyCount() const { return static_cast<int>(_busy.size()); }

private:
    friend class Animated;
    friend class Animator;

    void AddToPicture(Animator& animator);
    void RemoveFromPicture(Animator& animator);
    void PoseForPicture();

    std::vector<Ref<Animated>> _busy;
    std::vector<Animator*> _inPicture;  // all animators in play
};

}  // namespace Orvane
