/*
 * Gives the topic buttons their pictures, texts and chosen look. A topic knows nothing of the
 * others, so whoever chooses one must release the one before.
 */
#include "game/screens/squad/SquadTopics.h"

#include "engine/ui/Picture.h"
#include "engine/ui/controls/Button.h"
#include "game/arena/troopers/SquadUpgradeData.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Squads {

Event<>& SquadTopic::OnPressed() const {
    return _button->OnClick();
}

void SquadTopic::SetChosen(bool isChosen) {
    _button->SetLook(isChosen ? _chosenLook : _look);
    if (_beak) _beak->SetActive(isChosen);
}

// The text is taken as it comes, while an advantage's is translated here. A topic that is chosen
// when refilled must be chosen again before the note shows its new text.
void SquadUpgradeAbilityDisplay::Initialise(Sprite* icon, std::string text) {
    _image->SetSprite(icon);
    Text = std::move(text);
}

void SquadUpgradeAdvantageDisplay::Initialise(const AdvantageProvider& advantage) {
    _baseIcon->SetSprite(advantage.MainIcon);
    _advantageIcon->SetSprite(advantage.AdvantageIcon);
    Text = Translate(advantage.DisplayText);
}

}  // namespace Veskar::Mirel::Game::Squads
