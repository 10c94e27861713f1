#pragma once

// What cannot be lost lies in two files alike: at its path, and beside it as its copy. While they differ, the one that
// is sound serves, and mends the other. A disk that refuses to be mended is asked again at the next look.

#include <functional>

#include "services/files/IFileSystem.h"

namespace Veskar::Core::FileManagement::KeptTwice {

std::string CopyOf(const std::string& path);

/// Gives the path of a sound one, or else `path`. Where the disk would not give one that may be sound, what it threw is
/// thrown.
std::string FindSound(IFileSystem& files, const std::string& path,
                      const std::function<bool(const std::string& path)>& isSound);

/// For after a save to `path`. Does not wait for the disk, so that a save takes no longer than any other.
void RenewCopy(IFileSystem& files, const std::string& path);

}  // namespace Veskar::Core::FileManagement::KeptTwice
