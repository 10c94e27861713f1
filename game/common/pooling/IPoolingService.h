#pragma once

#include "framework/service/IService.h"
#include "game/common/pooling/PoolItem.h"

namespace Veskar::Mirel::Services {

struct IPoolingService : virtual Framework::Service::IService {
    /// A free item of that definition, in use from now on. Null when none can be had, or it is no `T`.
    template <class T>
    T* Get(Pooling::IPoolData* data) {
        Pooling::IPoolItem* item = GetItem(data);
        T* wanted = item ? item->ItemObject().GetComponent<T>() : nullptr;
        if (item && !wanted) item->Return();
        return wanted;
    }

protected:
    virtual Pooling::IPoolItem* GetItem(Pooling::IPoolData* data) = 0;
};

}  // namespace Veskar::Mirel::Services

namespace Veskar::Mirel::Game {
using Mirel::Services::IPoolingService;
}
