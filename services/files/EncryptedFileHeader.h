#pragma once

#include <string>
#include <string_view>

#include "engine/base/DateTime.h"

namespace Veskar::Core::FileManagement::FileEncryption {

/// What stands before the enciphered body: 4, 8 and 16 bytes, the numbers with their lowest byte first.
struct EncryptedFileHeader {
    std::int32_t Version = 0;
    DateTime Modified;  // the device's local time
    std::string Hash;   // MD5 of the plain content

    /// The ticks of `Modified` as they are stored.
    std::string Salt() const;

    static std::string ToBytes(const EncryptedFileHeader& header);
    /// Takes 12 bytes or more. Ticks that are no date read as the last date there is.
    static EncryptedFileHeader FromBytes(std::string_view bytes);
};

}  // namespace Veskar::Core::FileManagement::FileEncryption
