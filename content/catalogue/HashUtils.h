#pragma once

// The digests of the content system. Bytes travel as strings; a digest's text is hexadecimal, in upper case.

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Veskar::Framework::Content::HashUtils {

std::string GetMD5HashBytesForBytes(std::string_view bytes);
std::string GetMD5HashStringForBytes(std::string_view bytes);
std::string ConvertMD5HashBytesToString(std::string_view digest);

/// ASCII: any other character becomes "?". The digests of texts are taken of this.
std::string ConvertStringToBytes(std::string_view text);
std::string GetMD5HashBytesForString(std::string_view text);
std::string GetMD5HashStringForString(std::string_view text);

/// None, and empty, when there is no such file. One that cannot be read throws a `std::system_error`.
std::optional<std::string> GetMD5HashBytesForFileAtPath(const std::string& path);
std::string GetMD5HashStringForFileAtPath(const std::string& path);

/// The same on every device.
std::int32_t CreateIntSeedFromString(std::string_view id);

}  // namespace Veskar::Framework::Content::HashUtils
