#pragma once

// Numbers held in assets, so that the rules write the hero's health or the arena's clock and the HUD shows it without
// either knowing the other. They keep their value across scenes. Nothing is clamped.

#include <cstdint>

#include "engine/assets/Asset.h"
#include "engine/base/Event.h"

namespace Veskar::Mirel::Game::Variables {

inline constexpr const char* PlayerHealthPath = "Variables/PlayerHealth";
inline constexpr const char* PlayerXpPath = "Variables/PlayerXP";
inline constexpr const char* PlayerLevelPath = "Variables/PlayerLevel";
inline constexpr const char* ArenaTimerPath = "Variables/ArenaTimer";

template <class T>
class Variable : public Asset {
public:
    void Add(T amount) { Change(Value + amount); }
    void Reduce(T amount) { Change(Value - amount); }
    /// Sets `Max` too.
    void Set(T value) { Change(Max = value); }
    /// Tells nobody.
    void Reset() { Value = 0; }
    void Mock() { Set(mockedValue); }

    Event<> OnChanged;
    T Value = 0;
    T Max = 0;
    T mockedValue = 0;

private:
    void Change(T value) {
        Value = value;
        OnChanged.Raise();
    }

    ORVANE_MEMBERS(Variable, (Asset), Value, Max, mockedValue)
};

struct FloatVariable : Variable<float> {
    ORVANE_MEMBERS(FloatVariable, (Variable<float>))
};

struct UIntVariable : Variable<std::uint32_t> {
    ORVANE_MEMBERS(UIntVariable, (Variable<std::uint32_t>))
};

}  // namespace Veskar::Mirel::Game::Variables
