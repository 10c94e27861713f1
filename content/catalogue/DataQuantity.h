#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/Orvane.h"

namespace Veskar::Framework::Content {

/// Each is 1024 of the one before.
enum class DataQuantityUnit {
    Bytes,
    Kilobytes,
    Megabytes,
    Gigabytes,
    Terabytes,
    Petabytes,
    Exabytes,
    Zettabytes,
    Yottabytes,
};

/// A count of bytes in the unit that people would use for it. Its texts show no sign.
struct DataQuantity {
    explicit DataQuantity(std::int64_t bytes);

    /// Rounded down: 1536 bytes are "1 KB".
    std::string AsIntegerString() const;
    /// By a pattern of `Format`: with "F" they are "1.50 KB".
    std::string AsFloatString(std::string_view format) const;

    bool Negative = false;
    float Quantity = 0;
    DataQuantityUnit Unit = DataQuantityUnit::Bytes;
};

}  // namespace Veskar::Framework::Content
