#pragma once

// Reads the manifests and lists that lie on the device or came with the build, and stores manifests. What is wrong with
// one is logged, and it counts as absent. Include it in .cpp files.

#include "engine/base/Log.h"
#include "engine/json/Json.h"
#include "services/files/IFileSystem.h"

namespace Veskar::Core::DLCService {

enum class StoredKind { Plain, ManifestCache };

void LogUnreadableJson(const JsonError& failure, std::string_view text, StoredKind kind);
void LogEmptyManifestCache(const std::string& path);

/// An empty text gives none without a word.
template <class Record>
std::optional<Record> ParseOrLog(std::string_view text, StoredKind kind = StoredKind::Plain) {
    try {
        return FromJson<Record>(text);
    } catch (const JsonError& failure) {
        LogUnreadableJson(failure, text, kind);
        return std::nullopt;
    }
}

/// A file that cannot be used is deleted, if the disk allows it.
template <class Manifest>
std::optional<Manifest> TryLoadManifestCache(FileManagement::IFileSystem& fileSystem, const std::string& path) {
    std::optional<Manifest> manifest;
    Guarded([&] {
        if (!fileSystem.FileExists(path)) return;

        const std::string text = fileSystem.LoadFile(path);
        if (text.empty()) LogEmptyManifestCache(path);
        manifest = ParseOrLog<Manifest>(text, StoredKind::ManifestCache);
        if (!manifest) fileSystem.DeleteFile(path);
    });
    return manifest;
}

/// A failure is only logged: this session has the manifest all the same.
void SaveManifestCache(FileManagement::IFileSystem& fileSystem, const std::string& path, std::string_view json,
                       const char* kindForLog);

}  // namespace Veskar::Core::DLCService
