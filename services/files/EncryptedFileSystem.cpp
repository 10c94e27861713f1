#include "services/files/EncryptedFileSystem.h"

#include <filesystem>
#include <fstream>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/ReadFile.h"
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

/// Empty when the header or the digest is wrong, and none when the body is no cipher text of this phrase.
std::optional<std::string> Decipher(std::string_view stored, const std::string& phrase) {
    using Files = EncryptedFileSystem;
    if (stored.size() < Files::HeaderSize) return "";

    const auto header = EncryptedFileHeader::FromBytes(stored.substr(0, Files::HeaderSize));
    if (header.Version != Files::FileFormat1 && header.Version != Files::FileFormat2) return "";

    const int iterations =
        header.Version == Files::FileFormat1 ? Files::FileFormat1Iterations : Files::FileFormat2Iterations;
    std::optional<std::string> plain =
        Cryptography::Aes(phrase, header.Salt(), iterations).Decrypt(stored.substr(Files::HeaderSize));
    return !plain || HashBytes(*plain) == header.Hash ? plain : "";
}

}  // namespace

EncryptedFileSystem::EncryptedFileSystem(const std::string& persistentDataPath, IDisk& disk)
    : FileSystem(persistentDataPath, disk),
      _fileSystem(std::make_shared<UnencryptedFileSystem>(persistentDataPath, disk)),
      _passPhrase(persistentDataPath, disk, std::bind_front(&EncryptedFileSystem::OpensAnyFile, this)) {}

EncryptedFileSystem::EncryptedFileSystem(std::shared_ptr<IFileSystem> testFileSystem)
    : FileSystem(""),
      _fileSystem(std::move(testFileSystem)),
      _passPhrase(_fileSystem->GetPath(""), SystemDisk(), std::bind_front(&EncryptedFileSystem::OpensAnyFile, this)) {}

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
    const std::optional<std::string> plain = Decipher(stored, _passPhrase.ForReading());
    if (!plain)
        k_debug->Error("Exception decrypting file - " + relativePath + ", this may be the result of tampering.");
    return plain.value_or("");
}

bool EncryptedFileSystem::OpensAnyFile(const std::string& phrase) const {
    std::error_code refusal;  // a folder that cannot be looked into decides nothing
    std::filesystem::recursive_directory_iterator entry(_fileSystem->GetPath(""), refusal);
    for (; !refusal && entry != end(entry); entry.increment(refusal)) {
        const int version = std::ifstream(entry->path(), std::ios::binary).peek();  // spares reading downloads whole
        if (version != FileFormat1 && version != FileFormat2) continue;
        const std::optional<std::string> stored = ReadFile(entry->path());
        if (stored && !Decipher(*stored, phrase).value_or("").empty()) return true;
    }
    return false;
}

}  // namespace Veskar::Core::FileManagement
