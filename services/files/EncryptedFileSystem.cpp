#include "services/files/EncryptedFileSystem.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "framework/debug/DebugManager.h"
#include "services/files/Cryptography.h"
#include "services/files/EncryptedFileHeader.h"

namespace Veskar::Core::FileManagement {
namespace {

using FileEncryption::EncryptedFileHeader;

const auto k_debug = Debug::DebugManager::GetDebug<EncryptedFileSystem>();

std::string HashBytes(std::string_view bytes) {
    return Cryptography::Md5().Add(bytes).Finish();
}

}  // namespace

EncryptedFileSystem::EncryptedFileSystem(const std::string& persistentDataPath, IDisk& disk)
    : FileSystem(persistentDataPath, disk),
      _fileSystem(std::make_shared<UnencryptedFileSystem>(persistentDataPath, disk)),
      _passPhrase(persistentDataPath, disk) {}

EncryptedFileSystem::EncryptedFileSystem(std::shared_ptr<IFileSystem> testFileSystem)
    : FileSystem(""), _fileSystem(std::move(testFileSystem)), _passPhrase(_fileSystem->GetPath(""), SystemDisk()) {}

void EncryptedFileSystem::PreparePassPhrase() {
    Guarded([&] { _passPhrase.ForWriting(); });
}

void EncryptedFileSystem::SaveFile(const std::string& relativePath, std::string_view contents) {
    SaveFileV2(relativePath, contents);
}

void EncryptedFileSystem::SaveFileV1(const std::string& relativePath, std::string_view contents) {
    SaveFileInternal(relativePath, contents, FileFormat1, FileFormat1Iterations);
}

void EncryptedFileSystem::SaveFileV2(const std::string& relativePath, std::string_view contents) {
    SaveFileInternal(relativePath, contents, FileFormat2, FileFormat2Iterations);
}

void EncryptedFileSystem::SaveFileInternal(const std::string& relativePath, std::string_view contents, int version,
                                           int iterations) {
    const EncryptedFileHeader header{.Version = version, .Modified = Clock::LocalNow(), .Hash = HashBytes(contents)};
    const Cryptography::Aes cipher(_passPhrase.ForWriting(), header.Salt(), iterations);
    _fileSystem->SaveFile(relativePath, EncryptedFileHeader::ToBytes(header) + cipher.Encrypt(contents));
}

std::string EncryptedFileSystem::LoadFile(const std::string& relativePath) {
    const std::string stored = _fileSystem->LoadFile(relativePath);
    const std::string_view source = stored;
    if (source.size() < HeaderSize) return {};

    const auto header = EncryptedFileHeader::FromBytes(source.substr(0, HeaderSize));
    if (header.Version != FileFormat1 && header.Version != FileFormat2) return {};

    const int iterations = header.Version == FileFormat1 ? FileFormat1Iterations : FileFormat2Iterations;
    const Cryptography::Aes cipher(_passPhrase.ForReading(), header.Salt(), iterations);
    std::optional<std::string> plain = cipher.Decrypt(source.substr(HeaderSize));
    if (!plain) {
        k_debug->Error("Exception decrypting file - " + relativePath + ", this may be the result of tampering.");
        return {};
    }
    return HashBytes(*plain) == header.Hash ? std::move(*plain) : std::string();
}

}  // namespace Veskar::Core::FileManagement
