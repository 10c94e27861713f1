#pragma once

#include "engine/assets/Asset.h"
#include "framework/valuereference/ValueReference.h"

namespace Veskar::Framework::Utils::SOVariables {

/// One value as an asset: components that point at the same asset share it, and hear of its changes.
template <class T, std::derived_from<ValueReference::IValueReference<T>> Box>
class BaseReference : public Asset, public ValueReference::IValueReference<T> {
public:
    const T& Value() const override { return _valueRef.Value(); }
    void SetValue(T value) override { _valueRef.SetValue(std::move(value)); }
    Event<T>& ValueChanged() override { return _valueRef.ValueChanged(); }

    operator Box&() { return _valueRef; }

private:
    Box _valueRef;
    ORVANE_MEMBERS(BaseReference, (Asset), _valueRef)
};

struct FloatReference : BaseReference<float, ValueReference::FloatReference> {};
struct IntReference : BaseReference<int, ValueReference::IntReference> {};

}  // namespace Veskar::Framework::Utils::SOVariables
