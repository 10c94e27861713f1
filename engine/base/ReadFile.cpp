#include "engine/base/ReadFile.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <memory>

namespace Orvane {

std::optional<std::string> ReadFile(const std::string& path, std::size_t most) {
    std::string content;
    const std::error_code failure = ReadFileInPieces(
        path, [&](std::string_view piece) { content += piece; }, most);
    return failure ? std::nullopt : std::optional(std::move(content));
}

std::error_code ReadFileInPieces(const std::string& path, const std::function<void(std::string_view)>& take,
                                 std::size_t most) {
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rbe"), &std::fclose);
    if (!file) return {errno, std::generic_category()};

    char piece[1 << 15];
    while (const std::size_t size = std::fread(piece, 1, std::min(most, sizeof piece), file.get())) {
        take({piece, size});
        most -= size;
    }
    return std::ferror(file.get()) ? std::make_error_code(std::errc::io_error) : std::error_code();
}

}  // namespace Orvane
