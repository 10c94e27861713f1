/*
 * Builds the parts of the content system from the bottom up, handing each constructor references
 * to parts made before it. The accessors follow the pointers without a test, so `Create` must have
 * run before a part is asked for.
 */
#include "content/catalogue/BaseContentService.h"

#include "content/catalogue/ClientPermutationSetManager.h"
#include "content/catalogue/ContentCatalogManager.h"
#include "content/catalogue/PackPriorityManager.h"
#include "content/packs/AssetBundleManager.h"
#include "content/packs/ContentAbstractionSystem.h"
#include "content/packs/ContentPackManager.h"

namespace Veskar::Framework::Content {

// Defined here and not in the header, where the types that the pointers own are only declared and
// could not be deleted.
BaseContentService::BaseContentService() = default;
BaseContentService::~BaseContentService() = default;

void BaseContentService::Create() {
    _clientQualityResolver = CreateClientQualityResolver();
    _permutationSetManager = std::make_unique<ClientPermutationSetManager>(*_clientQualityResolver);
    _packManager = std::make_unique<ContentPackManager>();
    _catalogManager = std::make_unique<ContentCatalogManager>(*_permutationSetManager, *_packManager);
    _packPriorityManager = std::make_unique<Content::PackPriorityManager>();

    // In this order they hear of each pack: its bundles are known before its paths.
    _assetBundleManager = std::make_unique<Content::AssetBundleManager>(*_packManager);
    _cas = std::make_unique<ContentAbstractionSystem>(*_packManager, *_assetBundleManager);
}

}  // namespace Veskar::Framework::Content
