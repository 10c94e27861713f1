/*
 * Answers each condition from the state at the moment of the call. Services and assets are held by
 * reference, but the squad and the sequencer of a run through a `Ref` that is tested before use,
 * so a condition can still be asked after they have gone. The two time limits share one class,
 * which leaves only the comparison to its subclasses.
 */
#include "game/progress/unlocks/UnlockPrerequisites.h"

#include "engine/assets/Require.h"
#include "engine/scene/Scenes.h"
#include "game/arena/squad/SquadService.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/economy/gear/GearService.h"
#include "game/progress/run/GameTransitionData.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game::Unlocks {
namespace {

// Keeps a stick at rest, with a length of 0 or next to it, from counting as steering.
constexpr float k_leastSteering = 1e-5f;

}  // namespace

bool HasGearItemPrerequisite::IsMet(const PrerequisitePackage*) {
    return _gearService.HasNewGearItem();
}

bool HasMergeableItemsPrerequisite::IsMet(const PrerequisitePackage*) {
    return !_mergeProvider.GetMergeableGear(GearPieceType::None).empty();
}

bool HasMovedPrerequisite::IsMet(const PrerequisitePackage*) {
    return _input.Value().Length() >= k_leastSteering;
}

UsedSquadBeaconPrerequisite::UsedSquadBeaconPrerequisite(SquadService& squadService) : _squadService(&squadService) {}

bool UsedSquadBeaconPrerequisite::IsMet(const PrerequisitePackage*) {
    return _squadService && _squadService->HasUsedUpBeacon();
}

bool SwitchScenePrerequisite::IsMet(const PrerequisitePackage*) {
    return Scenes::ActiveName() != _sceneName;
}

ArenaDurationPrerequisite::ArenaDurationPrerequisite(float limitSeconds, const GameplaySequencing::ArenaData* arena)
    : _limitSeconds(limitSeconds), _arena(arena), _gameTransitionData(Assets::Require<GameTransitionData>()) {}

bool ArenaDurationPrerequisite::IsMet(const PrerequisitePackage*) {
    // Compares the arenas by address, and comes first so that no scene is searched while another
    // arena is played.
    if (_gameTransitionData.ArenaData != _arena) return false;

    // Searched only while none is held. If the scene has none yet, the answer is no and the next
    // check looks again.
    if (!_gameplaySequencer) _gameplaySequencer = Scenes::FindComponent<GameplaySequencer>();
    // With a limit of 60, exactly 60 seconds meets the minimum and no longer the maximum.
    return _gameplaySequencer && Accepts(_gameplaySequencer->SecondsSurvived(), _limitSeconds);
}

}  // namespace Veskar::Mirel::Game::Unlocks
