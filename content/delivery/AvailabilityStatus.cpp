#include "content/delivery/AvailabilityStatus.h"

#include "content/dlc/ByteCounts.h"
#include "engine/base/Format.h"

namespace Veskar::Framework::Content {

namespace ByteCounts = Core::DLCService::ByteCounts;

void AvailabilityStatus::SetProgressAndSize(std::int64_t progress, std::int64_t size) {
    Progress = size > 0 ? static_cast<float>(static_cast<double>(progress) / static_cast<double>(size)) : 0;
    ProgressBytes = progress;
    TotalBytes = size;
}

void AvailabilityStatus::SetProgressAndSize(float progress, std::int64_t size) {
    Progress = progress;
    ProgressBytes = ByteCounts::Share(size, progress);
    TotalBytes = size;
}

void AggregateAvailabilityStatus::AddStatus(const std::string& name, const AvailabilityStatus& status) {
    _contentStatuses.insert_or_assign(name, status);
}

AvailabilityState AggregateAvailabilityStatus::GetMostPessimisticAvailabilityState() const {
    auto state = AvailabilityState::Available;
    for (const auto& [name, status] : _contentStatuses)
        state = AvailabilityUtils::GetPessimisticCombinedState(state, status.State);
    return state;
}

std::int64_t AggregateAvailabilityStatus::SumOf(std::int64_t AvailabilityStatus::*bytes) const {
    std::int64_t sum = 0;
    for (const auto& [name, status] : _contentStatuses) sum = ByteCounts::Sum(sum, status.*bytes);
    return sum;
}

AvailabilityStatus AggregateAvailabilityStatus::GetAggregate() const {
    AvailabilityStatus aggregate{GetMostPessimisticAvailabilityState()};
    aggregate.SetProgressAndSize(GetTotalProgressInBytes(), GetTotalSizeInBytes());
    return aggregate;
}

std::map<ContentDownloadErrorType, std::vector<std::string>> AggregateAvailabilityStatus::GetErrorInformation() const {
    std::map<ContentDownloadErrorType, std::vector<std::string>> packsByError;
    for (const auto& [name, status] : _contentStatuses) {
        if (status.DownloadState == ContentDownloadState::CriticalError) packsByError[status.ErrorType].push_back(name);
    }
    return packsByError;
}

std::string AggregateAvailabilityStatus::GetReport() const {
    std::string report = "Availability Status of Packs:\n";
    for (const auto& [name, status] : _contentStatuses)
        report += Format("   {0}: {1} {2}%", name, status.State, static_cast<int>(status.Progress * 100)) + "\n";
    return report;
}

AvailabilityState AvailabilityUtils::GetPessimisticCombinedState(AvailabilityState a, AvailabilityState b) {
    return std::min(a, b);
}

AvailabilityState AvailabilityUtils::GetAvailabilityStateForContentDownloadState(ContentDownloadState state) {
    using enum ContentDownloadState;
    switch (state) {
        case Initialise: return AvailabilityState::GatheringInformation;
        case ReadyToDownload: return AvailabilityState::NotRequested;
        case Queued:
        case Downloading:
        case ReadyToInstall:
        case Installing: return AvailabilityState::Progressing;
        case Installed: return AvailabilityState::Available;
        case CriticalError: return AvailabilityState::NotProgressing;
        default: return AvailabilityState::DoesNotExist;
    }
}

bool GatingUtils::IsCatalogAvailabilityStateError(CatalogAvailabilityState state) {
    return state == CatalogAvailabilityState::Retrying;
}

bool GatingUtils::IsAvailabilityStateError(AvailabilityState state) {
    using enum AvailabilityState;
    return state == NoInformationAvailable || state == DoesNotExist || state == NotRequested || state == NotProgressing;
}

}  // namespace Veskar::Framework::Content
