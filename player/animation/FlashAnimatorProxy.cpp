/*
 * Writes the flash amount to the picture's own material when it is set and again in each late
 * frame; without a picture the amount is only kept.
 */
#include "player/animation/FlashAnimatorProxy.h"

#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"

namespace Veskar::Framework::Animation {

void FlashAnimatorProxy::SetFlashAmount(float amount) {
    _flashAmount = amount;
    Show();
}

void FlashAnimatorProxy::Show() const {
    if (Picture* picture = GetComponent<Picture>()) picture->OwnMaterial().FlashAmount = _flashAmount;
}

}  // namespace Veskar::Framework::Animation
