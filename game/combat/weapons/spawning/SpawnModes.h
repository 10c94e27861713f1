#pragma once

#include <memory>
#include <optional>

#include "game/combat/weapons/data/SpawnData.h"

namespace Veskar::Mirel::Game::Weapon {

class UtilsController;

struct SpawnData {
    Vector3 Position;
    Quaternion Rotation;
};

struct ISpawnProvider {
    virtual ~ISpawnProvider() = default;
    /// For a shot as it has come out of its pool. None when there is no place for it.
    virtual std::optional<SpawnData> GetPlacement(const Transform& shot) = 0;
};

/// It looks for the markers below `owner` and `weapon` now. Data and `utils` must outlive it. None, or a class that no
/// mode fits, raises an `ArgumentOutOfRangeError`.
std::unique_ptr<ISpawnProvider> MakeSpawnMode(const Weapons::Data::Spawn::ISpawnData* data, Transform& owner,
                                              Transform& weapon, UtilsController& utils);

}  // namespace Veskar::Mirel::Game::Weapon
