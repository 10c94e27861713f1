/*
 * Runs the installation as a chain of states, each of which asks for the next one when its work is
 * done. The names are first checked and sorted into queues by what is already on the disk. The
 * queues are then worked off in slices, copying before unzipping, because an archive is unzipped
 * from its copy. At the end the catalogue receives the list of all usable names, and a task waits
 * for it.
 */
#include "content/unpacking/EmbeddedContentInitializer.h"

#include "content/catalogue/BuildInfoProvider.h"
#include "content/catalogue/CatalogUtils.h"
#include "content/catalogue/ContentCatalogManager.h"
#include "content/catalogue/WholeFolders.h"
#include "engine/base/Text.h"
#include "framework/async/YieldAlarmClock.h"
#include "framework/logging/LogUtils.h"
#include "services/files/IFileSystem.h"

namespace Veskar::Framework::Content {
namespace {

constexpr int k_sliceMS = 200;

/// Null for a name that can be used.
const char* FlawOf(std::string_view archive) {
    // `InitializeCatalog` cuts the name of the pack off at this separator.
    if (!Contains(archive, PackUtils::k_partSeparator)) return "its name has no \"_\" to end the name of its pack";
    // The length is given because the null character would otherwise end the literal. A slash
    // would lead into another folder, since paths are built from the name.
    if (archive.find_first_of(std::string_view("/\\\0", 3)) != archive.npos) return "its name is no plain file name";
    return nullptr;
}

}  // namespace

EmbeddedContentInitializer::EmbeddedContentInitializer(ContentCatalogManager& contentCatalogManager,
                                                       Core::FileManagement::IFileSystem& files)
    : _contentCatalogManager(contentCatalogManager), _files(files) {
    using State = FSMStateEnum;
    // The order of the rows is the order of the work, since each state's only transition leads to
    // the row below. The actions capture `this`, so the object must stay at its address.
    const std::pair<State, FSM::FSMStateActions> chain[] = {
        {State::Uninitialized, {}},
        {State::Initializing, {.Entry = [this] { BuildPackLists(); }}},
        {State::CreatingCatalogDirectory, {.Entry = [this] { CreateCatalogDirectory(); }}},
        {State::CopyingEmbeddedPacks,
         {.Update = [this] { WorkForOneSlice(_packsToCopy, &EmbeddedContentInitializer::CopyPack); }}},
        {State::UnzippingEmbeddedPacks,
         {.Update = [this] { WorkForOneSlice(_packsToUnzip, &EmbeddedContentInitializer::UnzipPack); }}},
        {State::InitializingCatalog, {.Entry = [this] { InitializeCatalog(); }}},
        {State::Ready, {}},
    };
    for (const auto& [state, actions] : chain) _fsm.AddState(state, actions);
    for (std::size_t index = 1; index < std::size(chain); ++index)
        _fsm.AddTransition(chain[index - 1].first, FSMTransitionEnum::Next, chain[index].first);

    _fsm.SetStartingState(State::Uninitialized);
    _fsm.Start();
    // `Uninitialized` has no action that could leave it, so the first step is made here.
    _fsm.TryTransition(FSMTransitionEnum::Next);
}

void EmbeddedContentInitializer::BuildPackLists() {
    BuildInfoProvider buildInfoProvider;
    for (const std::string& archive : buildInfoProvider.GetPostBuildInfo().PrePackedZips) {
        if (const char* flaw = FlawOf(archive)) {
            Logging::LogUtils::ErrorLog(Format("Skipping the pre-packed archive {0} because {1}", archive, flaw));
            continue;
        }

        // Listed whatever its state, since the catalogue must also learn of packs that an earlier
        // run installed.
        _archives.push_back(archive);
        const PackInstallationState state = StateOf(archive);
        // An archive of which nothing exists goes into both queues, one with only its zip file
        // into the second, and one with its folder into neither.
        if (state == PackInstallationState::DoesNotExist) _packsToCopy.push_back(archive);
        if (state != PackInstallationState::FolderPresent) _packsToUnzip.push_back(archive);
    }
    RequestNext();
}

void EmbeddedContentInitializer::CreateCatalogDirectory() {
    _files.CreateDirectory(CatalogUtils::CatalogPersistentDataPath(_files));
    RequestNext();
}

void EmbeddedContentInitializer::WorkForOneSlice(std::deque<std::string>& queue, Step step) {
    const Async::YieldAlarmClock clock(k_sliceMS, true, "TransferPrePackedContentZips");
    while (!queue.empty()) {
        // Taken from the queue before the work, so that an archive whose step throws is not met
        // again on the next call.
        const std::string archive = std::move(queue.front());
        queue.pop_front();
        (this->*step)(archive);
        // Asked after the work, so a call handles at least one archive if any is waiting. When
        // time runs out on the last one, the next call finds the queue empty and moves on.
        if (clock.ShouldYield()) return;
    }
    RequestNext();
}

void EmbeddedContentInitializer::CopyPack(const std::string& archive) {
    // The state is asked again because a name listed twice is queued twice, and the first copy
    // makes the second needless.
    if (StateOf(archive) != PackInstallationState::DoesNotExist) return;

    // One that the build lacks is told of when it cannot be unzipped.
    const std::string resourcesPath = Format("{0}/{1}", CatalogUtils::PrePackedContentResourcesPath, archive);
    CatalogUtils::CopyFromResources(_files, resourcesPath, ZipFileOf(archive));
}

void EmbeddedContentInitializer::UnzipPack(const std::string& archive) {
    // Caught here so that one bad archive does not hold up the others. It has already left the
    // queue, so its entry is not tried again in this run.
    try {
        WholeFolders::Unzip(_files, ZipFileOf(archive), FolderOf(archive));
    } catch (const std::exception& failure) {
        Logging::LogUtils::ErrorLog(
            Format("Error unzipping {0} to {1} - {2}", ZipFileOf(archive), FolderOf(archive), failure.what()));
    }
}

Task<> EmbeddedContentInitializer::InitializeCatalog() {
    std::vector<ContentCatalogPack> packs;
    // The last separator counts: "Big_Map_7" belongs to the pack "Big_Map".
    for (const std::string& archive : _archives)
        packs.emplace_back(archive.substr(0, archive.rfind(PackUtils::k_partSeparator)), "", FolderOf(archive));

    // The object may be destroyed during the wait, so the reference is checked before a member is
    // touched again.
    const Ref self(this);
    co_await _contentCatalogManager.PopulateFromContentCatalogPackList(std::move(packs));
    if (self) RequestNext();
}

EmbeddedContentInitializer::PackInstallationState EmbeddedContentInitializer::StateOf(
    const std::string& archive) const {
    // The folder is looked for first, because the zip file is not deleted here after unzipping and
    // both can exist.
    if (_files.DirectoryExists(FolderOf(archive))) return PackInstallationState::FolderPresent;
    if (_files.FileExists(ZipFileOf(archive))) return PackInstallationState::ZipFilePresent;
    return PackInstallationState::DoesNotExist;
}

std::string EmbeddedContentInitializer::FolderOf(const std::string& archive) const {
    return CatalogUtils::GetPathInPersistentDataCatalog(_files, archive);
}

}  // namespace Veskar::Framework::Content
