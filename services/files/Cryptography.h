#pragma once

// Digests, and the cipher of the file format. A failure of the library itself is thrown as an `Error`.

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Orvane.h"

namespace Veskar::Core::FileManagement::Cryptography {

class Md5 {
public:
    Md5();
    ~Md5();

    Md5& Add(std::string_view bytes);
    /// 16 bytes.
    std::string Finish();
    /// 32 hexadecimal digits in lower case.
    std::string FinishAsText();

private:
    struct State;
    std::unique_ptr<State> _state;
};

/// 20 bytes.
std::string Sha1(std::string_view bytes);

/// AES-256 in CBC mode with ISO 10126 padding. Key and initialisation vector are the first 48 bytes of PBKDF2 with
/// HMAC-SHA1.
class Aes {
public:
    Aes(std::string_view passPhrase, std::string_view salt, int iterations);

    std::string Encrypt(std::string_view plain) const;
    /// None unless the body is whole blocks, and its last plain byte is a possible length of padding.
    std::optional<std::string> Decrypt(std::string_view body) const;

private:
    enum class Direction { Decrypt, Encrypt };

    void Transform(std::string& blocks, Direction direction) const;

    unsigned char _keyAndVector[48];
};

/// Fit for secrets.
std::string RandomBytes(std::size_t count);

}  // namespace Veskar::Core::FileManagement::Cryptography
