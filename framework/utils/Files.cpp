#include "framework/utils/Files.h"

#include <filesystem>

#include "engine/base/Format.h"
#include "engine/base/ReplaceFile.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace Veskar::Framework::Utils {
namespace {

std::string RootOf(FileUtils::Location location) {
    using enum FileUtils::Location;
    switch (location) {
        case PERSISTENT: return Format("{0}/{1}", Device::SaveFolder(), PathUtils::k_persistentSaveDataPath);
        case CACHE: return Format("{0}/{1}", Device::CacheFolder(), PathUtils::k_cacheDataPath);
        case STREAMING_ASSETS: return Device::ShippedFolder() + "/";
        case RESOURCES: return std::string(PathUtils::k_resourcesPath);
        default: return {};
    }
}

}  // namespace

bool FileUtils::DoesFileExist(const std::string& path) {
    return Contains(path, PathUtils::k_jarPrefix) || std::filesystem::is_regular_file(path);
}

void FileUtils::DeleteAtPath(const std::string& path) {
    if (DoesFileExist(path)) std::filesystem::remove(path);
}

void FileUtils::SaveToFile(std::string_view fileName, std::string_view fileExtension, std::string_view data,
                           Location location) {
    const std::string target = PathUtils::BuildLocationFilePath(location, {fileName, fileExtension});
    const std::string draft = PathUtils::BuildLocationFilePath(location, {fileName, FileExtensionConsts::k_tmp});

    const std::filesystem::path folder = std::filesystem::path(draft).parent_path();
    if (!folder.empty()) std::filesystem::create_directories(folder);
    if (const std::error_code failure = ReplaceFile(target, draft, data)) throw std::system_error(failure, target);
}

std::string PathUtils::BuildLocationFilePath(FileUtils::Location location,
                                             std::initializer_list<std::string_view> parts) {
    return RootOf(location) + Join(parts, "");
}

std::string PathUtils::BuildPath(char separator, std::initializer_list<std::string_view> parts) {
    return Join(parts, std::string(1, separator));
}

}  // namespace Veskar::Framework::Utils
