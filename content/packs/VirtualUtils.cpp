/*
 * Splits virtual paths, builds small folder trees from them, and decides by type and extension how
 * an entry can be loaded.
 */
#include "content/packs/VirtualUtils.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace Veskar::Framework::Content::VirtualUtils {

std::vector<std::string> SplitVirtualPath(std::string_view path) {
    return Split(path, VirtualPathInfo::FolderSeparator);
}

VirtualPathInfo CreateSkeletonVirtualResourcePathFromString(std::string_view path, bool isResource) {
    const std::vector<std::string> segments = SplitVirtualPath(path);
    const auto root = std::make_shared<VirtualFolderInfo>();
    VirtualFolderInfo* deepest = root.get();
    // For a resource the last segment is no folder: "a/b/c.txt" gives the folders "a" and "b" and
    // the resource "c.txt". There must then be at least one segment.
    for (const std::string& name : std::span(segments).first(segments.size() - (isResource ? 1 : 0))) {
        deepest = &deepest->GetOrAddSubFolder(name);
    }

    VirtualPathInfo skeleton(deepest);
    // The path holds plain pointers to its folders, so the root has to travel with it, or the tree
    // would be destroyed on return.
    skeleton.Skeleton = root;
    if (isResource) {
        const auto resource = std::make_shared<VirtualResourceInfo>();
        resource->Name = segments.back();
        resource->VirtualFolder = deepest;
        // The table keeps the resource alive after this block, as `VirtualResource` does not own
        // it.
        deepest->VirtualResources.emplace(resource->Name, resource);
        skeleton.VirtualResource = resource.get();
    }
    return skeleton;
}

bool CanLoadVirtualResourceTypeAsAsset(VirtualResourceType type) {
    return type == VirtualResourceType::AssetBundleResource || type == VirtualResourceType::Resources;
}

bool CanLoadVirtualResourceTypeAsData(const VirtualResourceInfo& info) {
    // A plain file counts as data whatever its extension, while an asset needs one from the list:
    // "txt" passes, "png" does not.
    return info.Type == VirtualResourceType::ConventionalData ||
           (CanLoadVirtualResourceTypeAsAsset(info.Type) && CanLoadExtensionAsTextAsset(info.Extension()));
}

bool CanLoadExtensionAsTextAsset(std::string_view extension) {
    // The match is exact, so the extension must come in lower case and without its dot.
    return std::ranges::find(k_dataAssetExtensions, extension) != k_dataAssetExtensions.end();
}

std::string_view GetSymbolForVirtualResourceType(VirtualResourceType type) {
    switch (type) {
        case VirtualResourceType::ConventionalData: return "D";
        case VirtualResourceType::AssetBundleResource: return "A";
        case VirtualResourceType::Resources: return "R";
    }
    // Reached by a number that belongs to no enumerator.
    return "?";
}

}  // namespace Veskar::Framework::Content::VirtualUtils
