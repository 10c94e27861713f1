/*
 * Lists the files of the save folder that are not empty, one view for each, and lets a view show,
 * copy or mail the beginning of its file. Opening the page clears the old views, gathers the
 * sorted paths and gives each view its own through Init; closing destroys them. A view remembers
 * the path rather than the bytes, and reads the file again at each request, up to a limit that
 * depends on the use.
 */
#include "qa/pages/PersistentStoragePage.h"

#include <algorithm>

#include "analytics/diagnostics/Mail.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/ReadFile.h"
#include "engine/device/Device.h"
#include "qa/debugmenu/TextForTesters.h"
#include "services/files/PassPhrase.h"

namespace Veskar::DebugMenuFramework::Pages {
namespace {

// The longest UTF-8 form of one character, which turns a limit in characters into one in bytes.
constexpr std::size_t k_mostBytesOfACharacter = 4;

std::vector<std::filesystem::path> GetListOfAllFilesInPersistantStorage() {
    try {
        std::vector<std::filesystem::path> files;
        for (const auto& entry : std::filesystem::directory_iterator(Device::SaveFolder())) {
            // The key to the saves is neither shown nor mailed.
            const bool isKey = entry.path().filename().string().starts_with(Core::FileManagement::PassPhrase::FileName);
            if (entry.is_regular_file() && !isKey) files.push_back(entry.path());
        }
        // The directory iterator promises no order, so without this the list could differ from one
        // opening to the next.
        std::ranges::sort(files);
        return files;
    } catch (const std::exception& failure) {
        Log::Error(Format("[{0}::{1}] Failed to read from persistant storage, unable to find files. {2}",
                          "PersistentStoragePage", "GetListOfAllFilesInPersistantStorage", failure.what()));
        throw;
    }
}

}  // namespace

void PersistentStoragePage::OnPageOpened() {
    _contentRoot->DestroyChildren();  // it may have been open already
    const std::vector<std::filesystem::path> files = GetListOfAllFilesInPersistantStorage();
    Log::Info(Format("{0} files found in persistent storage", files.size()));

    for (const std::filesystem::path& file : files) {
        try {
            // An empty file gets no view. The size query throws if the file has gone since it was
            // listed, which the handler below logs and passes on.
            if (std::filesystem::file_size(file) > 0) Instantiate(*_fileViewPrefab, _contentRoot.Get()).Init(file);
        } catch (const std::exception&) {
            Log::Error("[PersistentStoragePage::OnPageOpened] failed to interact with file: " + file.string());
            throw;
        }
    }
    DebugMenuPage::OnPageOpened();
}

void PersistentStoragePage::OnPageClosed() {
    _contentRoot->DestroyChildren();
    DebugMenuPage::OnPageClosed();
}

namespace Utility {

void PersistentFileView::Init(std::filesystem::path path) {
    _filePath = std::move(path);
    _fileTitle->SetText(_filePath.filename().string());
    // Starts folded, so nothing is read until somebody asks for the contents.
    ShowContent(false);
}

void PersistentFileView::CopyContent() {
    Device::SetClipboardText(GetFileData(MostCopied));
}

void PersistentFileView::SendContent() {
    Core::OpenMail("Mirel " + _fileTitle->Text(), GetFileData(Core::LongestMailBody));
}

void PersistentFileView::OnWake() {
    _viewButton->OnClick().Subscribe(this, &PersistentFileView::ViewContent);
    _copyButton->OnClick().Subscribe(this, &PersistentFileView::CopyContent);
    _sendButton->OnClick().Subscribe(this, &PersistentFileView::SendContent);
}

void PersistentFileView::ShowContent(bool show) {
    _contentShowing = show;
    _fileContentRoot->SetActive(show);
    _toggleContentButtonLabel->SetText(show ? "Hide Contents" : "Show Contents");
    // Hiding also empties the label, so each showing reads the file anew.
    _fileContentLabel->SetText(show ? GetFileData(MostShown) : "");
}

std::string PersistentFileView::GetFileData(std::size_t mostCharacters) const {
    // For 2,000 characters this asks for at most 2,001 * 4 = 8,004 bytes, enough for one character
    // beyond the limit even if each of them takes four bytes.
    if (const auto bytes = ReadFile(_filePath, (mostCharacters + 1) * k_mostBytesOfACharacter))
        return Readable(*bytes, mostCharacters);
    // The sentence returned below stands in for the contents, so the label, the clipboard or the
    // mail gets it as ordinary text.
    Log::Error(Format("[PersistentFileView::GetFileData] {0} cannot be read", _filePath.string()));
    return "No data found in file.";
}

}  // namespace Utility
}  // namespace Veskar::DebugMenuFramework::Pages
