#pragma once

// Download priorities by name: 1 is the most urgent, and what has 0 is never fetched.

namespace Veskar::Framework::Content {

/// How soon content is needed.
enum class TemporalPriorityLevel { Always, Now, Next, Later, Eventual, Never, Expired };
/// How near it is in the navigation map.
enum class SpatialPriorityLevel { Local, Neighbouring, Distant, Unreachable, Unknown };

namespace PriorityUtils {

inline constexpr float k_immediateDependencyPriority = 1.f;
inline constexpr float k_highDependencyPriority = 0.8f;
inline constexpr float k_midDependencyPriority = 0.6f;
inline constexpr float k_lowDependencyPriority = 0.4f;
inline constexpr float k_consumedDependencyPriority = 0.2f;
inline constexpr float k_nonDependencyPriority = 0.f;

// A level's range is how far it reaches down from its value. What is no level has 0 for both.
float GetTemporalPriorityLevelValue(TemporalPriorityLevel level);
float GetTemporalPriorityLevelRange(TemporalPriorityLevel level);
float GetSpatialPriorityLevelValue(SpatialPriorityLevel level);
float GetSpatialPriorityLevelRange(SpatialPriorityLevel level);

}  // namespace PriorityUtils
}  // namespace Veskar::Framework::Content
