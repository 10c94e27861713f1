#pragma once

// A squad action as it stands in the arena. The item is pooled and comes and goes with its chunk; how far it has been
// used up is a state that belongs to its slot, and is lent to whichever item stands there.

#include <memory>

#include "game/arena/actions/ActionData.h"
#include "game/common/indicators/IIndicatorService.h"
#include "game/common/pooling/PoolItem.h"

namespace Veskar::Mirel::Game::Interactables {

class ActionUIController;

struct IActionState {
    virtual ~IActionState() = default;
    /// Used up: its slot stays empty from now on.
    virtual bool IsCompleted() const = 0;
};

class ActionItem : public PoolItem, public Indicator::PooledIndicatorTarget<ActionItem> {
public:
    using PoolItem::IsFree;
    using PoolItem::Setup;

    /// Right after it has been taken from its pool.
    virtual void Setup(const std::shared_ptr<IActionState>& state, Vector3 position) = 0;
    /// A trooper sets to work. Ignored by an item that is used up or lies in its pool.
    virtual void Activate() = 0;
    /// From 0 to 1.
    virtual float GetProgress() const = 0;
    virtual bool IsCompleted() const = 0;

    /// It stands in the arena.
    bool IsProcessed() const { return !IsFree(); }
    bool IsStarted() const { return _isStarted; }
    TrooperData* SupportedTrooper() const { return _data->SupportedTrooper; }
    float ActivationDistance() const { return _data->ActivationDistance; }

    Indicator::IndicatorType GetIndicatorType() const final { return Indicator::IndicatorType::Action; }
    Sprite* GetIcon() final { return SupportedTrooper() ? SupportedTrooper()->MiniatureIcon : nullptr; }
    Transform& GetTransform() const final { return Component::GetTransform(); }

protected:
    const ActionData* _data = nullptr;
    Ref<ActionUIController> _actionUIProvider;
    bool _isStarted = false;
};

}  // namespace Veskar::Mirel::Game::Interactables
