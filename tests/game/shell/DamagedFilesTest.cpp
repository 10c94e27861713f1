// One file of the data folder at a time is gone, emptied, cut or has a flipped bit, and the game is started on what is
// left. One bit of each is tried as a rule; `SOAK=1 ./test DamagedFiles` tries many.

#include <filesystem>

#include "engine/base/Format.h"
#include "framework/locator/ServiceManager.h"
#include "gmsdk/container/GameManagerService.h"
#include "tests/support/Files.h"
#include "tests/support/Soak.h"
#include "tests/support/shell/Belongings.h"
#include "tests/support/shell/PhoneDisk.h"

namespace Veskar::Mirel::Game {
namespace {

namespace fs = std::filesystem;

std::string PlayerAndBelongings(Launch& game) {
    EXPECT_TRUE(game.Reaches("FSTransitionScreen")) << game.LogText();
    return Format("{0}: {1}", Core::Services::ServiceManager::Get<GameManager::GameManagerService>()->Id(),
                  Join(BelongingsOf(game.Account()), ", "));
}

std::vector<std::string> FilesIn(const std::string& folder) {
    std::vector<std::string> paths;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file()) paths.push_back(fs::relative(entry.path(), folder));
    }
    return paths;
}

void Write(const std::string& path, const std::string& content) {
    ASSERT_FALSE(SystemDisk().Write(path, content, FileAccess::Usual));
}

/// Calls with what each kind of damage leaves of a file.
void ForEachDamage(const std::string& content,
                   const std::function<void(const char*, const std::optional<std::string>&)>& damage) {
    damage("gone", std::nullopt);
    damage("emptied", "");
    damage("cut", content.substr(0, content.size() / 2));
    const std::size_t flips = SoakSize(1, 50);
    for (std::size_t flip = 0; flip < flips && !content.empty(); ++flip) {
        std::string flipped = content;
        flipped[(2 * flip + 1) * content.size() / (2 * flips)] ^= 1 << flip % 7;
        damage("flipped", flipped);
    }
}

/// Whether there is a network, and so a save in the cloud, since the first arena.
using DamagedFiles = testing::TestWithParam<bool>;

TEST_P(DamagedFiles, CostNothing) {
    const Phone phone;
    PhoneDisk disk;
    Launch(phone, disk.Use()).WinFirstArena();
    {
        Launch game(phone, disk.Use({.Later = TimeSpan::FromHours(1), .HasNetwork = GetParam()}));
        ASSERT_TRUE(game.Reaches("FSGame"));
        game.WinRun();
        ASSERT_TRUE(game.Reaches("FSTransitionScreen"));
    }
    const auto start = [&] {
        Launch game(phone, disk.Use({.Later = TimeSpan::FromHours(2), .HasNetwork = GetParam()}));
        game.AllowAnyLog();
        return PlayerAndBelongings(game);
    };
    const std::string before = start();

    for (const std::string& file : FilesIn(disk.Folder())) {
        const std::string path = disk.Folder() + "/" + file;
        ForEachDamage(ContentOf(path), [&](const char* damage, const std::optional<std::string>& left) {
            SCOPED_TRACE(Format("{0} {1}", file, damage));
            fs::remove(path);
            if (left) Write(path, *left);
            EXPECT_EQ(start(), before);
        });
    }
}

INSTANTIATE_TEST_SUITE_P(, DamagedFiles, testing::Bool(),
                         [](const auto& hasNetwork) { return hasNetwork.param ? "Online" : "Offline"; });

}  // namespace
}  // namespace Veskar::Mirel::Game
