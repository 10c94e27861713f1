#include "game/common/pooling/Pool.h"

#include <algorithm>

namespace Veskar::Mirel::Services::Pooling {

bool Pool::ShouldBeExpanded() const {
    return std::none_of(_freeItems.rbegin(), _freeItems.rend(), [&](int index) { return _poolItems[index].Usable(); });
}

void Pool::Grow(std::span<IPoolItem* const> items) {
    for (IPoolItem* item : items) {
        item->Setup();
        item->SetPoolIndex(GetPoolSize());
        _freeItems.push_back(GetPoolSize());
        const Transform& made = item->ItemObject().GetTransform();
        _poolItems.push_back({RefToInterface(item), true, made.Rotation(), made.Scale()});
    }
    _freeItems.reserve(_poolItems.capacity());
}

void Pool::ReturnToPool(IPoolItem& item) {
    const int index = item.PoolIndex();
    if (!item.IsFree() || index < 0 || index >= GetPoolSize() || _poolItems[index].Item != &item) return;
    if (!std::exchange(_poolItems[index].LiesFree, true)) _freeItems.push_back(index);
}

IPoolItem* Pool::GetItem() {
    while (!_freeItems.empty()) {
        Place& place = _poolItems[_freeItems.back()];
        _freeItems.pop_back();
        place.LiesFree = false;
        PrefetchNext();
        if (place.Usable()) return &HandOut(place);
    }
    return nullptr;
}

/// Items are mostly wanted several at a time.
void Pool::PrefetchNext() const {
    const std::size_t count = _freeItems.size();
    if (count > 1) Prefetch(&_poolItems[_freeItems[count - 2]]);
    if (count > 0) _poolItems[_freeItems[count - 1]].Item.Prefetch<3>();
}

IPoolItem& Pool::HandOut(const Place& place) {
    IPoolItem& item = *place.Item;
    Transform& transform = item.ItemObject().GetTransform();
    transform.SetRotation(place.Rotation);
    transform.SetScale(place.Scale);
    item.Bind(*this);
    try {
        item.Acquire();
    } catch (...) {
        item.Return();
        ReturnToPool(item);  // in case it never got as far as being in use
        throw;
    }
    return item;
}

IPoolItem* StealPool::GetItem() {
    if (IPoolItem* item = Pool::GetItem()) return item;

    const auto last = std::find_if(_poolItems.rbegin(), _poolItems.rend(), [](const Place& it) { return it.Usable(); });
    if (last != _poolItems.rend()) last->Item->Return();
    return Pool::GetItem();
}

}  // namespace Veskar::Mirel::Services::Pooling
