#pragma once

// Small descriptions of what the player can be given. The game derives its own kinds; assets and settings hold them,
// the account never does.

#include <algorithm>
#include <climits>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/reflect/Members.h"

namespace Veskar::Framework::Items {

class ItemBase {
public:
    virtual ~ItemBase() = default;
    virtual std::string ItemName() const = 0;

    ORVANE_MEMBERS(ItemBase, ())
};

class ItemAmount : public ItemBase {
public:
    int Amount() const { return _amount; }

protected:
    explicit ItemAmount(int amount = 0) : _amount(amount) {}

private:
    int _amount;
    ORVANE_MEMBERS(ItemAmount, (ItemBase), _amount)
};

class ItemDuration : public ItemBase {
public:
    TimeSpan Duration() const { return TimeSpan(_durationInSeconds * TimeSpan::TicksPerSecond); }

protected:
    explicit ItemDuration(int durationInSeconds = 0) : _durationInSeconds(durationInSeconds) {}
    /// Drops a fraction of a second.
    explicit ItemDuration(TimeSpan duration)
        : _durationInSeconds(static_cast<int>(std::clamp<double>(duration.TotalSeconds(), INT_MIN, INT_MAX))) {}

    int _durationInSeconds;
    ORVANE_MEMBERS(ItemDuration, (ItemBase), _durationInSeconds)
};

struct IItemCollection {
    virtual ~IItemCollection() = default;
    virtual std::vector<std::shared_ptr<ItemBase>> Items() const = 0;
};

}  // namespace Veskar::Framework::Items
