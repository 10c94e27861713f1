#pragma once

#include <string>

#include "engine/base/Orvane.h"

namespace Orvane {

/// Keeps other games out of a folder for as long as it lives. The system holds the lock, on the folder itself: it
/// leaves no file, and ends with the process however that ends.
class FolderLock {
public:
    /// Throws an `Error` when somebody else holds the folder. One that cannot be locked at all is used without.
    explicit FolderLock(const std::string& folder);
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;
    ~FolderLock();

private:
    int _folder;
};

}  // namespace Orvane
