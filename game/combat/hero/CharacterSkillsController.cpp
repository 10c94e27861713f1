#include "game/combat/hero/CharacterSkillsController.h"

#include "engine/base/Global.h"
#include "engine/input/DebugKeys.h"
#include "engine/input/Input.h"

namespace Veskar::Mirel::Game {

void CharacterSkillsController::OnFrame() {
    if (Global<DebugKeys>().AreOn && Input::KeyWentDown(Key::S) && !Input::IsTyping()) _playerLevel->Add(1);
}

}  // namespace Veskar::Mirel::Game
