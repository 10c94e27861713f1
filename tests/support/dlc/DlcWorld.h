#pragma once

// One start of the program with the DLC service, over the real SDK and the local server. Service and content engine
// are updated every frame. A restart is another world on the same place:
//
//     DlcPlace place;
//     place.Publish("dlc/1.0/pack.zip", ZipOf({{"Hello.txt", "Hello"}}));
//     DlcWorld world(place);
//     world.Start();
//     world.InstallAll();

#include "content/dlc/DLCService.h"
#include "tests/support/dlc/ZipOf.h"
#include "tests/support/gmsdk/SdkWorld.h"

namespace Veskar::Core::ContentEngineService {
class ContentEngineService;
}

namespace Veskar::Core::DLCService {

/// What outlives a start: the device's folder, and the server's live-ops folder.
class DlcPlace {
public:
    /// By its path in the live-ops folder: "dlc/VERSION/NAME", "events/EVENT/NAME", or "NAME.zip" for over the air.
    void Publish(const std::string& path, const std::string& bytes);
    void Withdraw(const std::string& path);

    TemporaryFolder Device;
    TemporaryFolder LiveOps;

private:
    /// The file system's dates are too coarse to tell two changes of one test apart.
    void MarkAsChanged(const std::string& path);

    int _changeCount = 0;
};

struct DlcWorldSettings {
    bool UseChecksum = true;
    bool HasServer = true;
    std::shared_ptr<FileManagement::IFileSystem> Files;  // for the downloads; null: the device's
    WorldSettings World;
};

class DlcWorld : public GameManager::SdkWorld {
public:
    static constexpr const char* ContentVersion = "1.0";
    static constexpr const char* BuiltInFolder = "PrePackedContent";

    explicit DlcWorld(const DlcPlace& place, const DlcWorldSettings& settings = {});
    ~DlcWorld();

    /// Connects the SDK, offline if there is no server, and lets the content engine fetch.
    void ConnectContent();
    /// As the game would, for Android, English and high quality.
    Task<> InitialiseDlc(ManifestProviderStartupPolicy startup = ManifestProviderStartupPolicy::LocalOverRemote,
                         ManifestProviderReloadPolicy reload = ManifestProviderReloadPolicy::NextSession);
    /// Both of these, and until the files have found their state.
    void Start(ManifestProviderStartupPolicy startup = ManifestProviderStartupPolicy::LocalOverRemote,
               ManifestProviderReloadPolicy reload = ManifestProviderReloadPolicy::NextSession);
    /// Follows what the server hosts now, over the air and for events.
    void Refresh();
    /// Runs until no file is at work or waits for its turn.
    void Settle();
    /// Gives every file a priority, and settles.
    void InstallAll();

    /// By the name that its manifest gives it. Throws when there is none.
    DLCFile& File(const std::string& name) const;
    /// The names of the files that the server was asked for, in order.
    std::vector<std::string> Downloads() const;

    std::shared_ptr<ContentEngineService::ContentEngineService> ContentEngine;
    std::shared_ptr<DLCService> Dlc;

private:
    Task<> KeepUpdating();
};

}  // namespace Veskar::Core::DLCService
