/*
 * Defines a save that consists of one number and reads it back from the device and from the cloud,
 * so that tests can compare both.
 */
#pragma once

#include "engine/json/Json.h"
#include "gmsdk/playerdata/IGMPlayerStateService.h"
#include "tests/support/gmsdk/SdkWorld.h"

namespace Veskar::GameManager::PlayerState {

/// The save of a very small game.
struct Progress : PlayerState {
    Progress() = default;
    explicit Progress(int level) : Level(level) {}

    int Level = 0;
    // LevelOf looks this member up by the name "Level"; renaming it means changing both.
    ORVANE_MEMBERS(Progress, (PlayerState), Level)
};

/// 0 for no save.
inline int LevelOf(const JsonValue& save) {
    // A level that is missing or no integer also counts as 0.
    return static_cast<int>(save["Level"].AsInteger().value_or(0));
}

inline int LevelOnDevice(const SdkWorld& world) {
    return LevelOf(world.Sdk->PlayerStateService->GetLocalData());
}

inline int LevelInCloud(const SdkWorld& world) {
    return LevelOf(JsonValue::Parse(world.Server->SaveOf(world.Sdk->Id().value_or("")).value_or("")));
}

}  // namespace Veskar::GameManager::PlayerState
