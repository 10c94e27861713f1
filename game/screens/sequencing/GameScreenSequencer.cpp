#include "game/screens/sequencing/GameScreenSequencer.h"

#include "game/common/variables/Variables.h"
#include "game/progress/unlocks/UnlockFeatureService.h"

namespace Veskar::Mirel::Game::Sequencing {

void GameScreenSequencer::Unsubscribe() {
    _setting.PlayerLevel.OnChanged.UnsubscribeAll(this);
    if (_setting.Unlocks) _setting.Unlocks->OnFeatureUnlocked.UnsubscribeAll(this);
}

}  // namespace Veskar::Mirel::Game::Sequencing
