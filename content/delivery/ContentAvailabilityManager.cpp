/*
 * Joins what the catalogue knows of a pack with what the downloader knows of its file. The
 * catalogue is asked first, and the downloader only about a pack that is listed there but not
 * available. An aggregate takes the catalogue's state and then one such status for each pack of
 * the dependency.
 */
#include "content/delivery/ContentAvailabilityManager.h"

#include "content/catalogue/ContentCatalogManager.h"
#include "content/delivery/ContentDependency.h"

namespace Veskar::Framework::Content {

CatalogAvailabilityState ContentAvailabilityManager::GetCatalogAvailability() const {
    using enum CatalogAvailabilityState;
    // The order decides: an uninitialized service hides even a ready catalogue, and once the
    // catalogue is ready, a failing retrieval is no longer reported.
    if (!_contentDownloader.IsServiceInitialized()) return Uninitialized;
    if (_catalogManager.Ready()) return Available;
    return _contentDownloader.IsCatalogRetrievalFailing() ? Retrying : Requesting;
}

AvailabilityStatus ContentAvailabilityManager::GetPackAvailability(const std::string& name) const {
    // Readiness comes before existence, or every pack would be reported as missing while the
    // catalogue is still on its way.
    if (!_catalogManager.Ready()) return {AvailabilityState::NoInformationAvailable};
    if (!_catalogManager.DoesPackExist(name)) return {AvailabilityState::DoesNotExist};
    if (_catalogManager.IsPackAvailable(name)) return {.State = AvailabilityState::Available, .Progress = 1};

    AvailabilityStatus status;
    if (const auto state = _contentDownloader.TryGetPackDownloadState(name)) {
        status.State = AvailabilityUtils::GetAvailabilityStateForContentDownloadState(*state);
        status.DownloadState = *state;
        status.ErrorType =
            _contentDownloader.TryGetPackDownloadErrorType(name).value_or(ContentDownloadErrorType::None);
    }
    // A mounted version stays in use while a newer one is being fetched.
    if (_catalogManager.IsPackMounted(name)) status.State = AvailabilityState::Available;
    // These figures are the downloader's even for a mounted pack: with its update 40% done, it is
    // `Available` and 0.4 is passed as its progress, not 1.
    status.SetProgressAndSize(_contentDownloader.TryGetPackDownloadProgress(name).value_or(0),
                              _contentDownloader.TryGetPackSize(name).value_or(0));
    return status;
}

void ContentAvailabilityManager::PopulateAggregateAvailabilityStatus(AggregateAvailabilityStatus& aggregate,
                                                                     const ContentDependency* content) const {
    // `ContentGate` passes the same aggregate at each refresh, so the results of the last round
    // have to go first.
    aggregate.Reset();
    aggregate.CatalogState = GetCatalogAvailability();
    aggregate.CatalogManifestKey = _contentDownloader.GetCatalogManifestKey();
    if (!content) return;

    for (const PackDependency& pack : content->Packs()) aggregate.AddStatus(pack.Name, GetPackAvailability(pack.Name));
}

AggregateAvailabilityStatus ContentAvailabilityManager::CreateAggregateAvailabilityStatus(
    const ContentDependency* content) const {
    AggregateAvailabilityStatus aggregate;
    PopulateAggregateAvailabilityStatus(aggregate, content);
    return aggregate;
}

}  // namespace Veskar::Framework::Content
