/*
 * Turns levels of time and of distance into numbers on one scale, so that both kinds can be
 * compared. Each level is looked up as a band, from which the public functions take the top or the
 * height.
 */
#include "content/delivery/PriorityUtils.h"

namespace Veskar::Framework::Content::PriorityUtils {
namespace {

struct Band {
    float Top = k_nonDependencyPriority;
    // A band given only its top has no height, as the bottom follows it: `{1.f}` runs from 1 to 1.
    float Bottom = Top;

    float Range() const { return Top - Bottom; }
};

Band BandOf(TemporalPriorityLevel level) {
    using enum TemporalPriorityLevel;
    switch (level) {
        case Always:
        case Now: return {k_immediateDependencyPriority};
        // Neighbouring bands share an edge: this one runs from 0.8 down to 0.6, a range of about
        // 0.2, and `Later` starts at 0.6.
        case Next: return {k_highDependencyPriority, k_midDependencyPriority};
        case Later: return {k_midDependencyPriority, k_lowDependencyPriority};
        case Eventual: return {k_lowDependencyPriority, k_nonDependencyPriority};
        case Expired: return {k_consumedDependencyPriority};
        default: return {};
    }
}

Band BandOf(SpatialPriorityLevel level) {
    using enum SpatialPriorityLevel;
    switch (level) {
        case Local: return {k_immediateDependencyPriority, k_highDependencyPriority};
        case Neighbouring: return {k_highDependencyPriority, k_midDependencyPriority};
        case Distant: return {k_midDependencyPriority, k_lowDependencyPriority};
        case Unknown: return {k_lowDependencyPriority, k_nonDependencyPriority};
        // `Unreachable` ends here with 0, while `Unknown` still starts at 0.4.
        default: return {};
    }
}

}  // namespace

float GetTemporalPriorityLevelValue(TemporalPriorityLevel level) {
    return BandOf(level).Top;
}

float GetTemporalPriorityLevelRange(TemporalPriorityLevel level) {
    return BandOf(level).Range();
}

float GetSpatialPriorityLevelValue(SpatialPriorityLevel level) {
    return BandOf(level).Top;
}

float GetSpatialPriorityLevelRange(SpatialPriorityLevel level) {
    return BandOf(level).Range();
}

}  // namespace Veskar::Framework::Content::PriorityUtils
