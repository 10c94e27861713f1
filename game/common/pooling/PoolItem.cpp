#include "game/common/pooling/PoolItem.h"

#include "engine/assets/Asset.h"
#include "engine/base/Casts.h"
#include "engine/base/ScopeExit.h"
#include "engine/reflect/TypeInfo.h"

namespace Veskar::Mirel::Services::Pooling {

std::string NameOf(const IPoolData* data) {
    if (!data) return {};
    const Asset* asset = As<Asset>(data);
    return asset ? asset->Name() : ShortName(typeid(*data));
}

void PoolItem::Setup() {
    _isFree = true;
    GetObject().SetActive(false);
}

void PoolItem::Acquire() {
    MarkInUse();
    GetObject().SetActive(true);
}

void PoolItem::Return() {
    if (std::exchange(_isFree, true)) return;
    _use.EndLife();
    const ScopeExit shelve([this] {
        GetObject().SetActive(false);
        if (_pool) _pool->ReturnToPool(*this);
    });
    OnReturning();
}

}  // namespace Veskar::Mirel::Services::Pooling
