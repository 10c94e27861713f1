#pragma once

// Tells how far the catalogue, a pack or a whole dependency has come. It keeps nothing. `Available` means installed:
// whether the pack could be mounted is not asked.

#include "content/delivery/AvailabilityStatus.h"

namespace Veskar::Framework::Content {

class ContentCatalogManager;
class ContentDependency;

class ContentAvailabilityManager {
public:
    ContentAvailabilityManager(const ContentCatalogManager& catalogManager, const IContentDownloader& contentDownloader)
        : _catalogManager(catalogManager), _contentDownloader(contentDownloader) {}

    CatalogAvailabilityState GetCatalogAvailability() const;
    AvailabilityStatus GetPackAvailability(const std::string& name) const;

    // Without `content`, the aggregate tells only of the catalogue.
    void PopulateAggregateAvailabilityStatus(AggregateAvailabilityStatus& aggregate,
                                             const ContentDependency* content) const;
    AggregateAvailabilityStatus CreateAggregateAvailabilityStatus(const ContentDependency* content) const;

private:
    const ContentCatalogManager& _catalogManager;
    const IContentDownloader& _contentDownloader;
};

}  // namespace Veskar::Framework::Content
