#include "engine/device/FolderLock.h"

#include <cerrno>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "engine/base/Errors.h"

namespace Orvane {

FolderLock::FolderLock(const std::string& folder) : _folder(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    if (_folder < 0 || flock(_folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    close(_folder);
    throw Error("Another game is running on the data folder " + folder);
}

FolderLock::~FolderLock() {
    if (_folder >= 0) close(_folder);
}

}  // namespace Orvane
