#include "services/files/Cryptography.h"

#include <climits>

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"

namespace Veskar::Core::FileManagement::Cryptography {
namespace {

constexpr std::size_t k_digestSize = 16;
constexpr std::size_t k_sha1Size = 20;
constexpr std::size_t k_blockSize = 16;
constexpr std::size_t k_keySize = 32;

void Check(bool succeeded, const std::string& step) {
    if (!succeeded) throw Error("The cryptography library failed at " + step + ".");
}

unsigned char* BytesOf(std::string& bytes) {
    return reinterpret_cast<unsigned char*>(bytes.data());
}

int LengthOf(std::string_view bytes) {
    Check(bytes.size() <= INT_MAX, "so many bytes");
    return static_cast<int>(bytes.size());
}

}  // namespace

struct Md5::State {
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> Context{EVP_MD_CTX_new(), EVP_MD_CTX_free};
};

Md5::Md5() : _state(std::make_unique<State>()) {
    Check(_state->Context && EVP_DigestInit_ex(_state->Context.get(), EVP_md5(), nullptr) == 1, "a digest");
}

Md5::~Md5() = default;

Md5& Md5::Add(std::string_view bytes) {
    Check(EVP_DigestUpdate(_state->Context.get(), bytes.data(), bytes.size()) == 1, "a digest");
    return *this;
}

std::string Md5::Finish() {
    std::string digest(k_digestSize, '\0');
    Check(EVP_DigestFinal_ex(_state->Context.get(), BytesOf(digest), nullptr) == 1, "a digest");
    return digest;
}

std::string Md5::FinishAsText() {
    std::string digits;
    for (const unsigned char byte : Finish()) digits += ToText(byte, "x2");
    return digits;
}

std::string Sha1(std::string_view bytes) {
    std::string digest(k_sha1Size, '\0');
    Check(EVP_Digest(bytes.data(), bytes.size(), BytesOf(digest), nullptr, EVP_sha1(), nullptr) == 1, "a digest");
    return digest;
}

Aes::Aes(std::string_view passPhrase, std::string_view salt, int iterations) {
    const auto* saltBytes = reinterpret_cast<const unsigned char*>(salt.data());
    Check(PKCS5_PBKDF2_HMAC_SHA1(passPhrase.data(), LengthOf(passPhrase), saltBytes, LengthOf(salt), iterations,
                                 sizeof _keyAndVector, _keyAndVector) == 1,
          "deriving a key");
}

std::string Aes::Encrypt(std::string_view plain) const {
    const std::size_t padding = k_blockSize - plain.size() % k_blockSize;
    std::string blocks;
    blocks.reserve(plain.size() + padding);
    blocks.append(plain).append(RandomBytes(padding));
    blocks.back() = static_cast<char>(padding);
    Transform(blocks, Direction::Encrypt);
    return blocks;
}

std::optional<std::string> Aes::Decrypt(std::string_view body) const {
    if (body.empty() || body.size() % k_blockSize != 0) return std::nullopt;

    std::string blocks(body);
    Transform(blocks, Direction::Decrypt);
    const std::size_t padding = static_cast<unsigned char>(blocks.back());
    if (padding < 1 || padding > k_blockSize) return std::nullopt;
    blocks.resize(blocks.size() - padding);
    return blocks;
}

void Aes::Transform(std::string& blocks, Direction direction) const {
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  EVP_CIPHER_CTX_free);
    int length = 0;
    Check(context &&
              EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, _keyAndVector, _keyAndVector + k_keySize,
                                direction == Direction::Encrypt) == 1 &&
              EVP_CIPHER_CTX_set_padding(context.get(), 0) == 1 &&  // the library's own padding is of another kind
              EVP_CipherUpdate(context.get(), BytesOf(blocks), &length, BytesOf(blocks), LengthOf(blocks)) == 1,
          "the cipher");
}

std::string RandomBytes(std::size_t count) {
    std::string bytes(count, '\0');
    Check(RAND_bytes(BytesOf(bytes), LengthOf(bytes)) == 1, "random bytes");
    return bytes;
}

}  // namespace Veskar::Core::FileManagement::Cryptography
