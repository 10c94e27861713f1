/*
 * Carries out the `IDisk` steps with POSIX calls and reports each outcome as an error code.
 * Writing and flushing go through `WithOpenFile`, which opens, works and closes; the other steps
 * are single calls. `FailureUnless` reads `errno`, so nothing that could change it may come
 * between the failed call and this function.
 */
#include "engine/base/Disk.h"

#include <cerrno>
#include <cstdio>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Orvane {
namespace {

std::error_code FailureUnless(bool succeeded) {
    return succeeded ? std::error_code() : std::error_code(errno, std::generic_category());
}

template <class Work>
std::error_code WithOpenFile(const std::string& path, int flags, mode_t mode, Work work) {
    const int file = open(path.c_str(), flags | O_CLOEXEC, mode);
    if (file < 0) return FailureUnless(false);
    // The error is taken before `close`, which may overwrite `errno`. The file is closed either
    // way, and the first failure is the one reported.
    const std::error_code working = FailureUnless(work(file));
    const std::error_code closing = FailureUnless(close(file) == 0);
    return working ? working : closing;
}

bool WriteAll(int file, std::string_view content) {
    while (!content.empty()) {
        const ssize_t written = write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) content.remove_prefix(written);
    }
    return true;
}

struct PosixDisk : IDisk {
    std::error_code Write(const std::string& path, std::string_view content, FileAccess access) override {
        // `open` applies this mode only to a file it creates, less the umask. `fchmod` runs before
        // any content is written; should it fail, O_TRUNC has already emptied the file.
        const mode_t mode = access == FileAccess::OwnerOnly ? 0600 : 0666;
        return WithOpenFile(path, O_WRONLY | O_CREAT | O_TRUNC, mode, [&](int file) {
            // A file that was there already would keep its wider rights.
            return (access == FileAccess::Usual || fchmod(file, mode) == 0) && WriteAll(file, content);
        });
    }

    std::error_code Flush(const std::string& path) override {
        // Some file systems have no way to flush a folder, and say so with EINVAL.
        return WithOpenFile(path, O_RDONLY, 0, [](int file) { return fsync(file) == 0 || errno == EINVAL; });
    }

    std::error_code Rename(const std::string& from, const std::string& to) override {
        return FailureUnless(std::rename(from.c_str(), to.c_str()) == 0);
    }

    std::error_code RemoveFile(const std::string& path) override { return FailureUnless(unlink(path.c_str()) == 0); }
    // Makes one level only: a missing parent, or a folder that is already there, is a failure.
    std::error_code MakeFolder(const std::string& path) override {
        return FailureUnless(mkdir(path.c_str(), 0777) == 0);
    }
};

}  // namespace

IDisk& SystemDisk() {
    static constinit PosixDisk disk;
    return disk;
}

}  // namespace Orvane
