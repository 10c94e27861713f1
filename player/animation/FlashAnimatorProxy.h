#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Framework::Animation {

/// Lets a clip flash the picture of its object, and no other that shares its material: the clip moves
/// "FlashAnimatorProxy.FlashAmount".
class FlashAnimatorProxy : public Component {
public:
    float FlashAmount() const { return _flashAmount; }
    void SetFlashAmount(float amount);

    void OnWake() override { Show(); }
    /// Late, so that what a clip has written is seen in the same frame.
    void OnLateFrame() override { Show(); }

private:
    void Show() const;

    float _flashAmount = 0;

    ORVANE_MEMBERS(FlashAnimatorProxy, (Component), _flashAmount)
};

}  // namespace Veskar::Framework::Animation
