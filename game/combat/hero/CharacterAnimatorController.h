#pragma once

#include "engine/animation/AnimatorGraph.h"
#include "engine/scene/Component.h"
#include "game/combat/hero/AimAnimator.h"
#include "player/joystick/InputVariable.h"

namespace Orvane {
class Animator;
}

namespace Veskar::Mirel::Game {

/// Tells the animator of the hero's view where he walks and aims, and what befalls him.
class CharacterAnimatorController final : public Component {
public:
    static inline const AnimatorId Running{"IsRunning"};
    static inline const AnimatorId HorizontalInput{"Horizontal_Input"};
    static inline const AnimatorId VerticalInput{"Vertical_Input"};
    static inline const AnimatorId HasReceivedDamage{"HasReceivedDamage"};
    static inline const AnimatorId HasDied{"HasDied"};
    static inline const AnimatorId IsBeamingUp{"IsBeamingUp"};

    void Initialise(Ref<Animator> viewAnimator, IPrimaryWeaponProvider& primaryWeaponProvider);

    void OnHit() { Trigger(HasReceivedDamage); }
    void CharacterDied() { Trigger(HasDied); }
    void CharacterBeamedUp() { Trigger(IsBeamingUp); }

    void OnFrame() override;

private:
    void Trigger(AnimatorId trigger);

    Core::Template::Joystick::InputVariable* _input = nullptr;
    float _tolerance = 0.2f;  // by how much a cosine may miss 1 or -1 and still count as along or against
    Ref<Animator> _animator;
    AimAnimator _aim;

    ORVANE_MEMBERS(CharacterAnimatorController, (), _input, _tolerance)
};

}  // namespace Veskar::Mirel::Game
