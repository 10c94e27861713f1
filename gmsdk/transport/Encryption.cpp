#include "gmsdk/transport/Encryption.h"

#include <memory>

#include <openssl/evp.h>

#include "engine/base/Format.h"

namespace Veskar::GameManager::Utils {
namespace {

constexpr std::size_t k_keySize = 32;
constexpr std::size_t k_blockSize = 16;

unsigned char* Writable(std::string& bytes) {
    return reinterpret_cast<unsigned char*>(bytes.data());
}

const unsigned char* Readable(std::string_view bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

}  // namespace

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(EVP_EncodeBlock(Writable(text), Readable(bytes), static_cast<int>(bytes.size())));
    return text;
}

std::string FromBase64(std::string_view text) {
    std::string bytes(text.size(), '\0');
    const int length = EVP_DecodeBlock(Writable(bytes), Readable(text), static_cast<int>(text.size()));
    const int padding = text.ends_with("==") ? 2 : text.ends_with('=');  // comes out as zeros
    if (length < padding) throw ArgumentError("text", "Not Base64.");
    bytes.resize(length - padding);
    return bytes;
}

std::string Aes256Encryptor::Encrypt(std::string_view plainText, std::string_view key, std::string_view iv) {
    return ToBase64(EncryptDecrypt(plainText, std::string(key), EncryptMode::Encrypt, std::string(iv)));
}

std::string Aes256Encryptor::Decrypt(std::string_view base64Text, std::string_view key, std::string_view iv) {
    return EncryptDecrypt(FromBase64(base64Text), std::string(key), EncryptMode::Decrypt, std::string(iv));
}

std::string Aes256Encryptor::EncryptDecrypt(std::string_view bytes, std::string key, EncryptMode mode, std::string iv) {
    key.resize(k_keySize);
    iv.resize(k_blockSize);
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                 EVP_CIPHER_CTX_free);
    std::string result(bytes.size() + k_blockSize, '\0');
    int length = 0;
    int lastLength = 0;
    const bool succeeded =
        cipher &&
        EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, Readable(key), Readable(iv),
                          mode == EncryptMode::Encrypt) &&
        EVP_CipherUpdate(cipher.get(), Writable(result), &length, Readable(bytes), static_cast<int>(bytes.size())) &&
        EVP_CipherFinal_ex(cipher.get(), Writable(result) + length, &lastLength);
    if (!succeeded) throw Error("The cipher failed: the text is damaged, or the key is another.");
    result.resize(length + lastLength);
    return result;
}

std::string Aes256DictionaryEncryptor::Encrypt(const std::vector<std::pair<std::string, std::string>>& pairs,
                                               std::string_view key) {
    std::vector<std::string> members;
    for (const auto& [name, value] : pairs) members.push_back(Format(R"("{0}":"{1}")", name, value));
    return Encrypt("{" + Join(members, ",") + "}\n", key, "");
}

}  // namespace Veskar::GameManager::Utils
