/*
 * Makes random secrets, digests and decoded Base64 without any state between calls. Secrets and
 * digests both leave through Hexadecimal, two digits a byte.
 */
#include "standins/gameserver/Credentials.h"

#include <span>

#include <openssl/evp.h>
#include <openssl/sha.h>
#include <unistd.h>

#include "engine/base/Errors.h"

namespace Veskar::StandIns::Credentials {
namespace {

std::string Hexadecimal(std::span<const unsigned char> bytes) {
    constexpr std::string_view digits = "0123456789abcdef";
    std::string text;
    // The high half goes first: 175 is 10 * 16 + 15, so it becomes "af".
    for (const unsigned char byte : bytes) text += {digits[byte >> 4], digits[byte & 15]};
    return text;
}

const unsigned char* Unsigned(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

}  // namespace

std::string NewSecret() {
    unsigned char bytes[16];
    if (getentropy(bytes, sizeof(bytes)) != 0) throw Error("The system gives no random bytes.");
    return Hexadecimal(bytes);
}

std::string DigestOf(std::string_view secret) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    if (!SHA256(Unsigned(secret), secret.size(), digest)) throw Error("A digest could not be made.");
    return Hexadecimal(digest);
}

std::string FromBase64(std::string_view text) {
    // Four characters decode to three bytes, so a buffer as long as the text has room.
    std::string bytes(text.size(), '\0');
    const int length =
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), Unsigned(text), static_cast<int>(text.size()));
    if (length <= 0) return {};
    // EVP_DecodeBlock counts padding as zero bytes. "TWE=" decodes to 3, less 1 for the padding,
    // which leaves "Ma".
    const int padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    bytes.resize(length - padding);
    return bytes;
}

}  // namespace Veskar::StandIns::Credentials
