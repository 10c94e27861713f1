#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <system_error>

#include "engine/base/Orvane.h"

namespace Orvane {

// Not by a stream: the standard library of phones takes a failed read for the end of the file, and the file for empty.
// Any thread may call.

/// None if the file cannot be read to its end.
std::optional<std::string> ReadFile(const std::string& path);

/// Tells why the file could not be read to its end.
[[nodiscard]] std::error_code ReadFileInPieces(const std::string& path,
                                               const std::function<void(std::string_view)>& take);

}  // namespace Orvane
