#include "framework/utils/SplineUtils.h"

#include <unordered_set>

#include "engine/base/Global.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Utils {
namespace {

using Logging::LogUtils;

struct RecordedPositions {
    std::unordered_set<Vector3> Used;
};

template <class Point>
Point& At(std::span<Point> points, int index) {
    if (index < 0 || index >= std::ssize(points)) throw ArgumentOutOfRangeError("index");
    return points[index];
}

void BeginPath(SplineUtils::Waypoints waypoints, int splineSteps, SplineUtils::Points target) {
    const auto total = splineSteps * (std::ssize(waypoints) - 1);
    if (std::ssize(target) != total) {
        LogUtils::ErrorLog(Format("target.Length = {0} - totalPoints = {1}", target.size(), total));
    }
    if (!waypoints.empty()) At(target, 0) = waypoints.front();
}

}  // namespace

void SplineUtils::BuildSpline(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, int startIndex, int splineSteps,
                              Points target) {
    if (std::ssize(target) < splineSteps) {
        LogUtils::ErrorLog(Format("target.Length = {0} - splineSteps = {1}", target.size(), splineSteps));
    }
    for (int step = 1; step <= splineSteps; ++step) {
        const int index = startIndex + step - 1;
        if (index >= std::ssize(target)) {
            LogUtils::ErrorLog(Format("Index {0} outside of array length {1}!", index, target.size()));
        }
        const float done = static_cast<float>(step) / splineSteps;
        const float left = 1 - done;
        At(target, index) = left * left * left * p0 + 3 * left * left * done * p1 + 3 * left * done * done * p2 +
                            done * done * done * p3;
    }
}

void SplineUtils::BuildPathC1Continuity(Waypoints waypoints, Vector3 startDirection, int splineSteps,
                                        float joiningCPOffset, Points target) {
    BeginPath(waypoints, splineSteps, target);
    Vector3 direction = startDirection;
    for (int segment = 0; segment + 1 < std::ssize(waypoints); ++segment) {
        const Vector3 from = waypoints[segment], to = waypoints[segment + 1];
        const float offset = Distance(from, to) * joiningCPOffset;
        BuildSpline(from, from + direction * offset, to, to, segment * splineSteps, splineSteps, target);
        direction = (to - from).Normalised();
    }
}

void SplineUtils::BuildPathC2Continuity(Waypoints waypoints, int splineSteps, float joiningCPOffset, Points target) {
    BeginPath(waypoints, splineSteps, target);
    Vector3 leaving;
    for (int segment = 0; segment + 1 < std::ssize(waypoints); ++segment) {
        const Vector3 from = waypoints[segment], to = waypoints[segment + 1];
        const float offset = Distance(from, to) * joiningCPOffset;
        Vector3 arriving;
        if (segment + 2 < std::ssize(waypoints)) {
            arriving = ((to - from).Normalised() + (waypoints[segment + 2] - to).Normalised()).Normalised();
        }
        BuildSpline(from, from + leaving * offset, to - arriving * offset, to, segment * splineSteps, splineSteps,
                    target);
        leaving = arriving;
    }
}

void SplineUtils::CombinePathC1Continuity(int curveIndex, Vector3 start, Vector3 next, Vector3 startingDirection,
                                          int startIndex, int splineSteps, float joiningCPOffset, Points target) {
    At(target, startIndex) = start;
    const float offset = curveIndex == 0 ? 0 : Distance(start, next) * joiningCPOffset;
    BuildSpline(start, start + startingDirection * offset, next, next, startIndex, splineSteps, target);
}

void SplineUtils::CombinePathC1Continuity(int curveIndex, Waypoints waypoints, int parentWayPoint, int currentWayPoint,
                                          Vector3 startingDirection, int splineSteps, float joiningCPOffset,
                                          Points target) {
    for (; currentWayPoint < std::ssize(waypoints); parentWayPoint = currentWayPoint++, ++curveIndex) {
        const Vector3 next = At(waypoints, currentWayPoint);
        const int startIndex = std::max(0, curveIndex * splineSteps - 1);
        CombinePathC1Continuity(curveIndex, At(waypoints, parentWayPoint), next, startingDirection, startIndex,
                                splineSteps, joiningCPOffset, target);
        startingDirection = (next - At(target, splineSteps * (curveIndex + 1) - 3)).Normalised();
    }
}

void SplineUtils::BeginSafetyChecks() {
    Global<RecordedPositions>().Used.clear();
}

void SplineUtils::RecordPosition(Vector3 position) {
    Global<RecordedPositions>().Used.insert(position);
}

}  // namespace Veskar::Framework::Utils
