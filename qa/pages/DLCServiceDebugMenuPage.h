#pragma once

// Every downloadable file with its state and progress, the totals, and where the manifest came from. Each widget reads
// the service by itself, in every frame that it is shown.

#include "content/dlc/DLCService.h"
#include "engine/base/OrderedMap.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/TextInput.h"
#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::Core::DLCService::Debug {

class DLCServiceDebugMenuPage : public DebugMenuFramework::Implementation::DebugMenuPage {
    ORVANE_MEMBERS(DLCServiceDebugMenuPage, (DebugMenuFramework::Implementation::DebugMenuPage))
};

/// One file. Its list refreshes it.
class DLCFileScrollElement : public Component {
public:
    void Initialise(const std::string& fileId);
    void Refresh(const DLCService& service);

    /// What is typed in its field, which is then emptied; 0 for what is no number.
    float GetDownloadPriorityAndReset();
    void SetDownloadPriority(int downloadPriority);
    void OnResetErrorStateButtonPressed();
    void OnUninstallButtonPressed();

private:
    void ShowProgress(const DLCService& service, DLCFile::FSMState state);
    void SetBar(float fill, float fraction, Colour colour);

    Ref<Label> _assetIdText;
    Ref<Label> _assetSize;
    Ref<Label> _assetStateText;
    Ref<Label> _assetErrorText;
    Ref<Label> _uninstallRequestedText;
    Ref<Label> _downloadProgressText;
    Ref<Label> _downloadPriorityInputPlaceholderText;
    Ref<Picture> _downloadProgressImage;
    Ref<TextInput> _downloadPriorityInput;
    Ref<Button> _resetErrorStateButton;
    Ref<Button> _uninstallButton;
    std::string _dlcFileId;

    ORVANE_MEMBERS(DLCFileScrollElement, (), _assetIdText, _assetSize, _assetStateText, _assetErrorText,
                   _uninstallRequestedText, _downloadProgressText, _downloadPriorityInputPlaceholderText,
                   _downloadProgressImage, _downloadPriorityInput, _resetErrorStateButton, _uninstallButton)
};

class DLCFilesScrollView : public Component {
public:
    void OnUninstallAllButtonPressed();
    /// Only fills the fields.
    void OnSetAllPrioritiesButtonPressed();
    /// A file whose field is empty gets 0, and so is not downloaded.
    void OnAssignPrioritiesButtonPressed();

    void OnWake() override;
    void OnFrame() override;

private:
    DLCFileScrollElement* _scrollElementTemplate = nullptr;
    Ref<SceneObject> _elementRoot;
    Ref<Button> _uninstallAllButton;
    Ref<Button> _setAllPrioritiesButton;
    Ref<Button> _assignPrioritiesButton;
    OrderedMap<std::string, Ref<DLCFileScrollElement>> _listElements;

    ORVANE_MEMBERS(DLCFilesScrollView, (), _scrollElementTemplate, _elementRoot, _uninstallAllButton,
                   _setAllPrioritiesButton, _assignPrioritiesButton)
};

class DLCServiceStats : public Component {
public:
    void OnFrame() override;

private:
    Ref<Label> _countsText;
    Ref<Label> _sizesText;

    ORVANE_MEMBERS(DLCServiceStats, (), _countsText, _sizesText)
};

class GameContentManifestInfo : public Component {
public:
    void OnWake() override { OnFrame(); }
    void OnFrame() override;

private:
    Ref<Label> _text;

    ORVANE_MEMBERS(GameContentManifestInfo, (), _text)
};

}  // namespace Veskar::Core::DLCService::Debug
