#pragma once

#include <string>

#include "game/common/loot/Currency.h"

namespace Orvane {
class Transform;
}

namespace Veskar::Mirel::Game {

/// Lets what the player has just received fly from `source` to its place in the menu. It goes with the menu's scene,
/// so whoever may outlive that holds it by `Ref`.
struct ICollectionParticleHandler {
    virtual ~ICollectionParticleHandler() = default;

    virtual void CollectCurrencyParticles(Transform& source, int payoutQuantity, CurrencyType type) = 0;
    virtual void CollectGearParticle(Transform& source, const std::string& gearPieceId) = 0;
};

}  // namespace Veskar::Mirel::Game
