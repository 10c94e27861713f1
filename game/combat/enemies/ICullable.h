#pragma once

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"

namespace Veskar::Mirel::Game::Enemies {

/// An enemy as those see it who keep the horde near the hero.
struct ICullable {
    virtual ~ICullable() = default;
    /// Sends it back to its pool. That is no death: nothing is dropped, shown or counted.
    virtual void Cull() = 0;
    virtual Vector3 Position() const = 0;
    /// Puts it there, at rest.
    virtual void Translate(Vector3 position) = 0;
    /// A handle that reads as none once it is back in its pool, even if it is out again a moment later.
    virtual Ref<ICullable> UntilReturned() = 0;
};

struct ICullingRequester {
    virtual ~ICullingRequester() = default;
    /// Has it watched for the rest of this life. Asking twice changes nothing that can be seen.
    virtual void Cull(ICullable& cullable) = 0;
};

}  // namespace Veskar::Mirel::Game::Enemies
