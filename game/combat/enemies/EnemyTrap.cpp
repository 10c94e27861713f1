#include "game/combat/enemies/EnemyTrap.h"

#include "engine/assets/Assets.h"

namespace Veskar::Mirel::Game::Enemies {

void EnemyTrap::OnEnabled() {
    if (auto* traps = Assets::Load<EnemyTrapsContainerData>(EnemyTrapsContainerData::ResourcePath)) traps->Add(this);
}

}  // namespace Veskar::Mirel::Game::Enemies
