#pragma once

#include "engine/assets/Asset.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Vector.h"
#include "engine/reflect/Members.h"
#include "game/combat/damage/IDamageReceiver.h"
#include "game/common/pooling/PoolItem.h"

namespace Veskar::Mirel::Game {
class TextFadeViewTween;
}

namespace Veskar::Mirel::Game::UI::Data {

/// One style of floating number, with a pool of its own.
struct TextIndicatorData : IPoolData {
    TextFadeViewTween* TextTemplate = nullptr;

    ORVANE_MEMBERS(TextIndicatorData, (), TextTemplate)
};

using DamageIndicatorDictionary = OrderedMap<const DamageCategory*, TextIndicatorData>;

struct DamageIndicatorData : Asset {
    static constexpr const char* ResourcePath = "Data/UI/Damage/DamageIndicatorData";

    float VisibleDuration = 0;  ///< seconds before a number begins to fade
    float FadeSpeed = 0;        ///< times `PositionFadeStep` is its velocity while it fades
    float FadeDuration = 0;
    Vector3 PositionFadeStep;
    DamageIndicatorDictionary AdvantageIndicators;  ///< for hits that a vulnerability has changed
    TextIndicatorData DefaultIndicator;

    ORVANE_MEMBERS(DamageIndicatorData, (Asset), VisibleDuration, FadeSpeed, FadeDuration, PositionFadeStep,
                   AdvantageIndicators, DefaultIndicator)
};

}  // namespace Veskar::Mirel::Game::UI::Data

namespace Veskar::Mirel::Game {
using UI::Data::DamageIndicatorData;
using UI::Data::TextIndicatorData;
}  // namespace Veskar::Mirel::Game
