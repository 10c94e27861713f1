#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Orvane.h"

namespace Veskar::GameManager::Utils {

std::string ToBase64(std::string_view bytes);
/// Throws `ArgumentError` for any other text.
std::string FromBase64(std::string_view text);

/// AES-256 in CBC mode with PKCS#7 padding, as Base64. The bytes of `key` and `iv` are taken as they are: cut to 32
/// and 16, or filled up with zeros.
class Aes256Encryptor {
public:
    enum class EncryptMode { Encrypt, Decrypt };

    static std::string Encrypt(std::string_view plainText, std::string_view key, std::string_view iv);
    /// Throws for a text that is not Base64, or whose padding is wrong.
    static std::string Decrypt(std::string_view base64Text, std::string_view key, std::string_view iv);

private:
    static std::string EncryptDecrypt(std::string_view bytes, std::string key, EncryptMode mode, std::string iv);
};

class Aes256DictionaryEncryptor : public Aes256Encryptor {
public:
    using Aes256Encryptor::Encrypt;

    /// Encrypts {"name":"value",...} and a line feed, with nothing escaped, under a vector of zeros.
    static std::string Encrypt(const std::vector<std::pair<std::string, std::string>>& pairs, std::string_view key);
};

}  // namespace Veskar::GameManager::Utils
