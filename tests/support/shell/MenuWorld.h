#pragma once

// The whole game, started on an account of the test's making, with the main menu open:
//
//     const Phone phone;
//     MenuWorld game(phone, [](GameAccount& account) { account.ArenaAccountProgression.CompleteArena(0); });
//     ASSERT_TRUE(Follows(game, "tap Play \n wait FSGame"));
//
// Before the test has its say, the first arena is won and every feature is seen. `Launch(phone, {.HasMenu = true})`
// starts again on what was saved.

#include <functional>

#include "tests/support/shell/Launch.h"

namespace Veskar::Mirel::Game {

class MenuWorld : public Launch {
public:
    /// `prepare` runs on the loading screen, where all services of the application are there.
    explicit MenuWorld(const Phone& phone, const std::function<void(GameAccount&)>& prepare = {},
                       LaunchSettings settings = {});

    /// Sends what a control of that name would, within this frame and whether or not there is one.
    void Send(const std::string& message);
};

/// The two halves of a `MenuWorld`, for a test that has something to do in the start-up. A chosen arena keeps that from
/// leading a new account into the first one.
LaunchSettings PastTheFirstArena(LaunchSettings settings);
void StartIntoTheMenu(Launch& game, const std::function<void(GameAccount&)>& prepare = {});

/// The clips that play now, and whose names end so.
std::vector<std::string> Heard(std::string_view ending);

}  // namespace Veskar::Mirel::Game
