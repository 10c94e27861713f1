#include "game/arena/timeline/phases/FlockLane.h"

#include <cmath>
#include <limits>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Clock.h"
#include "game/common/effects/VfxTrigger.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

void FlockLane::Show(Vector3 start, Vector3 direction, std::span<const Vector3> members) {
    const Template* lane = Assets::Load<Template>(TemplatePath);
    const FlockLane* authored = lane ? lane->GetComponent<FlockLane>() : nullptr;
    if (!authored || members.empty() || direction == Vector3{}) return;

    const Vector3 across{direction.z, 0, -direction.x};
    float left = std::numeric_limits<float>::max(), right = -left;
    for (const Vector3 member : members) {
        left = std::min(left, Dot(member - start, across));
        right = std::max(right, Dot(member - start, across));
    }

    const VfxPlacement placement{
        .Position = start.WithY(0), .Rotation = Quaternion::LookRotation(direction), .Seconds = authored->_seconds};
    VfxTrigger::Play(*lane, placement).GetComponent<FlockLane>()->SetEdges(left, right);
}

void FlockLane::SetEdges(float left, float right) {
    _leftLine->SetLocalPosition({left - _margin, 0, 0});
    _rightLine->SetLocalPosition({right + _margin, 0, 0});
    _arrows->SetLocalPosition({(left + right) / 2, 0, 0});
}

void FlockLane::OnFrame() {
    Vector3 position = _arrows->LocalPosition();
    position.z = std::fmod(position.z + _arrowSpeed * Clock::FrameTime(), _arrowSpacing);
    _arrows->SetLocalPosition(position);
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
