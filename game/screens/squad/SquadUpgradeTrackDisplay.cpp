/*
 * Lists all levels of a member and places one sign for the first condition that is still ahead.
 * Level displays are copied from a template as needed and kept for later calls, which hide those
 * they have no level for. The number of levels bought is also the index of the next level, and
 * both the lighting and the search for a condition rest on that.
 */
#include "game/screens/squad/SquadUpgradeTrackDisplay.h"

#include "engine/base/Casts.h"
#include "engine/scene/Copy.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/arena/troopers/SquadUpgradeData.h"
#include "game/progress/upgrades/SquadUpgradeService.h"

namespace Veskar::Mirel::Game::Squads {

void SquadUpgradeLevelDisplay::Initialise(const SquadUpgradeLevel& level, bool isActive) {
    _levelImage->SetSprite(level.UpgradeIcon);
    _levelText->SetText(level.SquadUpgrade ? level.SquadUpgrade->GetDisplayText() : "");
    _activeTrack->SetActive(isActive);
    _inactiveTrack->SetActive(!isActive);
}

// Lock and tick exclude each other, while the condition's text is shown either way.
void SquadUpgradeConditionDisplay::Initialise(const ISquadUpgradeCondition& condition, bool isMet) {
    _lockedConditionText->SetText(condition.GetConditionText());
    _lock->SetActive(!isMet);
    _tick->SetActive(isMet);
}

void SquadUpgradeTrackDisplay::Initialise(const std::vector<SquadUpgradeLevel>& levels, int level,
                                          const Upgrades::SquadUpgradeService& service) {
    while (_levelDisplays.size() < levels.size())
        _levelDisplays.emplace_back(Instantiate(*_levelTemplate, _levelsParent.Get()));

    for (int place = 0; place < std::ssize(_levelDisplays); ++place) {
        const bool isOnTrack = place < std::ssize(levels);
        _levelDisplays[place]->GetObject().SetActive(isOnTrack);
        // With two levels bought, places 0 and 1 are his, place 2 is next and is lit too, and
        // place 3 onwards is dark.
        if (isOnTrack) _levelDisplays[place]->Initialise(levels[place], place <= level);
    }
    ShowFirstCondition(levels, level, service);
    _scrollView->SetPosition({1, 1});
}

void SquadUpgradeTrackDisplay::ShowFirstCondition(const std::vector<SquadUpgradeLevel>& levels, int from,
                                                  const Upgrades::SquadUpgradeService& service) {
    SceneObject& sign = _conditionDisplay->GetObject();
    // Hidden first, so that no sign is left from an earlier call when the search finds nothing, as
    // when all levels are bought.
    sign.SetActive(false);
    for (int place = from; place < std::ssize(levels); ++place) {
        const ISquadUpgradeCondition* condition = levels[place].UpgradeCondition.get();
        // A level may have no condition at all or an explicit `NoCondition`; neither is worth a
        // sign.
        if (!condition || As<NoCondition>(condition)) continue;

        _conditionDisplay->Initialise(*condition, service.IsUpgradeConditionMet(condition));
        // For place 3 the index is 4: the template has 0, the levels before it have 1 to 3, and
        // the level itself moves to 5. This counts on the sign being a child of `_levelsParent` as
        // well.
        sign.SetSiblingIndex(place + 1);  // the template counts too
        sign.SetActive(true);
        return;
    }
}

}  // namespace Veskar::Mirel::Game::Squads
