/*
 * Keeps two records about a build, one from before it and one from after, each read from a JSON
 * text asset when first asked for. Setting one replaces the kept value and, on request, writes it
 * as JSON to the file below the resources folder.
 */
#include "content/catalogue/BuildInfoProvider.h"

#include "content/catalogue/CatalogUtils.h"
#include "engine/assets/Assets.h"
#include "engine/json/Json.h"
#include "services/files/FileSystem.h"

namespace Veskar::Framework::Content {
namespace {

// Without an asset the kept value stays as it was, so the result tells whether there is a value at
// all, not whether one was just read.
template <class Info>
bool LoadBuildInfo(const char* resourcesPath, std::optional<Info>& kept) {
    if (const TextAsset* asset = Assets::Load<TextAsset>(resourcesPath)) kept = FromJson<Info>(asset->Text());
    return kept.has_value();
}

std::string BuildInfoFilePath(const char* resourcesPath) {
    return CatalogUtils::ResourcesFileSystemPath() + '/' + resourcesPath + ".json";
}

void SaveBuildInfo(const std::string& filePath, std::string_view json) {
    Core::FileManagement::UnencryptedFileSystem(CatalogUtils::ResourcesFileSystemPath()).SaveFile(filePath, json);
}

}  // namespace

// Null when there is neither a kept value nor an asset; the next call then looks for the asset
// again.
const PreBuildInfo* BuildInfoProvider::GetPreBuildInfo() {
    return _preBuildInfo || LoadPreBuildInfo() ? &*_preBuildInfo : nullptr;
}

// Without an asset a default value is kept and returned, so later calls no longer look for one.
const PostBuildInfo& BuildInfoProvider::GetPostBuildInfo() {
    return _postBuildInfo || LoadPostBuildInfo() ? *_postBuildInfo : _postBuildInfo.emplace();
}

bool BuildInfoProvider::LoadPreBuildInfo() {
    return LoadBuildInfo(k_preBuildInfoResourcesPath, _preBuildInfo);
}

bool BuildInfoProvider::LoadPostBuildInfo() {
    return LoadBuildInfo(k_postBuildInfoResourcesPath, _postBuildInfo);
}

std::string BuildInfoProvider::PreBuildInfoFilePath() {
    return BuildInfoFilePath(k_preBuildInfoResourcesPath);
}

std::string BuildInfoProvider::PostBuildInfoFilePath() {
    return BuildInfoFilePath(k_postBuildInfoResourcesPath);
}

// Without `save` the value lasts only as long as this object.
void BuildInfoProvider::SetPreBuildInfo(PreBuildInfo info, bool save) {
    _preBuildInfo = std::move(info);
    if (save) SavePreBuildInfo();
}

void BuildInfoProvider::SetPostBuildInfo(PostBuildInfo info, bool save) {
    _postBuildInfo = std::move(info);
    if (save) SavePostBuildInfo();
}

void BuildInfoProvider::SavePreBuildInfo() const {
    SaveBuildInfo(PreBuildInfoFilePath(), ToJson(_preBuildInfo));
}

void BuildInfoProvider::SavePostBuildInfo() const {
    SaveBuildInfo(PostBuildInfoFilePath(), ToJson(_postBuildInfo));
}

}  // namespace Veskar::Framework::Content
