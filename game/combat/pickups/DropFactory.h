#pragma once

// Chooses the provider of a drop by the class of its data. A scene builds its drops with
//
//     DropBuilder dropBuilder(std::make_shared<DropFactory>(PickupServices{.Player = player, .Audio = audio}));

#include "game/combat/drops/DropBuilder.h"
#include "game/combat/pickups/PickupServices.h"

namespace Veskar::Mirel::Game::Drops::Builder {

class DropFactory final : public IDropFactory {
public:
    explicit DropFactory(const PickupServices& services) : _services(services) {}

    std::shared_ptr<IDroppableProvider> GetProvider(DropData& dropData, const DropSpawner& dropSpawner) override;

    /// Whether a skill can have the effect of that drop at once: health, a magnet, a bomb, money or a piece of gear.
    static bool MayComeFromSkills(const DropData& dropData);
    /// For such a skill, which leaves nothing to pick up. Throws `ArgumentOutOfRangeError` for any other drop.
    static std::shared_ptr<ICollectableProvider> GetCollectableProvider(DropData& dropData,
                                                                        const PickupServices& services);

private:
    PickupServices _services;
};

}  // namespace Veskar::Mirel::Game::Drops::Builder

namespace Veskar::Mirel::Game {
using Drops::Builder::DropFactory;
}
