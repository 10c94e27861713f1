#pragma once

// Whether content is on the device; if not, why not, and how far its download has come.

#include <map>

#include "content/delivery/IContentDownloader.h"
#include "engine/base/OrderedMap.h"

namespace Veskar::Framework::Content {

/// The most pessimistic first.
enum class AvailabilityState {
    NoInformationAvailable,
    DoesNotExist,
    GatheringInformation,
    NotRequested,
    NotProgressing,
    Progressing,
    Available,
};
ORVANE_ENUM(AvailabilityState, NoInformationAvailable, DoesNotExist, GatheringInformation, NotRequested, NotProgressing,
            Progressing, Available)

enum class CatalogAvailabilityState { Uninitialized, Requesting, Retrying, Available };

struct AvailabilityStatus {
    AvailabilityState State = AvailabilityState::NoInformationAvailable;
    ContentDownloadState DownloadState = ContentDownloadState::None;
    ContentDownloadErrorType ErrorType = ContentDownloadErrorType::None;
    float Progress = 0;  // 0 to 1
    std::int64_t ProgressBytes = 0;
    std::int64_t TotalBytes = 0;

    void SetProgressAndSize(std::int64_t progress, std::int64_t size);
    void SetProgressAndSize(float progress, std::int64_t size);
};

/// The statuses of all packs of one dependency.
class AggregateAvailabilityStatus {
public:
    std::string CatalogManifestKey;
    CatalogAvailabilityState CatalogState = CatalogAvailabilityState::Uninitialized;

    void AddStatus(const std::string& name, const AvailabilityStatus& status);
    void Reset() { *this = {}; }

    /// `Available` when there are no packs.
    AvailabilityState GetMostPessimisticAvailabilityState() const;
    std::int64_t GetTotalProgressInBytes() const { return SumOf(&AvailabilityStatus::ProgressBytes); }
    std::int64_t GetTotalSizeInBytes() const { return SumOf(&AvailabilityStatus::TotalBytes); }
    /// These three in one.
    AvailabilityStatus GetAggregate() const;

    /// The names of the packs that have failed, by their error.
    std::map<ContentDownloadErrorType, std::vector<std::string>> GetErrorInformation() const;
    std::string GetReport() const;

private:
    std::int64_t SumOf(std::int64_t AvailabilityStatus::*bytes) const;

    OrderedMap<std::string, AvailabilityStatus> _contentStatuses;
};

namespace AvailabilityUtils {

AvailabilityState GetPessimisticCombinedState(AvailabilityState a, AvailabilityState b);
AvailabilityState GetAvailabilityStateForContentDownloadState(ContentDownloadState state);

}  // namespace AvailabilityUtils

/// Whether a screen that waits should tell of trouble.
namespace GatingUtils {

bool IsCatalogAvailabilityStateError(CatalogAvailabilityState state);
bool IsAvailabilityStateError(AvailabilityState state);

}  // namespace GatingUtils
}  // namespace Veskar::Framework::Content
