#include "engine/render/VirtualCamera.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/render/InPlay.h"
#include "engine/scene/Transform.h"

namespace Orvane {
namespace {

constexpr int k_stepsPerStretch = 16;

}  // namespace

void CameraPath::SetWaypoints(std::vector<Vector3> waypoints) {
    _waypoints = std::move(waypoints);
    _distances.clear();
}

void CameraPath::SetWaypoint(std::size_t index, Vector3 position) {
    if (index >= _waypoints.size()) throw ArgumentOutOfRangeError("index");
    _waypoints[index] = position;
    _distances.clear();
}

Vector3 CameraPath::LocalPoint(float place) const {
    const int last = static_cast<int>(_waypoints.size()) - 1;
    const int stretch = Clamp(FloorToInt(place), 0, last - 1);
    const auto waypoint = [&](int offset) { return _waypoints[Clamp(stretch + offset, 0, last)]; };

    // A Catmull-Rom curve, written as a cubic Bézier.
    const Vector3 from = waypoint(0), to = waypoint(1);
    const Vector3 leaving = from + (to - waypoint(-1)) / 6, arriving = to - (waypoint(2) - from) / 6;
    const float done = place - stretch, left = 1 - done;
    return from * (left * left * left) + leaving * (3 * left * left * done) + arriving * (3 * left * done * done) +
           to * (done * done * done);
}

Vector3 CameraPath::PositionAt(float share) const {
    if (_waypoints.size() < 2) return GetTransform().PointToWorld(_waypoints.empty() ? Vector3{} : _waypoints[0]);

    const auto pointAtStep = [&](float step) { return LocalPoint(step / k_stepsPerStretch); };
    if (_distances.empty()) {
        _distances.push_back(0);
        for (std::size_t step = 1; step <= (_waypoints.size() - 1) * k_stepsPerStretch; ++step)
            _distances.push_back(_distances.back() + Distance(pointAtStep(step - 1), pointAtStep(step)));
    }
    const float distance = Clamp01(share) * _distances.back();
    const auto after = std::lower_bound(_distances.begin() + 1, _distances.end() - 1, distance);
    const float step = after - 1 - _distances.begin() + InverseLerp(after[-1], *after, distance);
    return GetTransform().PointToWorld(pointAtStep(step));
}

Vector3 VirtualCamera::EyePosition() const {
    return Path ? Path->PositionAt(PathPosition) : GetTransform().Position();
}

void VirtualCamera::OnPlayChanged(bool isInPlay) {
    InPlay<VirtualCamera>::Set(this, isInPlay);
}

}  // namespace Orvane
