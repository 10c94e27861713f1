/*
 * Holds the one table of layer names, in which a name's index is its layer number, and resolves
 * names to layers and masks.
 */
#include "engine/scene/Layers.h"

#include <algorithm>

#include "engine/base/Global.h"

namespace Orvane {
namespace {

struct LayerNames {
    std::vector<std::string> All{"Default"};
};

}  // namespace

LayerMask LayerMask::Named(std::initializer_list<std::string_view> names) {
    LayerMask mask;
    // An unknown name gives None, for which Of returns no bits. Names at 2 and 5 give 4 | 32 = 36.
    for (const std::string_view name : names) mask = mask | Of(Layers::Find(name));
    return mask;
}

void Layers::SetNames(std::vector<std::string> names) {
    if (names.size() > Count) names.resize(Count);
    Global<LayerNames>().All = std::move(names);
}

const std::vector<std::string>& Layers::Names() {
    return Global<LayerNames>().All;
}

int Layers::Find(std::string_view name) {
    const auto found = std::ranges::find(Names(), name);
    // An empty text would otherwise match the first layer stored without a name.
    return name.empty() || found == Names().end() ? None : static_cast<int>(found - Names().begin());
}

}  // namespace Orvane
