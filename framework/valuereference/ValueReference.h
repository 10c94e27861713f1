#pragma once

#include "engine/base/Event.h"
#include "engine/base/Format.h"
#include "engine/reflect/Members.h"

namespace Veskar::Framework::Utils::ValueReference {

template <class T>
struct IValueReference {
    virtual ~IValueReference() = default;

    virtual const T& Value() const = 0;
    virtual void SetValue(T value) = 0;
    /// With the new value, and only when it differs from the old one.
    virtual Event<T>& ValueChanged() = 0;
};

/// A box around one value, whose listeners hear of every change.
template <class T>
class ValueReference : public IValueReference<T> {
public:
    const T& Value() const override { return _value; }
    Event<T>& ValueChanged() override { return _valueChanged; }
    std::string ToString() const { return ToText(_value); }

    void SetValue(T value) override {
        const bool bothAreNaN = value != value && _value != _value;
        if (value == _value || bothAreNaN) return;
        _value = value;
        _valueChanged.Raise(std::move(value));
    }

protected:
    T _value{};

private:
    Event<T> _valueChanged;
};

/// In JSON, the bare number.
struct IntReference : ValueReference<int> {
    ORVANE_MEMBERS(IntReference, (), _value)
    static void Describe(RulesOf<IntReference>& rules);
};

/// In JSON, the bare number.
struct FloatReference : ValueReference<float> {
    ORVANE_MEMBERS(FloatReference, (), _value)
    static void Describe(RulesOf<FloatReference>& rules);
};

}  // namespace Veskar::Framework::Utils::ValueReference
