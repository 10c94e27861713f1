#include "engine/base/Global.h"

#include <vector>

namespace Orvane {
namespace {

std::vector<void (*)()>& Drops() {
    static std::vector<void (*)()> drops;
    return drops;
}

}  // namespace

void Detail::DropWithTheWorld(void (*drop)()) {
    Drops().push_back(drop);
}

void DropGlobals() {
    // A destructor may ask for another global, which then joins the list again.
    while (!Drops().empty()) {
        const auto drop = Drops().back();
        Drops().pop_back();
        drop();
    }
}

}  // namespace Orvane
