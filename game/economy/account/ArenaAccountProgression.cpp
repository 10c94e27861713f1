#include "game/economy/account/ArenaAccountProgression.h"

#include <algorithm>

#include "game/economy/account/StoredCount.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_ArenaLastPlayed = "Arena_LastPlayed";
constexpr const char* k_ArenaMaxUnlocked = "Arena_MaxUnlocked";
constexpr const char* k_ArenaCurrentAttempts = "Arena_CurrentAttempts";
constexpr const char* k_ArenaCurrentMaxPlaytime = "Arena_CurrentMaxPlaytime";
constexpr const char* k_EndOfContentReached = "EOC_Reached";

}  // namespace

int ArenaAccountProgression::GetMaxUnlockedArena() const {
    return _account.Ints().TryGetValue(k_ArenaMaxUnlocked).value_or(-1);
}

int ArenaAccountProgression::GetFurthestArena() const {
    const int maxUnlocked = GetMaxUnlockedArena();
    return CurrentAttempts() > 0 ? maxUnlocked : std::max(maxUnlocked - 1, 0);
}

bool ArenaAccountProgression::IsNewArena(int arenaIndex) const {
    return arenaIndex != 0 && CurrentAttempts() == 0 && arenaIndex == GetMaxUnlockedArena();
}

void ArenaAccountProgression::CompleteArena(int arenaIndex) {
    const int next = arenaIndex + 1;
    if (GetMaxUnlockedArena() >= next) return;

    SetLastPlayedArena(next);
    _account.Ints().Set(k_ArenaMaxUnlocked, next);
    _account.Ints().Set(k_ArenaCurrentAttempts, 0);
    _account.Ints().Set(k_ArenaCurrentMaxPlaytime, 0);
}

int ArenaAccountProgression::GetLastPlayedArena() const {
    return _account.Ints().GetValueOrDefault(k_ArenaLastPlayed);
}

void ArenaAccountProgression::SetLastPlayedArena(int arenaIndex) {
    _account.Ints().Set(k_ArenaLastPlayed, arenaIndex);

    // Attempts are counted from the first unlock on.
    const std::optional<int> attempts = _account.Ints().TryGetValue(k_ArenaCurrentAttempts);
    if (attempts && arenaIndex == GetMaxUnlockedArena())
        _account.Ints().Set(k_ArenaCurrentAttempts, OneMore(*attempts));
}

int ArenaAccountProgression::GetArenaProgressionTime() const {
    return _account.Ints().GetValueOrDefault(k_ArenaCurrentMaxPlaytime);
}

void ArenaAccountProgression::SetArenaPlaytime(int currentPlaytime, int arenaId) {
    if (arenaId == GetFurthestArena() && currentPlaytime > GetArenaProgressionTime())
        _account.Ints().Set(k_ArenaCurrentMaxPlaytime, currentPlaytime);
}

bool ArenaAccountProgression::ReachedEOC() const {
    return _account.Bools().GetValueOrDefault(k_EndOfContentReached);
}

void ArenaAccountProgression::SetReachedEOC(bool isReached) {
    _account.Bools().Set(k_EndOfContentReached, isReached);
}

int ArenaAccountProgression::CurrentAttempts() const {
    return _account.Ints().GetValueOrDefault(k_ArenaCurrentAttempts);
}

}  // namespace Veskar::Mirel::Game
