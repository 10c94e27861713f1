#pragma once

#include <span>

#include "engine/base/Vector.h"

namespace Veskar::Framework::Utils {

/// Fills `target` with smooth paths of cubic Bezier segments. A segment is `splineSteps` points, its end among them
/// and its start not. `joiningCPOffset` is how far a control point lies from its waypoint, as a share of the segment.
/// A target of the wrong size is logged; reaching beyond it throws `ArgumentOutOfRangeError`.
struct SplineUtils {
    enum class Continuity { C2, C1, C0 };

    using Waypoints = std::span<const Vector3>;
    using Points = std::span<Vector3>;

    static void BuildSpline(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, int startIndex, int splineSteps,
                            Points target);

    /// Each segment sets out in the direction of the straight line before it.
    static void BuildPathC1Continuity(Waypoints waypoints, Vector3 startDirection, int splineSteps,
                                      float joiningCPOffset, Points target);
    /// Each waypoint is passed in the direction halfway between the lines that meet in it.
    static void BuildPathC2Continuity(Waypoints waypoints, int splineSteps, float joiningCPOffset, Points target);

    /// One segment. The first curve of a path ignores `startingDirection`.
    static void CombinePathC1Continuity(int curveIndex, Vector3 start, Vector3 next, Vector3 startingDirection,
                                        int startIndex, int splineSteps, float joiningCPOffset, Points target);
    /// All segments from `parentWayPoint` on, each setting out as the last one arrived. Needs at least three steps.
    static void CombinePathC1Continuity(int curveIndex, Waypoints waypoints, int parentWayPoint, int currentWayPoint,
                                        Vector3 startingDirection, int splineSteps, float joiningCPOffset,
                                        Points target);

    /// Keeps a set of positions to look at in a debugger.
    static void BeginSafetyChecks();
    static void RecordPosition(Vector3 position);
};

}  // namespace Veskar::Framework::Utils
