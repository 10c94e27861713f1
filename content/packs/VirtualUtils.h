#pragma once

#include <array>

#include "content/packs/VirtualPathInfo.h"

namespace Veskar::Framework::Content::VirtualUtils {

/// Of assets that can be read as text too.
inline constexpr std::array<std::string_view, 9> k_dataAssetExtensions = {"txt",  "json", "bytes", "xml", "csv",
                                                                          "yaml", "fnt",  "htm",   "html"};

/// At every "/"; empty segments are kept.
std::vector<std::string> SplitVirtualPath(std::string_view path);
/// A path with folders of its own, one in the other, below a root without name.
VirtualPathInfo CreateSkeletonVirtualResourcePathFromString(std::string_view path, bool isResource);

bool CanLoadVirtualResourceTypeAsAsset(VirtualResourceType type);
bool CanLoadVirtualResourceTypeAsData(const VirtualResourceInfo& info);
bool CanLoadExtensionAsTextAsset(std::string_view extension);
std::string_view GetSymbolForVirtualResourceType(VirtualResourceType type);

}  // namespace Veskar::Framework::Content::VirtualUtils
