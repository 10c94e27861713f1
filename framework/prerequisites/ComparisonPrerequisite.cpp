/*
 * Holds the parts of the comparison conditions that need no template: the error messages, the
 * verdict on an ordering, and progress for whole numbers and times. Progress is the distance gone
 * from the base divided by the distance from base to target.
 */
#include "framework/prerequisites/ComparisonPrerequisite.h"

#include <algorithm>

#include "framework/logging/LogUtils.h"

namespace Veskar::Game::Prerequisites {
namespace {

using Framework::Logging::LogUtils;

/// A way of no length has been gone.
float ShareOf(std::int64_t gone, std::int64_t way) {
    // The signs cancel, so counting down works as well: from 100 to 0, a value of 75 gives -25 /
    // -100, or 0.25. Beyond the target it stays 1, and behind the base 0.
    return way == 0 ? 1 : std::clamp(static_cast<float>(gone) / static_cast<float>(way), 0.f, 1.f);
}

}  // namespace

// `nullopt_t` converts to any `std::optional`, so a caller can log and return in one statement.
std::nullopt_t Detail::MissingValue(std::string_view which, Log::Place caller) {
    LogUtils::ErrorLog(Format("Failed to determine {0} value, returning false", which), caller);
    return std::nullopt;
}

std::nullopt_t Detail::UnknownComparison(std::string_view comparison, Log::Place caller) {
    LogUtils::ErrorLog(Format("Cannot evaluate comparison {0}, returning false", comparison), caller);
    return std::nullopt;
}

// Takes the weakest ordering type, to which the stronger ones convert. Values that cannot be
// ordered satisfy only `NotEqual` and `Always`.
std::optional<bool> Detail::Holds(ComparisonEnum comparison, std::partial_ordering order) {
    switch (comparison) {
        case ComparisonEnum::Never: return false;
        case ComparisonEnum::Less: return order < 0;
        case ComparisonEnum::Equal: return order == 0;
        case ComparisonEnum::LessEqual: return order <= 0;
        case ComparisonEnum::Greater: return order > 0;
        case ComparisonEnum::NotEqual: return order != 0;
        case ComparisonEnum::GreaterEqual: return order >= 0;
        case ComparisonEnum::Always: return true;
    }
    // Reached by a number outside the enum, which `Compare` then logs and treats as not met.
    return std::nullopt;
}

float IntComparisonPrerequisiteBase::StaticNormalizedProgressFromBaseToTarget(int baseValue, int targetValue,
                                                                              int currentValue,
                                                                              bool addEpsilonToTarget) {
    // Both differences wrap at 32 bits.
    const std::int64_t base = baseValue;
    // The flag adds 1 to the way. For "greater than 10" from 0, a value of 10 gives 10/11, about
    // 0.91, and 11 gives 1.
    return ShareOf(static_cast<int>(currentValue - base), static_cast<int>(targetValue - base + addEpsilonToTarget));
}

float IntComparisonPrerequisiteBase::NormalizedProgressFromBaseToTarget(int baseValue, int targetValue,
                                                                        int currentValue,
                                                                        bool addEpsilonToTarget) const {
    return StaticNormalizedProgressFromBaseToTarget(baseValue, targetValue, currentValue, addEpsilonToTarget);
}

float TimeComparisonPrerequisiteBase::NormalizedProgressFromBaseToTarget(DateTime baseValue, DateTime targetValue,
                                                                         DateTime currentValue,
                                                                         bool addEpsilonToTarget) const {
    // The extra second also gives a way of no length some length, so a base equal to the target
    // starts at 0 instead of 1.
    const std::int64_t target = targetValue.Ticks() + (addEpsilonToTarget ? TimeSpan::TicksPerSecond : 0);
    return ShareOf(currentValue.Ticks() - baseValue.Ticks(), target - baseValue.Ticks());
}

}  // namespace Veskar::Game::Prerequisites
