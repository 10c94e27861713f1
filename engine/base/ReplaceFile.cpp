#include "engine/base/ReplaceFile.h"

namespace Orvane {

std::error_code ReplaceFile(const std::string& path, const std::string& draftPath, std::string_view content,
                            FileAccess access, IDisk& disk) {
    std::error_code failure = disk.Write(draftPath, content, access);
    if (!failure) failure = disk.Flush(draftPath);
    if (!failure) failure = disk.Rename(draftPath, path);
    if (failure) {
        disk.RemoveFile(draftPath);  // on a full disk it holds the last of the space
        return failure;
    }

    const std::size_t slash = path.rfind('/');
    return disk.Flush(slash == path.npos ? "." : path.substr(0, slash + 1));
}

}  // namespace Orvane
