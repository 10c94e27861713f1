#pragma once

// An objective in the arena. It is built ahead of use and waits in its pool. Its phase takes it from there, calls
// `Initialise`, then `DoStart` once the player has come, `OnUpdate` in every step from then on, and at last one of
// `DoComplete`, `DoFail` and `DoRemove`. Each of these three plays an animation and then destroys it: it is used once,
// and its place in the pool stays taken. Hold it by `Ref<Objective>`.

#include <optional>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/reflect/Members.h"
#include "game/arena/ground/Slots.h"
#include "game/common/indicators/IIndicatorService.h"
#include "game/common/pooling/IPoolingService.h"

namespace Veskar::Mirel::Game::Components::Objectives {

class ObjectiveProgressView;

struct IObjective {
    using RewardSlots = OrderedMap<std::string, Ref<RewardSlot>>;

    virtual ~IObjective() = default;
    /// Its goal is met.
    virtual bool IsCompleted() const = 0;
    /// By their ids, in the order of the template. Throws if two have the same.
    virtual const RewardSlots& RewardSlotsDictionary() = 0;
    virtual const std::vector<Ref<ActionSlot>>& ActionSlots() = 0;

    virtual void DoComplete() = 0;
    /// It was started, and the time has run out or the player has left.
    virtual void DoFail() = 0;
    /// It was never started.
    virtual void DoRemove() = 0;
    virtual void DoStart() = 0;
    /// Puts it in its place. `view` may be null.
    virtual void Initialise(ObjectiveProgressView* view, Vector3 position, IPoolingService& poolingService) = 0;
    /// `timer`: seconds since it was started.
    virtual void OnUpdate(float timer) = 0;
};

class Objective : public PoolItem, public IObjective, public Indicator::PooledIndicatorTarget<Objective> {
public:
    using PoolItem::IsFree;

    bool IsCompleted() const override { return _isCompleted; }
    const RewardSlots& RewardSlotsDictionary() override;
    const std::vector<Ref<ActionSlot>>& ActionSlots() override;

    Indicator::IndicatorType GetIndicatorType() const override { return Indicator::IndicatorType::Objective; }
    Sprite* GetIcon() override { return _indicatorIcon; }
    Transform& GetTransform() const override { return Component::GetTransform(); }

protected:
    void Set(Sprite* indicatorIcon) { _indicatorIcon = indicatorIcon; }
    void MarkCompleted() { _isCompleted = true; }

private:
    bool _isCompleted = false;
    Sprite* _indicatorIcon = nullptr;
    std::optional<RewardSlots> _rewardSlotsDictionary;
    std::optional<std::vector<Ref<ActionSlot>>> _actionSlots;
};

/// The circle on the ground within which an objective starts. Its template is one metre in radius and faces along z.
class ObjectiveAreaIndicator final : public Component {
public:
    void Initialise(float size) { GetTransform().SetLocalScale(Vector3::One() * size); }
    void Dispose() { GetObject().Destroy(); }

    ORVANE_MEMBERS(ObjectiveAreaIndicator, ())
};

}  // namespace Veskar::Mirel::Game::Components::Objectives

namespace Veskar::Mirel::Game {
using Components::Objectives::IObjective;
using Components::Objectives::Objective;
using Components::Objectives::ObjectiveAreaIndicator;
using Components::Objectives::ObjectiveProgressView;
}  // namespace Veskar::Mirel::Game
