#include "engine/base/Ref.h"

#include <vector>

#include "engine/base/Errors.h"

namespace Orvane {
namespace {

struct Slots {
    std::vector<std::uint32_t> Generations{1};
    std::vector<std::uint32_t> Free;
};

// Outlives every world and every static object: a Ref from before must never come back to life.
Slots& TheSlots() {
    static Slots& slots = *new Slots;
    return slots;
}

std::uint32_t g_generationOfNobody = 1;

}  // namespace

std::uint32_t* Detail::g_generations = &g_generationOfNobody;

void Referable::BeginLife() const {
    Slots& slots = TheSlots();
    if (slots.Free.empty()) {
        _identity = {static_cast<std::uint32_t>(slots.Generations.size()), 1};
        slots.Generations.push_back(1);
        slots.Free.reserve(slots.Generations.capacity());  // so that an end never allocates
        Detail::g_generations = slots.Generations.data();
        return;
    }
    _identity = {slots.Free.back(), slots.Generations[slots.Free.back()]};
    slots.Free.pop_back();
}

void Referable::EndLife() {
    if (_identity.Slot == 0) return;

    // A slot that has used up its generations is given to nobody again.
    Slots& slots = TheSlots();
    if (++slots.Generations[_identity.Slot] != UINT32_MAX) slots.Free.push_back(_identity.Slot);
    _identity = {};
}

void ThrowMissingReference() {
    throw InvalidOperationError("A reference was used that is unset, or whose object is gone.");
}

}  // namespace Orvane
