#include "engine/animation/AnimationSystem.h"

#include "engine/animation/Animator.h"
#include "engine/base/Global.h"
#include "engine/render/Display.h"

namespace Orvane {

void Animated::KeepBusy() {
    _wasRoused = true;
    if (_isBusy || !IsInPlay()) return;

    _isBusy = true;
    Global<AnimationSystem>()._busy.emplace_back(this);
}

AnimationSystem::AnimationSystem() {
    Display::OnWillDraw().Subscribe(this, &AnimationSystem::PoseForPicture);
}

void AnimationSystem::Update() {
    // Events may start others, which join the list and have their turn in this same pass.
    size_t kept = 0;
    for (size_t index = 0; index < _busy.size(); ++index) {
        Animated* animated = _busy[index].Get();
        if (!animated) continue;

        animated->_wasRoused = false;
        const bool goesOn = animated->IsInPlay() && animated->Advance();
        animated->_isBusy = goesOn || animated->_wasRoused;
        if (animated->_isBusy) _busy[kept++] = _busy[index];
    }
    _busy.resize(kept);
}

void AnimationSystem::AddToPicture(Animator& animator) {
    animator._placeInPicture = _inPicture.size();
    _inPicture.push_back(&animator);
}

void AnimationSystem::RemoveFromPicture(Animator& animator) {
    Animator* last = _inPicture.back();
    last->_placeInPicture = animator._placeInPicture;
    _inPicture[animator._placeInPicture] = last;
    _inPicture.pop_back();
}

void AnimationSystem::PoseForPicture() {
    for (size_t index = 0; index < _inPicture.size(); ++index) _inPicture[index]->Pose(Animator::Channels::LooksOnly);
}

}  // namespace Orvane
