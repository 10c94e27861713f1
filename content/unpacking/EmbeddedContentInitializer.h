#pragma once

// Makes installed packs of the archives that come with the build. Each one that the post-build information names is
// copied into the catalogue folder and unzipped beside itself, unless an earlier run has done that; then the catalogue
// is populated with all of them. A pack's folder gets its name only when it is whole, so the next run finishes what
// this one could not.
//
// The owner calls `Update` once a frame until it is `Ready`. Never use it beside the DLC service, which deletes what no
// manifest names from that folder, and takes its own copies from the build. Main thread only.

#include <deque>
#include <string>
#include <vector>

#include "engine/base/Task.h"
#include "framework/fsm/ExecFSM.h"

namespace Veskar::Core::FileManagement {
struct IFileSystem;
}

namespace Veskar::Framework::Content {

class ContentCatalogManager;

class EmbeddedContentInitializer : public Referable {
public:
    /// `files` is the plain file system of the device.
    EmbeddedContentInitializer(ContentCatalogManager& contentCatalogManager, Core::FileManagement::IFileSystem& files);

    /// Works for about 200 ms, but never splits an archive. One that cannot be unzipped is logged. One that cannot be
    /// copied throws, and the next call goes on with the others.
    void Update() { _fsm.Update(); }
    bool Ready() const { return _fsm.CurrentState() == FSMStateEnum::Ready; }

private:
    enum class PackInstallationState { DoesNotExist, ZipFilePresent, FolderPresent };
    enum class FSMStateEnum {
        Uninitialized,
        Initializing,
        CreatingCatalogDirectory,
        CopyingEmbeddedPacks,
        UnzippingEmbeddedPacks,
        InitializingCatalog,
        Ready,
    };
    enum class FSMTransitionEnum { Next };
    using Step = void (EmbeddedContentInitializer::*)(const std::string& archive);

    void BuildPackLists();
    void CreateCatalogDirectory();
    void WorkForOneSlice(std::deque<std::string>& queue, Step step);
    void CopyPack(const std::string& archive);
    void UnzipPack(const std::string& archive);
    Task<> InitializeCatalog();
    void RequestNext() { _fsm.TryLatentTransition(FSMTransitionEnum::Next); }

    PackInstallationState StateOf(const std::string& archive) const;
    std::string FolderOf(const std::string& archive) const;
    std::string ZipFileOf(const std::string& archive) const { return FolderOf(archive) + ".zip"; }

    ContentCatalogManager& _contentCatalogManager;
    Core::FileManagement::IFileSystem& _files;
    FSM::ExecFSM<FSMStateEnum, FSMTransitionEnum> _fsm;

    // An archive goes by its name without extension: that of its pack, a "_" and any suffix.
    std::vector<std::string> _archives;
    std::deque<std::string> _packsToCopy;
    std::deque<std::string> _packsToUnzip;
};

}  // namespace Veskar::Framework::Content
