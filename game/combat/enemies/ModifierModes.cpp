#include "game/combat/enemies/ModifierModes.h"

#include "engine/base/Casts.h"
#include "game/combat/damage/Knockback.h"
#include "game/combat/weapons/modifiers/AreaOfEffectModifier.h"

namespace Veskar::Mirel::Game::Enemies {
namespace {

class AreaOfEffectModifierMode final : public IObserver<DestroyObserverParams> {
public:
    AreaOfEffectModifierMode(const AreaOfEffectModifierData& data, Transform& root) : _area(data), _root(root) {}

    void OnNext(const DestroyObserverParams&) override { _area.DoEffect({.Contact = _root->Position()}); }

private:
    General::AreaOfEffectModifier _area;
    Ref<Transform> _root;
};

}  // namespace

void ModifierModes::Attach(const IModifierData* data, DamageReceiver& receiver) {
    if (IsExactly<AreaOfEffectModifierData>(data)) {
        receiver.DestroyObservers().Subscribe(
            std::make_shared<AreaOfEffectModifierMode>(*As<AreaOfEffectModifierData>(data), receiver.GetTransform()));
    } else if (IsExactly<KnockbackModifierData>(data)) {
        receiver.GetObject().AddComponent<KnockbackReceiver>().Initialise(As<KnockbackModifierData>(data)->Multiplier);
    }
}

}  // namespace Veskar::Mirel::Game::Enemies
