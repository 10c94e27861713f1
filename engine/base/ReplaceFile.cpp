#include "engine/base/ReplaceFile.h"

#include <cerrno>
#include <cstdio>

#include <unistd.h>

namespace Orvane {
namespace {

std::error_code FailureUnless(bool succeeded) {
    return succeeded ? std::error_code() : std::error_code(errno, std::generic_category());
}

std::error_code WriteToDisk(const std::string& path, std::string_view content) {
    std::FILE* file = std::fopen(path.c_str(), "wb");
    if (!file) return FailureUnless(false);
    const bool isWritten = content.empty() || std::fwrite(content.data(), content.size(), 1, file) == 1;
    const std::error_code writing = FailureUnless(isWritten && std::fflush(file) == 0 && fsync(fileno(file)) == 0);
    const std::error_code closing = FailureUnless(std::fclose(file) == 0);
    return writing ? writing : closing;
}

}  // namespace

std::error_code ReplaceFile(const std::string& path, const std::string& draftPath, std::string_view content) {
    if (const std::error_code failure = WriteToDisk(draftPath, content)) return failure;
    return FailureUnless(std::rename(draftPath.c_str(), path.c_str()) == 0);
}

}  // namespace Orvane
