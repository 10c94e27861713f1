#pragma once

// Keeps whole files enciphered and tamper-evident: a header, then the body under a key that is derived from the pass
// phrase and the time of writing. A file that is damaged, cut short, edited or written under another pass phrase reads
// as empty, and stays as it is. A missing one is an error, as in any file system.

#include <memory>

#include "services/files/PassPhrase.h"

namespace Veskar::Core::FileManagement {

class EncryptedFileSystem : public FileSystem {
public:
    static constexpr std::int16_t Md5HashSize = 16;
    static constexpr std::int16_t HeaderSize = 28;
    static constexpr int FileFormat1 = 1;
    static constexpr int FileFormat2 = 2;
    static constexpr int FileFormat1Iterations = 1000;
    static constexpr int FileFormat2Iterations = 1;

    explicit EncryptedFileSystem(const std::string& persistentDataPath, IDisk& disk = SystemDisk());
    /// Saves and loads through another file system, and has no base of its own.
    explicit EncryptedFileSystem(std::shared_ptr<IFileSystem> testFileSystem);

    /// For the start of the application: makes the folder's pass phrase where there is none and none is set. On a full
    /// disk that is only logged, and the first save tries again.
    void PreparePassPhrase();

    void SaveFile(const std::string& relativePath, std::string_view contents) override;
    std::string LoadFile(const std::string& relativePath) override;

    /// The older format, which is still read.
    void SaveFileV1(const std::string& relativePath, std::string_view contents);
    void SaveFileV2(const std::string& relativePath, std::string_view contents);

private:
    void SaveFileInternal(const std::string& relativePath, std::string_view contents, int version, int iterations);
    bool OpensAnyFile(const std::string& phrase) const;

    std::shared_ptr<IFileSystem> _fileSystem;  // holds the enciphered bytes
    PassPhrase _passPhrase;
};

}  // namespace Veskar::Core::FileManagement
