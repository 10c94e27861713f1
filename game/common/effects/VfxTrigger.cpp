#include "game/common/effects/VfxTrigger.h"

#include <unordered_map>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/render/ParticleSystem.h"

namespace Veskar::Mirel::Game {

namespace {

class EffectCopy;
using IdleCopies = std::vector<Ref<EffectCopy>>;

struct EffectShelves {
    std::unordered_map<int, IdleCopies> ByTemplateId;
};

/// Hides its object when the time is up, and puts it back on the shelf.
class EffectCopy final : public Component {
public:
    void PlayFor(float seconds, IdleCopies& shelf) {
        _secondsLeft = seconds;
        _shelf = &shelf;
        GetObject().SetActive(true);
        if (ParticleSystem* particles = GetComponent<ParticleSystem>()) particles->Play();
    }

    void OnFrame() override {
        _secondsLeft -= Clock::FrameTime();
        if (_secondsLeft >= 0) return;
        GetObject().SetActive(false);
        _shelf->push_back(this);
    }

private:
    float _secondsLeft = 0;
    IdleCopies* _shelf = nullptr;
};

EffectCopy& TakeCopy(const Template& effect, IdleCopies& shelf) {
    while (!shelf.empty()) {
        EffectCopy* copy = shelf.back().Get();
        shelf.pop_back();
        if (copy && !copy->GetObject().IsDestroyed()) return *copy;
    }
    return effect.Instantiate({.Active = false}).AddComponent<EffectCopy>();
}

}  // namespace

void VfxTrigger::Play(std::string_view vfxPath, Vector3 position) {
    if (vfxPath.empty()) return Log::Warning("Path for vfx is null!");

    const Template* effect = Assets::Load<Template>(vfxPath);
    if (!effect || !effect->GetComponent<ParticleSystem>())
        return Log::Error(Format("No vfx for prefab path: {0}", vfxPath));
    Play(*effect, {.Position = position});
}

SceneObject& VfxTrigger::Play(const Template& effect, const VfxPlacement& placement) {
    IdleCopies& shelf = Global<EffectShelves>().ByTemplateId[effect.Number()];
    EffectCopy& copy = TakeCopy(effect, shelf);
    copy.GetTransform().SetLocalPose(placement.Position, placement.Rotation,
                                     effect.Root().GetTransform().LocalScale() * placement.Scale);

    const ParticleSystem* particles = effect.GetComponent<ParticleSystem>();
    copy.PlayFor(placement.Seconds.value_or(particles ? particles->Duration : 0), shelf);
    return copy.GetObject();
}

}  // namespace Veskar::Mirel::Game
