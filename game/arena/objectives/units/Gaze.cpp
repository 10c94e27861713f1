/*
 * Turns an eye each frame towards the first target on the hero's layer.
 */
#include "game/arena/objectives/units/Gaze.h"

#include "engine/assets/Assets.h"
#include "game/common/actors/TargetContainerData.h"

namespace Veskar::Mirel::Game::Components::Objectives {

void Gaze::OnWake() {
    _targets = Assets::Load<TargetContainerData>(TargetContainerData::ResourcePath);
    _heroLayer = LayerMask::Named({"Player"});
}

void Gaze::OnFrame() {
    const TargetContainerData::Targets& heroes = _targets->Find(_heroLayer);
    // Without a hero the eye keeps its last rotation.
    if (heroes.empty() || !heroes.front()) return;

    // The length of 1 bounds the angles: a hero straight along x gives (1, 0, 0), so 35 degrees of
    // yaw and no pitch.
    const Vector3 way = (heroes.front()->GetPosition() - GetTransform().Position()).Normalised();
    GetTransform().SetLocalRotation(Quaternion::Euler(way.z * _reach.y, -way.x * _reach.x, 0));
}

}  // namespace Veskar::Mirel::Game::Components::Objectives
