#pragma once

#include "engine/scene/Transform.h"
#include "game/arena/troopers/FollowTransformMoverData.h"
#include "game/common/actors/Updateable.h"

namespace Veskar::Mirel::Game::Squads {

/// Turns the figure of a trooper who has no weapon to aim: by so many degrees a frame, however long that is.
class FollowTransformRotator final : public IUpdateable {
public:
    /// The data lies in an asset.
    FollowTransformRotator(const FollowTransformMoverData& data, Transform& toRotate)
        : _followTransformMoverData(data), _transform(toRotate) {}

    void SetTarget(Transform* target) { _targetTransform = target; }

    void OnUpdate(float) override {
        if (!_targetTransform || !_transform) return;
        const Vector3 way = (_targetTransform->Position() - _transform->Position()).Flat();
        _transform->SetRotation(RotateTowards(_transform->Rotation(), Quaternion::LookRotation(way),
                                              _followTransformMoverData.MaxDegreesDelta));
    }

private:
    const FollowTransformMoverData& _followTransformMoverData;
    Ref<Transform> _transform;
    Ref<Transform> _targetTransform;
};

}  // namespace Veskar::Mirel::Game::Squads
