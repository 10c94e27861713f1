#pragma once

#include "engine/render/VirtualCamera.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game {

/// Lets a clip zoom the virtual camera of its object, starting from whatever field of view the screen has called for.
class CameraSizeAnimator final : public Component {
public:
    void OnWake() override {
        _virtualCamera = GetComponent<VirtualCamera>();
        _currentFov = _virtualCamera->FieldOfView;
    }
    /// Late, since clips move on after the frame callbacks.
    void OnLateFrame() override {
        _virtualCamera->FieldOfView = _currentFov + OffSetFov + _currentFov * OffSetFovPercentage;
    }

    float OffSetFov = 0;
    float OffSetFovPercentage = 0;  ///< 0.1 is a tenth more

private:
    Ref<VirtualCamera> _virtualCamera;
    float _currentFov = 0;

    ORVANE_MEMBERS(CameraSizeAnimator, (), OffSetFov, OffSetFovPercentage)
};

}  // namespace Veskar::Mirel::Game
