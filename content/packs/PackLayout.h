#pragma once

// Where things lie, relative to the folder of their pack.

#include <string>

namespace Veskar::Framework::Content::PackUtils {

inline std::string GetAssetBundleFileRelativePathInPack(const std::string& bundleName) {
    return "AssetBundles/" + bundleName;
}

inline std::string GetDataFileRelativePathInPack(const std::string& dataPath) {
    return "Data/" + dataPath;
}

inline std::string GetResourceRelativePathInRetainedResources(const std::string& path) {
    return "RetainedResources/" + path;
}

}  // namespace Veskar::Framework::Content::PackUtils
