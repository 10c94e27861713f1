#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/base/Orvane.h"

namespace Veskar::Framework::Utils {

struct FileExtensionConsts {
    static constexpr std::string_view k_tmp = ".tmp";
    static constexpr std::string_view k_json = ".json";
    static constexpr std::string_view k_png = ".png";
    static constexpr std::string_view k_template = k_json;
};

/// What the file system refuses is thrown as a `std::system_error`.
struct FileUtils {
    enum class Location { UNDEFINED, PERSISTENT, CACHE, STREAMING_ASSETS, RESOURCES, ASSET_BUNDLE };

    /// A file inside an Android package cannot be tested, and is taken as present.
    static bool DoesFileExist(const std::string& path);
    static void DeleteAtPath(const std::string& path);

    /// Makes missing folders. Whenever the process or the power ends, there is either the whole old file or the whole
    /// new one.
    static void SaveToFile(std::string_view fileName, std::string_view fileExtension, std::string_view data,
                           Location location = Location::PERSISTENT);
};

struct PathUtils {
    static constexpr char k_forwardSlash = '/';
    static constexpr std::string_view k_persistentSaveDataPath = "OrvaneProjectSaveData/";
    static constexpr std::string_view k_cacheDataPath = "OrvaneProjectCacheData/";
    static constexpr std::string_view k_resourcesPath = "Assets/Resources/";
    static constexpr std::string_view k_assetDatabasePath = "Assets/";
    static constexpr std::string_view k_jarPrefix = "jar:file://";

    /// The location's root, which ends in a slash, then the parts with nothing between them.
    static std::string BuildLocationFilePath(FileUtils::Location location,
                                             std::initializer_list<std::string_view> parts);
    static std::string BuildPath(char separator, std::initializer_list<std::string_view> parts);
};

}  // namespace Veskar::Framework::Utils
