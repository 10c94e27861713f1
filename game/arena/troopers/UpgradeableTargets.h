/*
 * Gives two sources of upgrade data one read-only interface, so that a caller can ask for texts,
 * icon and stats without knowing which kind it holds. The player's variant carries its texts and
 * icon in its own fields, while the trooper's variant stores a single pointer and leaves its
 * getters to be defined out of line.
 */
#pragma once

// Whom a member of the squad stands for: the hero, or a kind of trooper. Texts are in English. A target without its
// data answers with nothing.

#include <string>

#include "game/common/stats/Stat.h"

namespace Orvane {
class Sprite;
}
namespace Veskar::Mirel::Game {
class PlayerData;
}

namespace Veskar::Mirel::Game::Squads {

struct TrooperData;

struct IUpgradeableTarget {
    virtual ~IUpgradeableTarget() = default;

    virtual std::string GetDisplayName() const = 0;
    virtual std::string GetDescription() const = 0;
    virtual Sprite* GetDisplayIcon() const = 0;
    virtual const Stats::CoreStat* GetBaseDamage() const = 0;
    virtual const Stat* GetMaxHealth() const = 0;
};

struct PlayerDataUpgradeableTarget : IUpgradeableTarget {
    std::string GetDisplayName() const override { return DisplayName; }
    std::string GetDescription() const override { return Description; }
    Sprite* GetDisplayIcon() const override { return DisplayIcon; }
    // `PlayerData` is only forward-declared in this header, so a body that reads it has to stand
    // where the full type is known.
    const Stats::CoreStat* GetBaseDamage() const override;
    const Stat* GetMaxHealth() const override;

    Game::PlayerData* PlayerData = nullptr;
    std::string DisplayName;
    std::string Description;
    Sprite* DisplayIcon = nullptr;

    ORVANE_MEMBERS(PlayerDataUpgradeableTarget, (), PlayerData, DisplayName, Description, DisplayIcon)
};

struct TrooperDataUpgradeableTarget : IUpgradeableTarget {
    std::string GetDisplayName() const override;
    std::string GetDescription() const override;
    Sprite* GetDisplayIcon() const override;
    const Stats::CoreStat* GetBaseDamage() const override;
    const Stat* GetMaxHealth() const override;

    // The type is qualified because the field bears the same name, which would otherwise change
    // its meaning within the struct.
    Squads::TrooperData* TrooperData = nullptr;

    ORVANE_MEMBERS(TrooperDataUpgradeableTarget, (), TrooperData)
};

}  // namespace Veskar::Mirel::Game::Squads
