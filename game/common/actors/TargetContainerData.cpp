#include "game/common/actors/TargetContainerData.h"

#include <algorithm>

#include "engine/base/Clock.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr std::size_t k_lookAhead = 16;

}  // namespace

const TargetContainerData::Targets& TargetContainerData::Find(LayerMask layerMask) {
    return Refreshed(_cachedTargetsByLayer[layerMask.Bits], layerMask, std::nullopt);
}

const TargetContainerData::Targets& TargetContainerData::Find(LayerMask layerMask, TargetTag tag) {
    return Refreshed(_cachedTargetsByTag[tag], layerMask, tag);
}

const TargetContainerData::Targets& TargetContainerData::Refreshed(Answer& answer, LayerMask layerMask,
                                                                   std::optional<TargetTag> tag) {
    if (!Clock::HasReached(Clock::UnscaledTime(), answer.Expiry)) return answer.Found;

    const std::vector<Ref<Target>>& all = ContainerData::Find();
    answer.Expiry = Clock::UnscaledTime() + MaxCacheValidityTimeInSeconds;
    answer.Found.clear();
    answer.Found.reserve(std::max<std::size_t>(ListInitialisationSize, all.capacity()));
    for (std::size_t index = all.size(); index-- > 0;) {
        if (index >= 2 * k_lookAhead) {
            all[index - 2 * k_lookAhead].Prefetch<2>();
            all[index - k_lookAhead]->GetTransform().Prefetch();
        }
        Target& target = *all[index];
        if ((!tag || target.Tag == tag) && layerMask.Contains(target.Layer()) && target.ActiveInHierarchy())
            answer.Found.push_back(target.UntilRemoved());
    }
    return answer.Found;
}

Target* TargetContainerData::FindByName(const std::string& name) {
    if (const auto cached = _cachedTargetsByName.find(name); cached != _cachedTargetsByName.end() && cached->second)
        return cached->second.Get();

    for (const Ref<Target>& target : ContainerData::Find())
        if (target->Name() == name) return (_cachedTargetsByName[name] = target).Get();
    return nullptr;
}

void TargetContainerData::Remove(Ref<Target> target) {
    ContainerData::Remove(target);
    if (target) target->OnRemove();
}

void TargetContainerData::Clear() {
    for (auto& [mask, answer] : _cachedTargetsByLayer) answer = {};
    for (auto& [tag, answer] : _cachedTargetsByTag) answer = {};
    _cachedTargetsByName.clear();
    ContainerData::Clear();
}

}  // namespace Veskar::Mirel::Game
