#pragma once

// The two records that the making of a build leaves among its assets. Each is read when it is first asked for, and
// kept. One that is missing is no fault; one that is broken throws a `JsonError`. Main thread only.

#include <optional>
#include <string>
#include <vector>

#include "engine/reflect/Members.h"

namespace Veskar::Framework::Content {

/// For the tools that make a build. The game reads none of it.
struct PreBuildInfo {
    std::vector<std::string> PrepackFilters;
    std::vector<std::string> MinimizePNGs;
    std::vector<std::string> DeleteFiles;
    ORVANE_MEMBERS(PreBuildInfo, (), PrepackFilters, MinimizePNGs, DeleteFiles)
};

struct PostBuildInfo {
    std::string ManifestName;           // the version of the game's content that this build asks for
    bool UseAsFallbackSetting = false;  // true: a version from the remote settings wins over it
    std::vector<std::string> PrePackedLocalPackNames;
    std::vector<std::string> PrePackedZips;  // the archives below "PrePackedContent", without extension
    ORVANE_MEMBERS(PostBuildInfo, (), ManifestName, UseAsFallbackSetting, PrePackedLocalPackNames, PrePackedZips)
};

class BuildInfoProvider {
public:
    static constexpr const char* k_preBuildInfoResourcesPath = "BuildInfo/PreBuildInfo";
    static constexpr const char* k_postBuildInfoResourcesPath = "BuildInfo/PostBuildInfo";

    /// Null when the build has none; the next call looks again.
    const PreBuildInfo* GetPreBuildInfo();
    /// An empty one when the build has none.
    const PostBuildInfo& GetPostBuildInfo();
    /// Each tells whether a record is kept afterwards.
    bool LoadPreBuildInfo();
    bool LoadPostBuildInfo();

    // For the tools that make a build. Saving writes into the folder of shipped assets, and throws when it cannot.
    static std::string PreBuildInfoFilePath();
    static std::string PostBuildInfoFilePath();
    void SetPreBuildInfo(PreBuildInfo info, bool save);
    void SetPostBuildInfo(PostBuildInfo info, bool save);
    void SavePreBuildInfo() const;
    void SavePostBuildInfo() const;

private:
    std::optional<PreBuildInfo> _preBuildInfo;
    std::optional<PostBuildInfo> _postBuildInfo;
};

}  // namespace Veskar::Framework::Content
