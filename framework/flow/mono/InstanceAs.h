#pragma once

#include "engine/base/Global.h"
#include "engine/base/Ref.h"

namespace Veskar::Framework::Flow::Mono {

/// The registered instance as a `Derived`; throws when it is none. Every look-up of a service comes through here, so
/// an instance is asked for its class only once.
template <class Derived, class Base>
Derived* InstanceAs(Base* instance) {
    if (!instance) return nullptr;
    Ref<Derived>& known = Global<Ref<Derived>>();
    if (known.Get() != instance) known = &dynamic_cast<Derived&>(*instance);
    return known.Get();
}

}  // namespace Veskar::Framework::Flow::Mono
