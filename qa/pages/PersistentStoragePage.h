#pragma once

// The files of the data folder, to be read, copied or sent. One may be binary and of any size, so only its beginning is
// ever read.

#include <filesystem>

#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::DebugMenuFramework::Pages::Utility {

class PersistentFileView : public Component {
public:
    static constexpr std::size_t MostShown = 2'000;  // characters
    static constexpr std::size_t MostCopied = 1'000'000;

    void Init(std::filesystem::path path);
    void ViewContent() { ShowContent(!_contentShowing); }
    void CopyContent();
    void SendContent();

    void OnWake() override;

private:
    void ShowContent(bool show);
    std::string GetFileData(std::size_t mostCharacters) const;

    Ref<Label> _fileTitle;
    Ref<Label> _fileContentLabel;
    Ref<Label> _toggleContentButtonLabel;
    Ref<SceneObject> _fileContentRoot;
    Ref<Button> _viewButton;
    Ref<Button> _copyButton;
    Ref<Button> _sendButton;
    std::filesystem::path _filePath;
    bool _contentShowing = false;

    ORVANE_MEMBERS(PersistentFileView, (), _fileTitle, _fileContentLabel, _toggleContentButtonLabel, _fileContentRoot,
                   _viewButton, _copyButton, _sendButton)
};

}  // namespace Veskar::DebugMenuFramework::Pages::Utility

namespace Veskar::DebugMenuFramework::Pages {

class PersistentStoragePage : public Implementation::DebugMenuPage {
public:
    void OnPageOpened() override;
    void OnPageClosed() override;

private:
    Utility::PersistentFileView* _fileViewPrefab = nullptr;
    Ref<SceneObject> _contentRoot;

    ORVANE_MEMBERS(PersistentStoragePage, (Implementation::DebugMenuPage), _fileViewPrefab, _contentRoot)
};

}  // namespace Veskar::DebugMenuFramework::Pages
