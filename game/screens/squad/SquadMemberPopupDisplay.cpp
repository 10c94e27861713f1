/*
 * Fills the upper part of a member's popup and lets one topic at a time explain itself in the
 * shared note. `OnWake` ties each topic's button to `Choose`, and `Initialise` fills the entries
 * and then chooses the description. `_chosen` remembers which topic has to be released when the
 * next one is pressed.
 */
#include "game/screens/squad/SquadMemberPopupDisplay.h"

#include "engine/base/Casts.h"
#include "engine/ui/Label.h"
#include "game/arena/troopers/SquadUpgradeData.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Squads {

void SquadMemberPopupDisplay::OnWake() {
    // Inactive topics are included because an entry that is hidden now may be switched on by a
    // later `Initialise`, and its button must work then.
    for (SquadTopic* topic : GetObject().GetComponentsInChildren<SquadTopic>(Include::Inactive))
        topic->OnPressed().Subscribe(this, [this, topic] { Choose(*topic); });
}

void SquadMemberPopupDisplay::Initialise(const SquadMemberUpgradeData& data, int level) {
    _summary.Show(data, level);
    ShowAdvantages(data.AdvantageDisplays);
    ShowAbilities(data);
    // The text has to be set before `Choose`, which copies it into the note.
    _descriptionButton->Text = Translate(data.UpgradeTarget->GetDescription());
    Choose(*_descriptionButton);
}

void SquadMemberPopupDisplay::ShowAdvantages(const std::vector<AdvantageProvider>& advantages) {
    _advantagesPanel->SetActive(!advantages.empty());
    // The loop runs over the entries, not the advantages. With three entries and two advantages
    // the third entry is hidden; with four advantages the last is left out.
    for (std::size_t place = 0; place < _advantageEntries.size(); ++place) {
        _advantageEntries[place]->GetObject().SetActive(place < advantages.size());
        if (place < advantages.size()) _advantageEntries[place]->Initialise(advantages[place]);
    }
}

// Those he has from the start, then the weapons and abilities on his track, bought or not.
void SquadMemberPopupDisplay::ShowAbilities(const SquadMemberUpgradeData& data) {
    // Counts the entries filled so far, across both loops below. With four entries, two default
    // abilities and three on the track, the third from the track finds no room.
    std::size_t shown = 0;
    const auto show = [&](Sprite* icon, const IUpgradeProvider& ability) {
        if (shown < _abilityEntries.size()) _abilityEntries[shown++]->Initialise(icon, ability.GetDisplayText());
    };
    for (const DefaultAbilityProvider& ability : data.DefaultAbilities) show(ability.DisplayIcon, ability);
    for (const SquadUpgradeLevel& level : data.SquadLevels) {
        const IUpgradeProvider* upgrade = level.SquadUpgrade.get();
        if (As<WeaponUpgradeProvider>(upgrade) || As<AbilityUpgradeProvider>(upgrade))
            show(level.UpgradeIcon, *upgrade);
    }

    for (std::size_t place = 0; place < _abilityEntries.size(); ++place)
        _abilityEntries[place]->GetObject().SetActive(place < shown);
}

void SquadMemberPopupDisplay::Choose(SquadTopic& topic) {
    // Releasing comes first, so that pressing the topic already chosen leaves it chosen.
    if (_chosen) _chosen->SetChosen(false);
    _chosen = topic;
    topic.SetChosen(true);
    _descriptionText->SetText(topic.Text);
}

}  // namespace Veskar::Mirel::Game::Squads
