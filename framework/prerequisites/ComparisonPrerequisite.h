#pragma once

// Conditions that compare a first value, as a rule a measured one, with a second, its target, and can tell how far
// the first has come. A value that cannot be had, or an unknown comparison, is an error in the log and "not met".

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/json/JsonWriter.h"
#include "framework/prerequisites/IPrerequisite.h"

namespace Veskar::Game::Prerequisites {

using Framework::Prerequisites::IPrerequisite;
using Framework::Prerequisites::PrerequisitePackage;

enum class ComparisonEnum { Never, Less, Equal, LessEqual, Greater, NotEqual, GreaterEqual, Always };
ORVANE_ENUM(ComparisonEnum, Never, Less, Equal, LessEqual, Greater, NotEqual, GreaterEqual, Always)

template <class T>
struct IComparisonPrerequisite : IPrerequisite {
    virtual std::optional<T> FirstValue(const PrerequisitePackage* parameters) const = 0;
    virtual std::optional<T> SecondValue(const PrerequisitePackage* parameters) const = 0;
    virtual ComparisonEnum ComparisonType() const = 0;
};

struct IPrerequisiteProgress {
    virtual ~IPrerequisiteProgress() = default;

    /// `progress` runs from 0 to 1. Where the answer is false, it is -1 and `met` is false.
    virtual bool TryGetProgress(const PrerequisitePackage* parameters, bool& met, float& progress) = 0;
    virtual float ProgressWeight() const = 0;
};

namespace Detail {
/// Each logs, and gives none.
std::nullopt_t MissingValue(std::string_view which, Log::Place caller = Log::Place::current());
std::nullopt_t UnknownComparison(std::string_view comparison, Log::Place caller = Log::Place::current());

/// None for an unknown comparison.
std::optional<bool> Holds(ComparisonEnum comparison, std::partial_ordering order);
}  // namespace Detail

template <class T>
class ComparisonPrerequisiteBase : public IComparisonPrerequisite<T>, public IPrerequisiteProgress {
public:
    /// Where progress is 0.
    T ComparisonBaseValue{};
    ORVANE_MEMBERS(ComparisonPrerequisiteBase, (), ComparisonBaseValue)

    /// Even `Never` and `Always` need both values.
    bool IsMet(const PrerequisitePackage* parameters = nullptr) override {
        const std::optional<Outcome> outcome = Compare(parameters);
        return outcome && outcome->IsMet;
    }

    bool TryGetProgress(const PrerequisitePackage* parameters, bool& met, float& progress) override {
        const std::optional<Outcome> outcome = Compare(parameters);
        met = outcome && outcome->IsMet;
        progress = outcome ? ProgressOf(*outcome) : -1;
        return outcome.has_value();
    }

    float ProgressWeight() const override { return 1; }

    static void Describe(RulesOf<ComparisonPrerequisiteBase>& rules) {
        rules.Computed("ProgressWeight", &ComparisonPrerequisiteBase::ProgressWeight);
    }

protected:
    /// With `addEpsilonToTarget` the target counts as one smallest step greater.
    virtual float NormalizedProgressFromBaseToTarget(T baseValue, T targetValue, T currentValue,
                                                     bool addEpsilonToTarget) const = 0;

private:
    struct Outcome {
        T First;
        T Second;
        bool IsMet;
    };

    std::optional<Outcome> Compare(const PrerequisitePackage* parameters) const {
        const std::optional<T> first = this->FirstValue(parameters);
        if (!first) return Detail::MissingValue("first");
        const std::optional<T> second = this->SecondValue(parameters);
        if (!second) return Detail::MissingValue("second");

        const std::optional<bool> holds = Detail::Holds(this->ComparisonType(), *first <=> *second);
        if (!holds) return Detail::UnknownComparison(ToText(this->ComparisonType()));
        return Outcome{*first, *second, *holds};
    }

    float ProgressOf(const Outcome& outcome) const {
        using enum ComparisonEnum;
        const ComparisonEnum comparison = this->ComparisonType();
        if (comparison == Never || comparison == Always || comparison == NotEqual) return outcome.IsMet ? 1 : 0;

        const bool excludesTarget = comparison == Less || comparison == Greater;
        return NormalizedProgressFromBaseToTarget(ComparisonBaseValue, outcome.Second, outcome.First, excludesTarget);
    }
};

class IntComparisonPrerequisiteBase : public ComparisonPrerequisiteBase<int> {
public:
    static float StaticNormalizedProgressFromBaseToTarget(int baseValue, int targetValue, int currentValue,
                                                          bool addEpsilonToTarget = false);

protected:
    float NormalizedProgressFromBaseToTarget(int baseValue, int targetValue, int currentValue,
                                             bool addEpsilonToTarget) const override;
};

/// Its smallest step is a second.
class TimeComparisonPrerequisiteBase : public ComparisonPrerequisiteBase<DateTime> {
protected:
    float NormalizedProgressFromBaseToTarget(DateTime baseValue, DateTime targetValue, DateTime currentValue,
                                             bool addEpsilonToTarget) const override;
};

}  // namespace Veskar::Game::Prerequisites
