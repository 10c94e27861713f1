#include "game/common/effects/Vfx.h"

#include "engine/base/Clock.h"
#include "engine/render/ParticleSystem.h"
#include "game/common/utils/ResourcesGameObjectBuilder.h"

namespace Veskar::Mirel::Game::VFX {

VfxPoolItem* VfxPoolItem::Build(const Data::VfxData& data) {
    SceneObject* effect = Mirel::Utils::ResourcesGameObjectBuilder::Instantiate(data.vfxPath);
    return effect ? &effect->GetOrAddComponent<VfxPoolItem>() : nullptr;
}

void VfxPoolItem::OnWake() {
    _particleSystem = GetComponent<ParticleSystem>();
}

void VfxPoolItem::Play() {
    if (_particleSystem) _particleSystem->Play();
    _shouldBePlayed = true;
}

void VfxPoolItem::OnFrame() {
    if (!_shouldBePlayed) return;
    _timer += Clock::FrameTime();
    if (!_particleSystem || _timer > _particleSystem->Duration) Return();
}

void VfxPoolItem::OnReturning() {
    _shouldBePlayed = false;
    _timer = 0;
}

}  // namespace Veskar::Mirel::Game::VFX
