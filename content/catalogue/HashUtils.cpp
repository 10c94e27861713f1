/*
 * Takes MD5 digests of bytes, texts and files, and derives an integer seed from a SHA-1 digest.
 * For MD5 a text is first reduced to ASCII bytes, and the functions that return hexadecimal pass a
 * raw digest through ConvertMD5HashBytesToString. The seed hashes its id as given, without that
 * reduction.
 */
#include "content/catalogue/HashUtils.h"

#include <filesystem>
#include <system_error>

#include "engine/base/Format.h"
#include "engine/base/ReadFile.h"
#include "engine/base/Text.h"
#include "services/files/Cryptography.h"

namespace Veskar::Framework::Content::HashUtils {

namespace Cryptography = Core::FileManagement::Cryptography;

std::string GetMD5HashBytesForBytes(std::string_view bytes) {
    return Cryptography::Md5().Add(bytes).Finish();
}

std::string GetMD5HashStringForBytes(std::string_view bytes) {
    return ConvertMD5HashBytesToString(GetMD5HashBytesForBytes(bytes));
}

std::string ConvertMD5HashBytesToString(std::string_view digest) {
    std::string digits;
    // Two digits for each byte, leading zero included: 10 becomes "0A".
    for (const unsigned char byte : digest) digits += ToText(byte, "X2");
    return digits;
}

std::string ConvertStringToBytes(std::string_view text) {
    std::string bytes;
    while (!text.empty()) {
        const char32_t character = TakeCharacter(text);
        // A character of several bytes yields a single "?", so different texts can share a digest.
        bytes += character < 128 ? static_cast<char>(character) : '?';
    }
    return bytes;
}

std::string GetMD5HashBytesForString(std::string_view text) {
    return GetMD5HashBytesForBytes(ConvertStringToBytes(text));
}

std::string GetMD5HashStringForString(std::string_view text) {
    return ConvertMD5HashBytesToString(GetMD5HashBytesForString(text));
}

std::optional<std::string> GetMD5HashBytesForFileAtPath(const std::string& path) {
    if (!std::filesystem::is_regular_file(path)) return std::nullopt;

    Cryptography::Md5 digest;
    const std::error_code failure = ReadFileInPieces(path, [&](std::string_view piece) { digest.Add(piece); });
    // A failure part way throws, so the digest of a partly read file is not returned.
    if (failure) throw std::system_error(failure, path);
    return digest.Finish();
}

std::string GetMD5HashStringForFileAtPath(const std::string& path) {
    return ConvertMD5HashBytesToString(GetMD5HashBytesForFileAtPath(path).value_or(""));
}

std::int32_t CreateIntSeedFromString(std::string_view id) {
    const std::string digest = Cryptography::Sha1(id);
    std::uint32_t seed = 0;
    // Takes the first four bytes as little-endian whatever the machine's own order: 01 02 03 04
    // gives 0x04030201. The cast to unsigned char stops sign extension from setting the higher
    // bits.
    for (int index = 3; index >= 0; --index) seed = seed << 8 | static_cast<unsigned char>(digest[index]);
    return static_cast<std::int32_t>(seed);
}

}  // namespace Veskar::Framework::Content::HashUtils
