#pragma once

// Zip archives written byte by byte, so that they can lie.

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Orvane {

struct ZipEntry {
    std::string Name;
    std::string Content;

    std::uint32_t Mode = 0100644;  // 0120777 is a link to `Content`
    std::optional<std::uint32_t> ClaimedSize;
    std::optional<std::uint32_t> ClaimedCrc;
};

/// `ZipOf({{"Info.json", "{}"}, {"Data/Hello.txt", "Hello"}})`
std::string ZipOf(const std::vector<ZipEntry>& entries);

}  // namespace Orvane
