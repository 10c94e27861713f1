#pragma once

// What the player should find again gets an indicator: an icon at the edge of the screen that points the way to it.

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/base/Vector.h"
#include "framework/service/IService.h"

namespace Orvane {
class Sprite;
class Transform;
}  // namespace Orvane

namespace Veskar::Mirel::Game::Indicator {

class IndicatorDisplay;

/// Each has a template of its own.
enum class IndicatorType { Arena, Objective, Downed, Action };

/// When it goes or is hidden, its indicators end.
struct IIndicatorTarget {
    virtual ~IIndicatorTarget() = default;
    /// It has gone back to its pool, which ends them too.
    virtual bool IsFree() const = 0;
    virtual IndicatorType GetIndicatorType() const = 0;
    virtual Sprite* GetIcon() = 0;
    virtual Transform& GetTransform() const = 0;
};

/// For a `PoolItem`, which has an `IsFree` already and names it with `using PoolItem::IsFree`.
template <class Item>
struct PooledIndicatorTarget : IIndicatorTarget {
    bool IsFree() const final { return static_cast<const Item*>(this)->IsFree(); }
};

struct IIndicatorService : virtual Framework::Service::IService {
    /// Null when the target's type has no template. An indicator that respects the bounds stays within their area and
    /// points; any other sits over the target. Beyond `maxDistance` metres from the player it hides.
    template <class Display>
    Display* TrackIndicator(IIndicatorTarget& target, Vector3 offset, bool shouldRespectBounds, float maxDistance) {
        IndicatorDisplay* made = Track(target, offset, shouldRespectBounds, maxDistance);
        Display* wanted = As<Display>(made);
        if (made && !wanted) throw InvalidOperationError("The indicator's template is of another class");
        return wanted;
    }

    /// Removes all that the target has.
    virtual void UntrackIndicator(const IIndicatorTarget& target) = 0;

protected:
    virtual IndicatorDisplay* Track(IIndicatorTarget& target, Vector3 offset, bool shouldRespectBounds,
                                    float maxDistance) = 0;
};

}  // namespace Veskar::Mirel::Game::Indicator

namespace Veskar::Mirel::Game {
using Indicator::IIndicatorService;
using Indicator::IIndicatorTarget;
}  // namespace Veskar::Mirel::Game
