/*
 * Shows the files of the download service and lets a tester uninstall them, reset their errors and
 * set their priorities. In each frame the list adds and removes elements to match the service's
 * files and hands the service to each remaining element, which looks up its own file. Uninstall
 * and reset only call the service; what comes of it appears when a later frame reads the service
 * again. Two further components rebuild the totals and the manifest text in the same way. The
 * service is looked up for each use, and may be absent.
 */
#include "qa/pages/DLCServiceDebugMenuPage.h"

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/net/Address.h"

namespace Veskar::Core::DLCService::Debug {
namespace {

using enum DLCFile::FSMState;

constexpr Colour k_workingYellow{1, 235 / 255.f, 4 / 255.f};

DLCService* FindDownloads() {
    return Services::ServiceManager::Get<DLCService>();
}

std::int64_t Kilobytes(std::int64_t bytes) {
    // Whole division drops the rest: 2047 bytes show as 1 and 1000 bytes as 0.
    return bytes / 1024;
}

}  // namespace

void DLCFileScrollElement::Initialise(const std::string& fileId) {
    // Must be set before the first Refresh, which finds its file by this id.
    _dlcFileId = fileId;
    GetObject().SetName("Element " + fileId);
    _assetIdText->SetText(AddressForLog(fileId));  // it may be signed
    _resetErrorStateButton->OnClick().Subscribe(this, &DLCFileScrollElement::OnResetErrorStateButtonPressed);
    _uninstallButton->OnClick().Subscribe(this, &DLCFileScrollElement::OnUninstallButtonPressed);
}

void DLCFileScrollElement::Refresh(const DLCService& service) {
    const std::shared_ptr<DLCFile> file = service.GetDLCFile(_dlcFileId);
    // The last texts stay if the service no longer knows the file; the list removes such an
    // element.
    if (!file) return;

    _assetStateText->SetText(Format("Status: {0}", file->State()));
    _assetErrorText->SetText(Format("Error: {0}", file->Error()));
    _uninstallRequestedText->SetText(Format("Uninstall Requested: {0}", file->UninstallRequested()));
    _downloadPriorityInputPlaceholderText->SetText(Format("Priority: {0}", file->DownloadPriority()));
    const std::int64_t size = file->DownloadSize();
    // A size of 0 stands for one that is not known; a known size below 1024 bytes shows as 0 Kb.
    _assetSize->SetText(size == 0 ? "Size: Unknown" : Format("Size: {0} Kb", Kilobytes(size)));
    ShowProgress(service, file->State());
}

float DLCFileScrollElement::GetDownloadPriorityAndReset() {
    const float priority = ParseFloat(_downloadPriorityInput->Text()).value_or(0);
    _downloadPriorityInput->SetText("");
    return priority;
}

void DLCFileScrollElement::SetDownloadPriority(int downloadPriority) {
    _downloadPriorityInput->SetText(ToText(downloadPriority));
}

void DLCFileScrollElement::OnResetErrorStateButtonPressed() {
    if (auto* service = FindDownloads()) service->ResetDLCFileErrorState(_dlcFileId);
    _downloadPriorityInput->SetText("");
}

void DLCFileScrollElement::OnUninstallButtonPressed() {
    if (auto* service = FindDownloads()) service->RequestDLCFileUninstall(_dlcFileId);
    _downloadPriorityInput->SetText("");
}

// Fill and percentage are given apart, so a full bar can carry 0%: there the colour tells the
// state, and the fill does not mean progress.
void DLCFileScrollElement::ShowProgress(const DLCService& service, DLCFile::FSMState state) {
    switch (state) {
        // Written in full because this class has a method named Initialise, which would hide the
        // enumerator.
        case DLCFile::FSMState::Initialise: SetBar(1, 0, k_workingYellow); break;
        case ReadyToDownload: SetBar(0, 0, Colour::White()); break;
        case Downloading:
            // If the service has no progress to give, a full magenta bar at 0% marks that.
            if (float progress = 0; service.TryGetDownloadProgressForFile(_dlcFileId, progress))
                SetBar(progress, progress, Colour::Green());
            else
                SetBar(1, 0, Colour::Magenta());
            break;
        case ReadyToInstall:
        case Installing: SetBar(1, 1, k_workingYellow); break;
        case Installed: SetBar(1, 1, Colour::Green()); break;
        case CriticalError: SetBar(1, 0, Colour::Red()); break;
        default: return SetBar(0, 0, Colour::White());  // on its way out: the buttons stay as they are
    }
    _resetErrorStateButton->SetInteractable(state == CriticalError);
    // Leaves uninstall open from Downloading onwards, and after a critical error too.
    _uninstallButton->SetInteractable(state != DLCFile::FSMState::Initialise && state != ReadyToDownload);
}

void DLCFileScrollElement::SetBar(float fill, float fraction, Colour colour) {
    _downloadProgressImage->SetFill(fill);
    _downloadProgressImage->SetColour(colour);
    // The cast cuts off the fraction: 0.756 gives 75%.
    _downloadProgressText->SetText(Format("{0}%", static_cast<int>(fraction * 100)));
}

void DLCFilesScrollView::OnUninstallAllButtonPressed() {
    auto* service = FindDownloads();
    if (!service) return;
    // Only asks for it; an element stays until the service no longer has its file.
    for (const auto& [id, element] : _listElements) service->RequestDLCFileUninstall(id);
}

void DLCFilesScrollView::OnSetAllPrioritiesButtonPressed() {
    for (const auto& [id, element] : _listElements) element->SetDownloadPriority(1);
}

void DLCFilesScrollView::OnAssignPrioritiesButtonPressed() {
    auto* service = FindDownloads();
    if (!service) return;
    // Reading a field also empties it: fields with 3 and nothing send 3 and 0, and a second press
    // without typing sends 0 for both.
    for (const auto& [id, element] : _listElements)
        service->SetDLCFileDownloadPriority(id, element->GetDownloadPriorityAndReset());
}

void DLCFilesScrollView::OnWake() {
    _uninstallAllButton->OnClick().Subscribe(this, &DLCFilesScrollView::OnUninstallAllButtonPressed);
    _setAllPrioritiesButton->OnClick().Subscribe(this, &DLCFilesScrollView::OnSetAllPrioritiesButtonPressed);
    _assignPrioritiesButton->OnClick().Subscribe(this, &DLCFilesScrollView::OnAssignPrioritiesButtonPressed);
}

void DLCFilesScrollView::OnFrame() {
    const auto* service = FindDownloads();
    if (!service) return;

    // New ids come first, so a fresh element is refreshed in the same frame by the loop below.
    for (const std::string& id : service->GetAllDLCFileIds()) {
        if (_listElements.contains(id)) continue;
        _listElements[id] = Instantiate(*_scrollElementTemplate, _elementRoot.Get());
        _listElements[id]->Initialise(id);
    }
    // The step is taken inside the body: erase returns the next entry, while advancing from an
    // erased one would use an invalid iterator.
    for (auto entry = _listElements.begin(); entry != _listElements.end();) {
        if (service->DLCFileExists(entry->first)) {
            entry++->second->Refresh(*service);
        } else {
            // The scene object goes first, while the entry still holds the reference to it.
            entry->second->GetObject().Destroy();
            entry = _listElements.erase(entry);
        }
    }
}

void DLCServiceStats::OnFrame() {
    const auto* service = FindDownloads();
    if (!service) return;

    std::string counts = Format("Total files: {0}", service->GetAllDLCFileIds().size());
    // Some states are left out, Initialise among them, so these counts can add up to less than the
    // total.
    for (const auto state : {ReadyToDownload, Downloading, ReadyToInstall, Installing, Installed, CriticalError})
        counts += Format("\nFiles {0}: {1}", state, service->GetAllDLCFileIdsForState(state).size());
    _countsText->SetText(counts);

    std::string sizes = Format("Total Download Size: {0} Kb", Kilobytes(service->GetDownloadSizeOfAllDLCFiles()));
    for (const auto state : {ReadyToDownload, Installed})
        sizes +=
            Format("\nTotal {0} Size: {1} Kb", state, Kilobytes(service->GetDownloadSizeOfDLCFilesForState(state)));
    _sizesText->SetText(sizes);
}

void GameContentManifestInfo::OnFrame() {
    const auto* service = FindDownloads();
    if (!service) return;

    const auto& refresh = service->LastGameContentManifestRemoteRefreshResult();
    _text->SetText(Format("Version: {0}\nSource: {1}\nStatus Code: {2}\nWas Error: {3}\nError Message: {4}",
                          service->GameContentVersion(), service->GameContentManifestSource(), refresh.StatusCode,
                          refresh.WasError, refresh.ErrorMessage));
}

}  // namespace Veskar::Core::DLCService::Debug
