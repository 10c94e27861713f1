/*
 * Stands for one pack's folder: it can read the pack's description on construction, and it finds
 * and reads files. `ReadFile` and the search for "Info.json" both go through `FindFile`, which
 * resolves a path and gives it back only for a regular file inside the folder. A description that
 * is refused is logged and leaves no info, while `ReadFile` throws.
 */
#include "content/packs/Pack.h"

#include <filesystem>

#include "content/packs/PackInfoJsonReader.h"
#include "engine/assets/AssetFiles.h"
#include "engine/base/ReadFile.h"
#include "engine/base/Text.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {

// `LoadPackInfo` uses `_fileSystemPath`, so the class must declare that member before `_packInfo`:
// the declaration sets the order, not this list.
Pack::Pack(std::string fileSystemPath, std::string_view expectedName)
    : _fileSystemPath(std::move(fileSystemPath)), _packInfo(LoadPackInfo(expectedName)) {}

Pack::Pack(std::string fileSystemPath, std::optional<PackInfo> info)
    : _fileSystemPath(std::move(fileSystemPath)), _packInfo(std::move(info)) {}

std::string Pack::GetFullPathForPackRelativePath(std::string_view relativePath) const {
    return Format("{0}/{1}", _fileSystemPath, relativePath);
}

std::optional<std::string> Pack::FindFile(const std::string& fullPath) const {
    namespace fs = std::filesystem;
    // System calls would take the path to end at the zero byte and look up a shorter one.
    if (fullPath.find('\0') != fullPath.npos) return std::nullopt;

    // What cannot be resolved comes back empty.
    std::error_code ignored;
    const std::string folder = fs::canonical(_fileSystemPath, ignored), file = fs::canonical(fullPath, ignored);
    // Links and ".." are resolved by now, so "/packs/a/../b/x" has become "/packs/b/x" and is
    // refused for the folder "/packs/a". The added "/" keeps out "/packs/ab/x". Without the test
    // for an empty folder the prefix would be a bare "/", which fits every absolute path.
    if (folder.empty() || !file.starts_with(folder + '/') || !fs::is_regular_file(file, ignored)) return std::nullopt;
    return file;
}

std::string Pack::ReadFile(const std::string& fullPath) const {
    const std::optional<std::string> file = FindFile(fullPath);
    if (!file) throw Error(Format("The file {0} doesn't exist.", fullPath));

    if (std::optional<std::string> bytes = Orvane::ReadFile(*file)) return std::move(*bytes);
    throw Error(Format("The file {0} cannot be read.", fullPath));
}

std::optional<PackInfo> Pack::LoadPackInfo(std::string_view expectedName) const {
    const std::string name = "Info.json", path = GetFullPathForPackRelativePath(name);
    if (!FindFile(path)) {
        Logging::LogUtils::ErrorLog("Couldn't find PackInfo file at " + path);
        return std::nullopt;
    }
    try {
        // Read as an asset is, so that one of absurd size is refused before it is in memory.
        PackInfo info = PackInfoJsonReader().ReadPackInfo(OpenAssetFolder(_fileSystemPath)->Read(name).value_or(""));
        // Thrown inside the `try`, so that a refused name is logged in the same way as an error of
        // the reader. Without an expected name, any name but an empty one will do.
        if (info.Name.empty()) throw Error("it has no name");
        if (!expectedName.empty() && !EqualsIgnoringCase(info.Name, expectedName))
            throw Error("it belongs to the pack " + info.Name);
        return info;
    } catch (const Error& failure) {
        Logging::LogUtils::ErrorLog(Format("PackInfo file at {0} failed to deserialize: {1}", path, failure.what()));
        return std::nullopt;
    }
}

}  // namespace Veskar::Framework::Content
