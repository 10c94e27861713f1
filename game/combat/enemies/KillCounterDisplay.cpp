#include "game/combat/enemies/KillCounterDisplay.h"

#include "engine/ui/Label.h"
#include "game/combat/enemies/EnemiesContainerData.h"

namespace Veskar::Mirel::Game {

void KillCounterDisplay::OnStart() {
    if (_enemiesContainerData) _enemiesContainerData->OnRemoved.Subscribe(this, &KillCounterDisplay::CountKill);
    Show();
}

void KillCounterDisplay::CountKill() {
    ++_totalKills;
    Show();
}

void KillCounterDisplay::Show() {
    if (_counterText) _counterText->SetText(std::to_string(_totalKills));
}

}  // namespace Veskar::Mirel::Game
