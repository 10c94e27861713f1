#pragma once

#include <functional>

#include "services/files/FileSystem.h"

namespace Veskar::Core::FileManagement {

/// One for the whole application: `Global<EncryptionSettings>()`, set before the first file system is made.
struct EncryptionSettings {
    /// The pass phrase of encrypted files. Empty: a random one, kept beside the saves.
    std::string RandomKey;
};

/// The pass phrase of one save folder: the one that is set, or else the one in the folder's own file, which only its
/// owner may read. The file is kept twice, once its phrase has opened another. It is looked at for every use, since the
/// folder may be emptied while the game runs.
class PassPhrase : private UnencryptedFileSystem {
public:
    static constexpr const char* FileName = "PassPhrase.key";
    static constexpr std::size_t Length = 41;

    /// So many printable ASCII characters.
    static bool IsWellFormed(std::string_view phrase);

    using Test = std::function<bool(const std::string& phrase)>;

    /// `opensAnyFile` is asked only while the two copies of the phrase differ.
    PassPhrase(std::string folder, IDisk& disk, Test opensAnyFile);

    /// Empty while there is none.
    const std::string& ForReading();
    /// Returns only when the phrase will outlive a power cut; throws when it cannot be kept.
    const std::string& ForWriting();

private:
    void SaveFile(const std::string& relativePath, std::string_view contents) override {
        WriteBytes(relativePath, contents, FileAccess::OwnerOnly);
    }
    /// Empty for none.
    std::string ReadKept();

    Test _opensAnyFile;
    std::string _setting;
    std::string _phrase;   // the last that was read or made
    bool _isSafe = false;  // its file is known to have reached the disk
};

}  // namespace Veskar::Core::FileManagement
