#pragma once

// Where the bytes of assets come from. Names are relative, with "/" and with their extension: "Data/Runner.json".

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Orvane.h"

namespace Orvane {

enum class Subfolders { Skip, Enter };

struct IAssetFiles {
    static constexpr std::size_t MaxBytes = 64 << 20;

    virtual ~IAssetFiles() = default;
    /// None if there is no such file; throws if there is one that cannot be read.
    virtual std::optional<std::string> Read(const std::string& name) = 0;
    /// `folder` is empty or ends with "/". In any order.
    virtual std::vector<std::string> List(const std::string& folder, Subfolders subfolders) = 0;
};

struct MemoryFiles final : IAssetFiles {
    std::optional<std::string> Read(const std::string& name) override;
    std::vector<std::string> List(const std::string& folder, Subfolders subfolders) override;

    std::map<std::string, std::string> Files;
};

std::unique_ptr<IAssetFiles> OpenAssetFolder(std::string_view folder);
/// Null if the file is missing or no zip archive.
std::unique_ptr<IAssetFiles> OpenAssetArchive(const std::string& file);

/// Whether it stays inside the asset folder, and is the only spelling of what it means.
bool IsProperAssetPath(std::string_view path);
/// Cuts the last extension only.
std::string_view WithoutExtension(std::string_view name);
std::string_view LastWordOf(std::string_view path);

}  // namespace Orvane
