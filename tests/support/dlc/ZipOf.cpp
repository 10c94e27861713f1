/*
 * Builds a zip archive in memory. Each entry adds a local header with its deflated data to one
 * string and a directory record to another, and the two are joined before the end record. Claimed
 * sizes and checksums are written unchecked in place of the real ones.
 */
#include "tests/support/dlc/ZipOf.h"

#include <zlib.h>

namespace Orvane {
namespace {

// Lowest byte first: 0x1234 in two bytes gives 0x34, 0x12. Higher bytes that do not fit are
// dropped.
std::string LittleEndian(std::uint64_t number, int byteCount) {
    std::string bytes;
    for (int place = 0; place < byteCount; ++place) bytes += static_cast<char>(number >> 8 * place);
    return bytes;
}

const Bytef* BytesIn(const std::string& text) {
    return reinterpret_cast<const Bytef*>(text.data());
}

std::string Deflated(const std::string& content) {
    uLongf length = compressBound(content.size());
    std::string wrapped(length, '\0');
    compress(reinterpret_cast<Bytef*>(wrapped.data()), &length, BytesIn(content), content.size());
    // `compress` has set `length` to the real size. Two bytes of header and four of checksum go,
    // as zip wants bare deflate data: "Hello" shrinks from 13 bytes to 7.
    return wrapped.substr(2, length - 6);  // without zlib's own header and checksum
}

}  // namespace

std::string ZipOf(const std::vector<ZipEntry>& entries) {
    const auto two = [](std::uint64_t number) { return LittleEndian(number, 2); };
    const auto four = [](std::uint64_t number) { return LittleEndian(number, 4); };
    constexpr int version = 20, madeOnUnix = 3 << 8, method = Z_DEFLATED;

    std::string files, directory;
    for (const ZipEntry& entry : entries) {
        const std::string data = Deflated(entry.Content);
        const std::string header =
            two(version) + two(0) + two(method) + four(0) +
            four(entry.ClaimedCrc.value_or(crc32(0, BytesIn(entry.Content), entry.Content.size()))) +
            four(data.size()) + four(entry.ClaimedSize.value_or(entry.Content.size())) + two(entry.Name.size()) +
            two(0);
        // The directory record must come first, as `files.size()` is still the offset of this
        // entry's local header, 0 for the first. The mode belongs in the upper 16 bits, where
        // readers look for it when the archive says it was made on Unix.
        directory += "PK\1\2" + two(madeOnUnix + version) + header + two(0) + two(0) + two(0) + four(entry.Mode << 16) +
                     four(files.size()) + entry.Name;
        files += "PK\3\4" + header + entry.Name + data;
    }
    return files + directory + "PK\5\6" + four(0) + two(entries.size()) + two(entries.size()) + four(directory.size()) +
           four(files.size()) + two(0);
}

}  // namespace Orvane
