#pragma once

// Three ways for a label to show an amount of one currency. Which currency is authored, as is the icon beside it. What
// is held and what was earned are written alike; only a running count has all its digits.

#include <algorithm>
#include <optional>

#include "engine/scene/Component.h"
#include "game/economy/account/CurrencyInventory.h"

namespace Orvane {
class Label;
}

namespace Veskar::Mirel::Game {

class ArenaRewardsService;
class CurrencyParticleTarget;

/// What it is told, such as a part of a haul.
class CurrencyAmountDisplay final : public Component {
public:
    Game::CurrencyType CurrencyType = Game::CurrencyType::Gold;

    void SetAmount(std::int64_t amount);

private:
    Ref<Label> _amount;

    ORVANE_MEMBERS(CurrencyAmountDisplay, (), CurrencyType, _amount)
};

/// What the player holds, from `Initialise` until it is hidden. With a particle target, it counts up what a shop
/// purchase brings as the icons arrive there. It never shows more than is held.
class CurrencyInventoryDisplay final : public Component {
public:
    /// Null changes nothing. The inventory may go before the display does.
    void Initialise(CurrencyInventory* inventory);
    void SetAmount(std::int64_t amount);

    void OnDisabled() override { _listener.reset(); }

private:
    /// Owns the subscriptions, which can so be ended without asking an inventory that may be gone.
    struct Listener : Referable {};

    void IncrementOnParticleArrival(std::int64_t share) { SetAmount(std::min(_valueAsInteger + share, _held)); }

    Ref<Label> _amount;
    CurrencyType _type = CurrencyType::Gold;
    Ref<CurrencyParticleTarget> _particleTarget;
    std::optional<Listener> _listener;
    std::int64_t _held = 0;
    std::int64_t _valueAsInteger = 0;  // as shown

    ORVANE_MEMBERS(CurrencyInventoryDisplay, (), _amount, _type, _particleTarget)
};

/// What this run has earned. It keeps count while it is hidden.
class CurrencyRewardArenaDisplay final : public Component {
public:
    void Initialise(ArenaRewardsService& rewards);

private:
    void Show(CurrencyType type, int total);

    Ref<Label> _amount;
    CurrencyType _type = CurrencyType::Gold;

    ORVANE_MEMBERS(CurrencyRewardArenaDisplay, (), _amount, _type)
};

}  // namespace Veskar::Mirel::Game
