#pragma once

// Puts the content system together, and owns all of it for its whole life. It starts without any pack: the catalogue
// brings them later. A game derives from it to say which quality a device gets. Main thread only.

#include <memory>

#include "content/catalogue/BuildInfoProvider.h"

namespace Veskar::Framework::Content {

class AssetBundleManager;
class ClientPermutationSetManager;
class ContentAbstractionSystem;
class ContentCatalogManager;
class ContentPackManager;
class PackPriorityManager;
struct IClientQualityResolver;

struct IContentService {
    virtual ~IContentService() = default;

    virtual ContentCatalogManager& CatalogManager() = 0;
    virtual Content::PackPriorityManager& PackPriorityManager() = 0;
    virtual ClientPermutationSetManager& PermutationSetManager() = 0;
    virtual ContentAbstractionSystem& CAS() = 0;
};

class BaseContentService : public IContentService {
public:
    ~BaseContentService() override;

    ContentCatalogManager& CatalogManager() override { return *_catalogManager; }
    Content::PackPriorityManager& PackPriorityManager() override { return *_packPriorityManager; }
    ClientPermutationSetManager& PermutationSetManager() override { return *_permutationSetManager; }
    ContentAbstractionSystem& CAS() override { return *_cas; }

    Content::BuildInfoProvider& BuildInfoProvider() { return _buildInfoProvider; }
    IClientQualityResolver& ClientQualityResolver() { return *_clientQualityResolver; }
    ContentPackManager& PackManager() { return *_packManager; }
    Content::AssetBundleManager& AssetBundleManager() { return *_assetBundleManager; }

protected:
    BaseContentService();

    /// For the derived class's constructor to call: that of the base could not ask it for the resolver.
    void Create();
    virtual std::unique_ptr<IClientQualityResolver> CreateClientQualityResolver() = 0;

private:
    // Each may refer to those above it.
    Content::BuildInfoProvider _buildInfoProvider;
    std::unique_ptr<IClientQualityResolver> _clientQualityResolver;
    std::unique_ptr<ClientPermutationSetManager> _permutationSetManager;
    std::unique_ptr<ContentPackManager> _packManager;
    std::unique_ptr<ContentCatalogManager> _catalogManager;
    std::unique_ptr<Content::PackPriorityManager> _packPriorityManager;
    std::unique_ptr<Content::AssetBundleManager> _assetBundleManager;
    std::unique_ptr<ContentAbstractionSystem> _cas;
};

}  // namespace Veskar::Framework::Content
