#pragma once

#include "engine/base/Casts.h"
#include "engine/reflect/TypeRules.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Framework::DataContainers {

/// A component or asset, known only by its interface `T`. Data names an asset, or an object: "@/Gate" then means the
/// first of its components that implements `T`.
template <class T>
class InspectorInterfaceRef {
public:
    /// Refers to nothing where the component or asset is no `T`, or the object has no component that is.
    template <class Thing>
    static InspectorInterfaceRef Validate(Thing* val) {
        InspectorInterfaceRef reference;
        if constexpr (std::is_same_v<Thing, SceneObject>) {
            if (val) reference._target = RefToInterface(val->template GetComponent<T>());
        } else {
            reference._target = RefToInterface(As<T>(val));
        }
        return reference;
    }

    /// Null once the target is gone.
    T* Value() const { return _target.Get(); }
    bool HasValue() const { return static_cast<bool>(_target); }

    static void Describe(RulesOf<InspectorInterfaceRef>& rules) { rules.ShortForm(&InspectorInterfaceRef::_target); }

private:
    Ref<T> _target;
    ORVANE_MEMBERS(InspectorInterfaceRef, (), _target)
};

}  // namespace Veskar::Framework::DataContainers
