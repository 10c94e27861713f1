#pragma once

#include "game/economy/account/AccountView.h"

namespace Veskar::Mirel::Game {

/// What decides whether the player is asked for a rating.
class RateAppAccountState : public AccountView {
public:
    using AccountView::AccountView;

    /// Long past, until one is set.
    DateTime NextTriggerDate() const { return _account.Dates().GetValueOrDefault(k_nextTriggerDate); }
    void SetNextTriggerDate(DateTime date) { _account.Dates().Set(k_nextTriggerDate, date); }

    bool HasWonLastArena() const { return _account.Bools().GetValueOrDefault(k_hasWonLastArena); }
    void SetHasWonLastArena(bool hasWon) { _account.Bools().Set(k_hasWonLastArena, hasWon); }

    int LastArenaIndex() const { return _account.Ints().GetValueOrDefault(k_lastArenaIndex); }
    void SetLastArenaIndex(int arenaIndex) { _account.Ints().Set(k_lastArenaIndex, arenaIndex); }

    int PopupShownCounter() const { return _account.Ints().GetValueOrDefault(k_popupShownCounter); }
    void SetPopupShownCounter(int count) { _account.Ints().Set(k_popupShownCounter, count); }

    /// As if the player had never won or been asked.
    void Reset() {
        SetNextTriggerDate(DateTime::Min());
        SetHasWonLastArena(false);
        SetLastArenaIndex(0);
        SetPopupShownCounter(0);
    }

private:
    static constexpr const char* k_nextTriggerDate = "Rate_NextTriggerDate";
    static constexpr const char* k_hasWonLastArena = "Rate_HasWonLastArena";
    static constexpr const char* k_lastArenaIndex = "Rate_LastArenaIndex";
    static constexpr const char* k_popupShownCounter = "Rate_PopupShownCounter";
};

}  // namespace Veskar::Mirel::Game
