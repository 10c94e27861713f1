#pragma once

#include <iterator>

#include "engine/base/Format.h"

namespace Veskar::Framework::Utils {

/// Both ends included. One whose ends are crossed is not valid and contains nothing.
template <class T>
struct Range {
    T Minimum{};
    T Maximum{};

    bool IsValid() const { return Minimum <= Maximum; }
    bool ContainsValue(const T& value) const { return Minimum <= value && value <= Maximum; }
    bool ContainsRange(const Range& range) const {
        return range.IsValid() && ContainsValue(range.Minimum) && ContainsValue(range.Maximum);
    }
    bool IsInsideRange(const Range& range) const { return range.ContainsRange(*this); }
    std::string ToString() const { return Format("[{0} - {1}]", Minimum, Maximum); }
};

using FloatRange = Range<float>;

struct RangeUtils {
    /// The place of the first range that contains the value, or -1.
    static int FindCorrectRange(const auto& ranges, const auto& value) {
        for (int index = 0; index < std::ssize(ranges); ++index) {
            if (ranges[index].ContainsValue(value)) return index;
        }
        return -1;
    }
};

}  // namespace Veskar::Framework::Utils
