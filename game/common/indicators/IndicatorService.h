#pragma once

// The indicators of one run. Each is made from the template of its target's type, placed every frame, and destroyed
// when the target is untracked, lies in its pool or is gone.

#include <array>
#include <vector>

#include "engine/base/Ref.h"
#include "game/common/indicators/IIndicatorService.h"

namespace Orvane {
class Camera;
class Rectangle;
}  // namespace Orvane

namespace Veskar::Mirel::Game::Indicator {

class IndicatorService final : public IIndicatorService, public Framework::Service::IUpdateSubscriber {
public:
    /// `indicatorParent` is their area of the screen; they point from `player`.
    IndicatorService(Rectangle& indicatorParent, Camera& camera, Transform& player);

    void UntrackIndicator(const IIndicatorTarget& target) override;
    void Update() override;

private:
    struct Tracked {
        Ref<IIndicatorTarget> Target;
        Ref<IndicatorDisplay> Indicator;
        bool GivesWay = false;  // to all that do not, and to older ones that do
    };

    IndicatorDisplay* Track(IIndicatorTarget& target, Vector3 offset, bool shouldRespectBounds,
                            float maxDistance) override;
    template <class Condition>
    void DestroyWhere(Condition isOver);
    bool IsCovered(const Tracked& tracked) const;

    Ref<Rectangle> _indicatorParent;
    Ref<Camera> _camera;
    Ref<Transform> _player;
    std::array<IndicatorDisplay*, 4> _templates{};  // by type, each loaded when it is first needed
    std::vector<Tracked> _trackedIndicators;
};

}  // namespace Veskar::Mirel::Game::Indicator
