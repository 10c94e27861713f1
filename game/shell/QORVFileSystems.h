#pragma once

#include <memory>
#include <string>

#include "services/files/EncryptedFileSystem.h"

namespace Veskar::Game {

/// A plain and an encrypted file system over one folder.
struct QORVFileSystems {
    explicit QORVFileSystems(const std::string& folder, IDisk& disk = SystemDisk())
        : Unencrypted(std::make_shared<Core::FileManagement::UnencryptedFileSystem>(folder, disk)) {
        const auto encrypted = std::make_shared<Core::FileManagement::EncryptedFileSystem>(folder, disk);
        encrypted->PreparePassPhrase();
        Encrypted = encrypted;
    }

    std::shared_ptr<Core::FileManagement::IFileSystem> Unencrypted;
    std::shared_ptr<Core::FileManagement::IFileSystem> Encrypted;
};

}  // namespace Veskar::Game
