#pragma once

#include <memory>

#include "game/combat/damage/AreaStayDamageDealer.h"
#include "game/combat/weapons/data/ModifierData.h"

namespace Orvane {
class Template;
}

namespace Veskar::Mirel::Game::General {

class TransientShelf;

/// Leaves patches of ground that hurt for a while: where a shot hits, or where an enemy dies. They outlive it, and
/// those that have burnt out are used again.
class AreaOfEffectModifier {
public:
    /// The data lies in an asset.
    explicit AreaOfEffectModifier(const Weapons::Data::AreaOfEffectModifierData& data);

    /// Places one on the ground below the hit, and gives its dealer, whose subscriptions end with the area. Null when
    /// the template is missing.
    AreaStayDamageDealer* DoEffect(const HitParams& hit);

private:
    const Weapons::Data::AreaOfEffectModifierData& _data;
    const Template* _template;
    std::shared_ptr<TransientShelf> _spares;
};

}  // namespace Veskar::Mirel::Game::General
