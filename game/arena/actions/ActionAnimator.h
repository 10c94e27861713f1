#pragma once

#include "engine/animation/Animator.h"

/// The parameters that the animator of every squad action has.
namespace Veskar::Mirel::Game::ActionAnimator {

inline const AnimatorId Spawn("Spawn");
inline const AnimatorId IsActivated("isActivated");
inline const AnimatorId IsDisposed("isDisposed");

}  // namespace Veskar::Mirel::Game::ActionAnimator
