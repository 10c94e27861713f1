#pragma once

// What the player was shown to own, and what of it was saved. After a restart he has what the last save held that was
// reported done, or a later one that was still under way: no mixture of the two, no price without its goods, and no
// goods twice. The cloud's copy is never another, as this is the player's only device.

#include "tests/support/FaultyDisk.h"
#include "tests/support/shell/Bookkeeper.h"

namespace Veskar::Mirel::Game {

class Ledger : public Referable {
public:
    /// Of the disk it asks only whether a save may have failed.
    explicit Ledger(const FaultyDisk& disk) : _disk(disk) {}

    /// As soon as a start-up has settled on an account.
    void Open(GameAccount& account);
    bool IsOpen() const { return bool(_account); }
    void CloseFrame();
    bool HasJustSaved() const { return _hasSaved; }
    /// Before the program ends. On a sound disk, all that is shown has been saved.
    void Close();

private:
    struct Page {
        std::vector<std::string> Belongings;
        std::int64_t Energy = 0;  // comes back by itself
        Bookkeeper::Tally Purchases;
    };

    Page Write() const;

    const FaultyDisk& _disk;
    Ref<GameAccount> _account;
    std::optional<Bookkeeper> _books;  // in the menu and from there on
    Bookkeeper::Tally _purchases;
    std::vector<Page> _pages;  // the last that was surely saved, and those that may have been since
    bool _isSaving = false;
    bool _hasSaved = false;  // in the last frame
};

}  // namespace Veskar::Mirel::Game
