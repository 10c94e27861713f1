#include "game/combat/enemies/EnemyHealthBar.h"

#include "engine/ui/Picture.h"
#include "game/combat/damage/DamageReceiver.h"

namespace Veskar::Mirel::Game {

void EnemyHealthBar::OnLateFrame() {
    if (!_damageReceiver) _damageReceiver = GetObject().GetComponentInParents<DamageReceiver>();
    if (_damageReceiver) _barImage->SetFill(_damageReceiver->Health() / _damageReceiver->MaxHealth());
}

}  // namespace Veskar::Mirel::Game
