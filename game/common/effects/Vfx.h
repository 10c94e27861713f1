#pragma once

// Pooled effects that play once. Whoever wants one takes an item for its `VfxData`, places it and plays it; the item
// goes back by itself.

#include <string>

#include "engine/assets/Asset.h"
#include "engine/reflect/Members.h"
#include "game/common/pooling/PoolItem.h"

namespace Orvane {
class ParticleSystem;
}

namespace Veskar::Mirel::Game::VFX {

namespace Data {

struct VfxData : Asset, IPoolData {
    std::string vfxPath;  ///< of a template whose root carries a particle system

    static void Describe(RulesOf<VfxData>& rules);

    ORVANE_MEMBERS(VfxData, (Asset), vfxPath)
};

}  // namespace Data

class VfxPoolItem final : public PoolItem {
public:
    /// The row of the pools' item builder: `items.ForExactly<VfxData>(VfxPoolItem::Build)`. Null without a template.
    static VfxPoolItem* Build(const Data::VfxData& data);

    /// It returns when the duration of the root's particle system has passed, with whatever particles still live.
    void Play();

    void OnWake() override;
    void OnFrame() override;

private:
    void OnReturning() override;

    Ref<ParticleSystem> _particleSystem;
    bool _shouldBePlayed = false;
    float _timer = 0;

    ORVANE_MEMBERS(VfxPoolItem, ())
};

}  // namespace Veskar::Mirel::Game::VFX

namespace Veskar::Mirel::Game {
using VFX::VfxPoolItem;
using VFX::Data::VfxData;
}  // namespace Veskar::Mirel::Game
