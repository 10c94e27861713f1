#include "services/files/EncryptedFileHeader.h"

#include <algorithm>

#include "engine/base/Errors.h"

namespace Veskar::Core::FileManagement::FileEncryption {
namespace {

constexpr std::size_t k_versionSize = 4;
constexpr std::size_t k_ticksSize = 8;

std::string ToLittleEndian(std::uint64_t number, std::size_t size) {
    std::string bytes;
    for (; bytes.size() < size; number >>= 8) bytes += static_cast<char>(number);
    return bytes;
}

std::uint64_t FromLittleEndian(std::string_view bytes) {
    std::uint64_t number = 0;
    for (auto byte = bytes.rbegin(); byte != bytes.rend(); ++byte) number = number << 8 | std::uint8_t(*byte);
    return number;
}

}  // namespace

std::string EncryptedFileHeader::Salt() const {
    return ToLittleEndian(Modified.Ticks(), k_ticksSize);
}

std::string EncryptedFileHeader::ToBytes(const EncryptedFileHeader& header) {
    return ToLittleEndian(header.Version, k_versionSize) + header.Salt() + header.Hash;
}

EncryptedFileHeader EncryptedFileHeader::FromBytes(std::string_view bytes) {
    if (bytes.size() < k_versionSize + k_ticksSize) throw ArgumentOutOfRangeError("bytes");

    const std::uint64_t ticks = FromLittleEndian(bytes.substr(k_versionSize, k_ticksSize));
    return {.Version = static_cast<std::int32_t>(FromLittleEndian(bytes.substr(0, k_versionSize))),
            .Modified = DateTime(std::min<std::uint64_t>(ticks, DateTime::MaxTicks)),
            .Hash = std::string(bytes.substr(k_versionSize + k_ticksSize))};
}

}  // namespace Veskar::Core::FileManagement::FileEncryption
