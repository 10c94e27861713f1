#pragma once

#include "engine/assets/Assets.h"
#include "engine/reflect/Enums.h"
#include "engine/render/Sprite.h"
#include "game/common/loot/Currency.h"

namespace Veskar::Mirel::Game {

/// The sprite that texts show for the currency. Every currency has one.
inline Sprite* InlineIconOf(CurrencyType currency) {
    return Assets::Load<Sprite>("Sprites/Inline/" + EnumName(currency));
}

}  // namespace Veskar::Mirel::Game
