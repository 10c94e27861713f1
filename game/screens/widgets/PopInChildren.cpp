#include "game/screens/widgets/PopInChildren.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Maths.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr float k_popSeconds = 0.15f;
constexpr float k_secondsApart = 0.06f;
constexpr float k_latestPop = 8 * k_secondsApart;

}  // namespace

void PopInChildren::OnEnabled() {
    _elapsed = -_delay;
    ShowPose();
}

void PopInChildren::OnFrame() {
    if (_elapsed > k_latestPop + k_popSeconds) return;
    _elapsed += Clock::UnscaledFrameTime();
    ShowPose();
}

void PopInChildren::ShowPose() {
    float start = 0;
    for (SceneObject* child : GetObject().Children()) {
        const float toGo = 1 - Clamp01((_elapsed - start) / k_popSeconds);
        child->GetTransform().SetLocalScale(Vector3::One() * (1 - Square(toGo)));
        if (child->IsActive()) start = std::min(start + k_secondsApart, k_latestPop);
    }
}

}  // namespace Veskar::Mirel::Game
