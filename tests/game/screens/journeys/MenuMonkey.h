#pragma once

// A player who puts his finger on whatever control is shown, at any moment, and sometimes the mouse on another in the
// same frame. He scrolls, turns away from the phone and loses the network. Some of his adverts are slow to show, so he
// has pressed on by the time they answer. He gives up every run that he starts.

#include <functional>

#include "engine/base/Random.h"
#include "engine/inspection/ShownScreen.h"
#include "tests/support/shell/Launch.h"

namespace Veskar::Mirel::Game {

class MenuMonkey {
public:
    MenuMonkey(Launch& game, std::uint64_t seed, std::function<void()> afterEachFrame)
        : _game(game), _chance(seed), _afterEachFrame(std::move(afterEachFrame)) {}

    /// Until he has made that many more presses in the menu, or the test has failed.
    void Play(int presses);
    /// Closes what is open and follows what points, until a screen with tabs has stood for some seconds.
    [[nodiscard]] bool Settles();
    /// The same, and on to the main menu.
    [[nodiscard]] bool FindsTheMainMenu();

    /// How often his network has gone.
    int NetworkLosses() const { return _networkLosses; }
    /// His last deeds, for the report of a failure.
    std::string Trail() const;

private:
    int Press();
    void Scroll();
    void TurnAway();
    void SwitchNetwork();
    bool BacksOutUntil(const std::function<bool()>& isThere);
    bool StaysThere(const std::function<bool()>& isThere);

    const ShownObject* Choose(const std::vector<ShownObject>& shown);
    void TapWithFinger(const ShownObject& control);
    void TapWithMouse(const ShownObject& control);
    void Wait(int frames);
    void Note(const std::string& deed);

    Launch& _game;
    RandomGenerator _chance;
    std::function<void()> _afterEachFrame;
    Ref<Component> _lastAdvert;
    std::vector<std::string> _deeds;
    int _networkLosses = 0;
};

}  // namespace Veskar::Mirel::Game
