#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/WorldLabel.h"

namespace Veskar::Mirel::Game::QA {

/// Says where an object is, and how fast it went over the ground in the last period. The first period starts from the
/// middle of the world.
class QAPositionViewer final : public Component {
public:
    void SetParentObject(SceneObject& object) { _parentObject = object; }
    void OnFrame() override;

private:
    Ref<WorldLabel> _text;
    float _interpolationPeriod = 2;  // game seconds

    Ref<SceneObject> _parentObject;
    Vector3 _lastSample;
    float _currentSpeed = 0;
    float _time = 0;

    ORVANE_MEMBERS(QAPositionViewer, (), _text, _interpolationPeriod)
};

}  // namespace Veskar::Mirel::Game::QA
