#pragma once

// One start of the game as it ships, from its first frame, against the local server. A restart is another on the same
// phone:
//
//     Phone phone;
//     Launch(phone).WinFirstArena();
//     Launch game(phone, {.Later = TimeSpan::FromHours(1)});

#include <optional>

#include "engine/base/Disk.h"
#include "engine/device/TemporaryFolder.h"
#include "game/economy/account/GameAccount.h"
#include "game/progress/run/GameTransitionData.h"
#include "standins/gameserver/GameServer.h"
#include "tests/support/UiWorld.h"

namespace Veskar::Mirel::Game {

/// The save and its copy, below a phone's `Data`.
constexpr const char* k_recordFiles[] = {
    "saves/Datastores/Veskar.GameManager.PlayerState.PlayerStateDataStore.ds",
    "saves/Datastores/Veskar.GameManager.PlayerState.PlayerStateDataStore.ds.copy",
};

struct Phone {
    Phone() = default;
    /// Another one of the same player, with all that the first holds now.
    explicit Phone(const Phone& first);

    TemporaryFolder Data;
    std::shared_ptr<TemporaryFolder> Cloud = std::make_shared<TemporaryFolder>();
    std::shared_ptr<TemporaryFolder> LiveOps = std::make_shared<TemporaryFolder>();
};

struct LaunchSettings {
    TimeSpan Later;                  // than the usual date of a world
    TimeSpan ClockAhead;             // of the server's, as the player has set it
    std::optional<TimeSpan> Uptime;  // of the phone; none: it has never been off
    bool HasServer = true;
    bool HasNetwork = true;
    std::string Language;       // of the phone
    bool HasMenu = false;       // else one run follows the other, as when nobody attends
    std::string Arena;          // as by `--set arena`
    bool HasDebugMenu = false;  // as by `--set debugmenu=on`
    std::string Scene = StartupSceneName;
    std::map<std::string, std::string> Files;  // laid over the shipped assets, by their names
    std::uint64_t Seed = 1;
    double FrameLength = ClockSettings().FrameLength;
    // In place of the phone's own.
    std::string Folder;
    IDisk* Disk = &SystemDisk();
};

class Launch : public UiWorld {
public:
    explicit Launch(const Phone& phone, const LaunchSettings& settings = {});
    ~Launch();

    /// On the way the player consents, enters, takes the first card and any trooper, does not play on, and continues.
    [[nodiscard]] bool PlaysUntil(const std::function<bool()>& isDone, double seconds);
    /// Plays until that state is the active top.
    [[nodiscard]] bool Reaches(std::string_view state, double seconds = 15);
    std::string TopState() const;
    GameAccount& Account();
    /// Unlocks arena 0 without playing, and has the cloud take the save.
    void WinFirstArena();
    /// Brings the win time of the run that is going on, and stops on its end screen.
    void WinRun();

    std::optional<StandIns::GameServer> Server;
    /// Every scene as it is loaded and every state as it becomes active.
    std::vector<std::string> Path;
    /// The unscaled time at which each of them last did.
    std::map<std::string, double> TimeOf;

private:
    void Answer();
    void Passes(const std::string& name);
    void Watch(const std::string& scene);
};

}  // namespace Veskar::Mirel::Game
