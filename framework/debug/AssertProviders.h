/*
 * The public methods work out whether an expectation holds, put a name to it, and end in Check,
 * which calls Complain on a failure. A provider therefore overrides only Complain, and the choice
 * of provider decides where complaints go. Arguments are evaluated by the caller in any build, so
 * a costly message costs its time even when nothing is checked.
 */
#pragma once

// Checks that complain and return: none of them throws, and builds for players check nothing.

#include <cmath>
#include <concepts>
#include <string_view>

#include "engine/base/Orvane.h"

namespace Veskar::Core::Debug {

namespace AssertProvider {

struct IAssertProvider {
    // An absolute difference, not a share of the values. Near 1000, neighbouring floats lie about
    // 0.00006 apart, so there only identical values pass.
    static constexpr float DefaultTolerance = 1e-5f;

    virtual ~IAssertProvider() = default;

    void IsTrue(bool condition, std::string_view message = {}) { Check(condition, "true", message); }
    void IsFalse(bool condition, std::string_view message = {}) { Check(!condition, "false", message); }
    // Tested with the ! operator, so it takes raw and smart pointers alike, but 0, false and an
    // empty optional count as null too.
    void IsNull(const auto& value, std::string_view message = {}) { Check(!value, "null", message); }
    void IsNotNull(const auto& value, std::string_view message = {}) { Check(!!value, "not null", message); }

    void AreEqual(const auto& expected, const auto& actual, std::string_view message = {}) {
        Check(expected == actual, "equal values", message);
    }
    void AreNotEqual(const auto& expected, const auto& actual, std::string_view message = {}) {
        Check(expected != actual, "different values", message);
    }

    // The caller's comparison decides here. The constraint on it keeps a call whose third argument
    // is a message on the overload above.
    template <class T>
    void AreEqual(const T& expected, const T& actual, std::predicate<T, T> auto equal, std::string_view message = {}) {
        Check(equal(expected, actual), "equal values", message);
    }
    template <class T>
    void AreNotEqual(const T& expected, const T& actual, std::predicate<T, T> auto equal,
                     std::string_view message = {}) {
        Check(!equal(expected, actual), "different values", message);
    }

    void AreApproximatelyEqual(float expected, float actual, std::string_view message = {}) {
        AreApproximatelyEqual(expected, actual, DefaultTolerance, message);
    }
    void AreApproximatelyEqual(float expected, float actual, float tolerance, std::string_view message = {}) {
        Check(std::abs(expected - actual) <= tolerance, "nearly equal values", message);
    }
    void AreNotApproximatelyEqual(float expected, float actual, std::string_view message = {}) {
        AreNotApproximatelyEqual(expected, actual, DefaultTolerance, message);
    }
    void AreNotApproximatelyEqual(float expected, float actual, float tolerance, std::string_view message = {}) {
        // The negated test, and not a plain >, makes NaN count as clearly different: comparing
        // with NaN gives false, and the negation holds.
        Check(!(std::abs(expected - actual) <= tolerance), "clearly different values", message);
    }

private:
    void Check(bool holds, std::string_view expectation, std::string_view message);
    virtual void Complain(std::string_view text) = 0;
};

}  // namespace AssertProvider

// In a development build a failed check still has its text put together before it is dropped here.
class NullAssertProvider final : public AssertProvider::IAssertProvider {
    void Complain(std::string_view) override {}
};

namespace Platform::Orvane::AssertProvider {

/// Complains to the engine's log.
class OrvaneAssertProvider final : public Debug::AssertProvider::IAssertProvider {
    void Complain(std::string_view text) override;
};

}  // namespace Platform::Orvane::AssertProvider

namespace Platform::Native::AssertProvider {

/// Complains to the terminal.
class NativeAssertProvider final : public Debug::AssertProvider::IAssertProvider {
    void Complain(std::string_view text) override;
};

}  // namespace Platform::Native::AssertProvider

}  // namespace Veskar::Core::Debug
