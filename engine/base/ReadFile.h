#pragma once

#include <cstddef>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <system_error>

#include "engine/base/Orvane.h"

namespace Orvane {

// Not by a stream: the standard library of phones takes a failed read for the end of the file, and the file for empty.
// Any thread may call.

constexpr std::size_t WholeFile = -1;

/// Its first `most` bytes; none if the file cannot be read so far.
std::optional<std::string> ReadFile(const std::string& path, std::size_t most = WholeFile);

/// Tells why the file could not be read so far.
[[nodiscard]] std::error_code ReadFileInPieces(const std::string& path,
                                               const std::function<void(std::string_view)>& take,
                                               std::size_t most = WholeFile);

}  // namespace Orvane
