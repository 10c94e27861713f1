/*
 * Holds the account against what earlier saves contained. `Open` looks for a remembered page that
 * matches the account after a start, `CloseFrame` adds a page for a frame in which a save began,
 * and `Close` compares the last page with what is owned at the end. `Open` has to come before
 * `CloseFrame`, which works on its account.
 */
#include "tests/career/Ledger.h"

#include <gtest/gtest.h>

#include "engine/base/Format.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/energy/EnergyService.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "tests/support/shell/Belongings.h"

namespace Veskar::Mirel::Game {
namespace {

/// "+ Gold 300, + Gem 5, - Gold 200"
std::string Difference(std::vector<std::string> before, const std::vector<std::string>& after) {
    // Each match uses up one line of the copy `before`, so duplicates count: {A, A} against {A}
    // gives "- A".
    std::vector<std::string> changes;
    for (const std::string& line : after) {
        const auto same = std::ranges::find(before, line);
        same == before.end() ? changes.push_back("+ " + line) : static_cast<void>(before.erase(same));
    }
    for (const std::string& line : before) changes.push_back("- " + line);
    return Join(changes, ", ");
}

/// But for the lessons of an arena: nobody saves before its end that one was seen.
std::vector<std::string> BelongingsToKeep(GameAccount& account) {
    std::vector<std::string> lines = BelongingsOf(account);
    std::erase_if(lines, [](const std::string& line) {
        return line.starts_with("Joystick ") || line.starts_with("Xp ") || line.starts_with("SquadBeacon ");
    });
    return lines;
}

}  // namespace

void Ledger::Open(GameAccount& account) {
    _account = &account;
    AppService<GameAccountService>()->StartingSave.Subscribe(this, [this](const auto&) { _isSaving = true; });

    Page now = Write();
    const std::int64_t cap = AppService<Energy::EnergyService>()->MaxEnergy();
    std::string differences;
    for (const Page& page : _pages) {
        // With a cap of 30, a page at 20 allows 20 to 30 now, and one at 50 only 50.
        const bool isEnergyDue = page.Energy <= now.Energy && now.Energy <= std::max(page.Energy, cap);
        const std::string difference = Difference(page.Belongings, now.Belongings);
        if (isEnergyDue && difference.empty()) {
            // The tally goes back to that save as well; what was counted after it is dropped.
            now.Purchases = page.Purchases;
            differences.clear();
            break;
        }
        differences += Format("\nenergy {0} for {1}, {2}", now.Energy, page.Energy, difference);
    }
    // Without any page, as on the first start, the loop leaves this empty.
    EXPECT_EQ(differences, "") << "The account is none of those that were saved.";
    _purchases = now.Purchases;
    _pages = {std::move(now)};
}

void Ledger::CloseFrame() {
    if (_books)
        _books->CloseFrame();
    else if (AppService<SquadUpgradeService>())
        _books.emplace(*_account, _purchases);

    _hasSaved = std::exchange(_isSaving, false);
    if (!_hasSaved) return;
    // After a disk fault the new save may not have landed, so the older pages stay possible.
    if (!_disk.HasGoneWrong()) _pages.clear();
    _pages.push_back(Write());
}

void Ledger::Close() {
    if (_account && !_disk.HasGoneWrong())
        EXPECT_EQ(Difference(_pages.back().Belongings, BelongingsToKeep(*_account)), "")
            << "It was shown, but not saved.";
    _books.reset();
    _account = nullptr;
}

Ledger::Page Ledger::Write() const {
    return {BelongingsToKeep(*_account), _account->Inventory.GetQuantity(CurrencyType::Energy), _purchases};
}

}  // namespace Veskar::Mirel::Game
