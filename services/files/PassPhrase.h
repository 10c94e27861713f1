#pragma once

#include "services/files/FileSystem.h"

namespace Veskar::Core::FileManagement {

/// One for the whole application: `Global<EncryptionSettings>()`, set before the first file system is made.
struct EncryptionSettings {
    /// The pass phrase of encrypted files. Empty: a random one, kept beside the saves.
    std::string RandomKey;
};

/// The pass phrase of one save folder: the one that is set, or else the one in the folder's own file, which only its
/// owner may read. That file is made on the way to the first encrypted one, so a full disk cannot stop the start.
class PassPhrase : private UnencryptedFileSystem {
public:
    static constexpr const char* FileName = "PassPhrase.key";
    static constexpr std::size_t Length = 41;

    PassPhrase(std::string folder, IDisk& disk);

    /// Empty while there is none. Changes nothing on the disk.
    const std::string& ForReading();
    /// Returns only when the phrase will outlive a power cut; throws when it cannot be kept.
    const std::string& ForWriting();

private:
    std::string _phrase;
    bool _isSafe;
};

}  // namespace Veskar::Core::FileManagement
