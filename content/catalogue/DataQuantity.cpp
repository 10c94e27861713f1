/*
 * Scales a count of bytes to the largest unit that leaves an amount of at least 1, and writes
 * amount and unit as text.
 */
#include "content/catalogue/DataQuantity.h"

#include <cmath>

#include "engine/base/Format.h"

namespace Veskar::Framework::Content {
namespace {

const char* SuffixOf(DataQuantityUnit unit) {
    // Must keep the order of DataQuantityUnit, whose values are the indices.
    constexpr const char* suffixes[] = {"bytes", "KB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"};
    return suffixes[static_cast<int>(unit)];
}

}  // namespace

DataQuantity::DataQuantity(std::int64_t bytes) : Negative(bytes < 0) {
    // Converted before abs, because the smallest 64-bit integer has no positive counterpart. 1536
    // becomes 1.5 after one division, hence Kilobytes.
    double amount = std::abs(static_cast<double>(bytes));
    int unit = 0;
    for (; amount >= 1024; ++unit) amount /= 1024;  // 64 bits end in the exabytes
    Quantity = static_cast<float>(amount);
    Unit = static_cast<DataQuantityUnit>(unit);
}

std::string DataQuantity::AsIntegerString() const {
    return Format("{0} {1}", static_cast<int>(Quantity), SuffixOf(Unit));
}

std::string DataQuantity::AsFloatString(std::string_view format) const {
    return Format("{0} {1}", ToText(Quantity, format), SuffixOf(Unit));
}

}  // namespace Veskar::Framework::Content
