#include "qa/overlays/QAPositionViewer.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"

namespace Veskar::Mirel::Game::QA {

void QAPositionViewer::OnFrame() {
    if (!_parentObject) return;
    const Vector3 position = _parentObject->GetTransform().Position();
    _text->SetText(Format("X:{0}\nY:{1}\nZ:{2}\nSpeed:{3}", position.x, position.y, position.z, _currentSpeed));

    _time += Clock::FrameTime();
    if (_time < _interpolationPeriod) return;
    _time = 0;
    _currentSpeed = Distance(position.WithY(0), _lastSample) / _interpolationPeriod;
    _lastSample = position.WithY(0);
}

}  // namespace Veskar::Mirel::Game::QA
