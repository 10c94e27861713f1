/*
 * Passes at depth None without touching the disk, and otherwise only if the path is a directory;
 * an error while looking counts as a failure.
 */
#include "content/catalogue/IntegrityUtils.h"

#include <filesystem>

namespace Veskar::Framework::Content {

IntegrityReport IntegrityUtils::CreateIntegrityReport(const std::string& path, IntegrityDepth depth) {
    std::error_code ignored;
    return {.Depth = depth, .Passed = depth == IntegrityDepth::None || std::filesystem::is_directory(path, ignored)};
}

}  // namespace Veskar::Framework::Content
