#include "game/common/toasts/GroundTint.h"

#include "engine/render/Camera.h"
#include "engine/render/painting/Brush.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr float k_tintReach = 150;  // metres around the camera's foot: more than any view shows

}  // namespace

Bounds GroundTint::WorldBounds() const {
    const Camera* camera = Camera::Main();
    return {camera ? camera->GetView().FromViewport({0.5f, 0.5f, 0}).Flat() : Vector3{}, {k_tintReach, 0, k_tintReach}};
}

void GroundTint::Draw(Brush& brush) const {
    const Vector3 middle = WorldBounds().Centre;
    brush.Spot({middle, Vector3::Right() * k_tintReach, Vector3::Forward() * k_tintReach}, GetPaint());
}

}  // namespace Veskar::Mirel::Game
