#pragma once

// What comes and goes in numbers is made ahead of use and recycled. An item is free and hidden in its pool, is handed
// out by `IPoolingService::Get`, and gives itself back with `Return`.

#include <span>
#include <string>

#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Services::Pooling {

/// A definition that has a pool. The key is the object itself: two with equal contents have two pools.
struct IPoolData {
    virtual ~IPoolData() = default;
};

/// For messages: the name of an asset, else of the class.
std::string NameOf(const IPoolData* data);

struct IPool;

struct IPoolItem {
    virtual ~IPoolItem() = default;
    virtual bool IsFree() const = 0;
    virtual int PoolIndex() const = 0;
    virtual void SetPoolIndex(int index) = 0;
    /// Once, on entering a pool. Afterwards it is free and hidden.
    virtual void Setup() = 0;
    /// On being handed out.
    virtual void Acquire() = 0;
    virtual void Bind(IPool& pool) = 0;
    virtual void Return() = 0;
    virtual SceneObject& ItemObject() const = 0;
};

struct IPool : Referable {
    virtual ~IPool() = default;
    virtual bool ShouldBeExpanded() const = 0;
    virtual void Grow(std::span<IPoolItem* const> items) = 0;
    /// Ignored for an item that is in use, lies free already, or belongs to another pool.
    virtual void ReturnToPool(IPoolItem& item) = 0;
    /// Bound and acquired; null when there is none to be had.
    virtual IPoolItem* GetItem() = 0;
    virtual int GetPoolSize() const = 0;
};

/// The contract of an item, kept once for every kind. A kind overrides what it adds to, and calls this one.
class PoolItem : public Component, public IPoolItem {
public:
    bool IsFree() const final { return _isFree; }
    int PoolIndex() const final { return _poolIndex; }
    void SetPoolIndex(int index) final { _poolIndex = index; }
    void Bind(IPool& pool) final { _pool = pool; }
    SceneObject& ItemObject() const final { return GetObject(); }

    void Setup() override;
    /// Shows it.
    void Acquire() override;
    /// Marks it free, calls `OnReturning`, hides it and hands it to its pool. Does nothing while it lies free.
    void Return() final;

    /// Ends when the item is returned. A `Ref<Enemy>(&enemy, enemy.ThisUse())` does not mistake the next life of a
    /// pooled thing for this one.
    Identity ThisUse() const { return _isFree ? Identity{} : _use.GetIdentity(); }

protected:
    /// For a kind that is shown later than it is handed out.
    void MarkInUse() { _isFree = false; }
    /// Its own clean-up, while it is still shown.
    virtual void OnReturning() {}

private:
    bool _isFree = false;
    int _poolIndex = -1;
    Referable _use;
    Ref<IPool> _pool;
};

}  // namespace Veskar::Mirel::Services::Pooling

namespace Veskar::Mirel::Game {
using Mirel::Services::Pooling::IPoolData;
using Mirel::Services::Pooling::PoolItem;
}  // namespace Veskar::Mirel::Game
