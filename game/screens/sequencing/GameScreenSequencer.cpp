/*
 * Turns four events of a run, a new level, an unlocked feature, a skill chest and a squad offer,
 * into entries of the inherited queue. Popups go through `EnqueuePopup`, which adds the priority
 * and the stack, and can carry a check that runs when their turn comes. A chest's upgrades and
 * gold are granted in the handler itself, before its popup is queued. `Unsubscribe` ends all four
 * handlers and leaves chests with one that only pays gold.
 */
#include "game/screens/sequencing/GameScreenSequencer.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "framework/logging/LogUtils.h"
#include "game/arena/skills/SkillSystem.h"
#include "game/arena/squad/SquadService.h"
#include "game/arena/squad/beacons/SquadZoneSpawner.h"
#include "game/combat/pickups/PickupProviders.h"
#include "game/common/variables/Variables.h"
#include "game/progress/unlocks/FeatureTypeUtils.h"
#include "game/screens/choices/FSSkillLotteryPopup.h"
#include "game/screens/choices/FSSkillUpgradePopup.h"
#include "game/screens/choices/FSSquadSelectPopup.h"
#include "game/screens/sequencing/ScreenStates.h"
#include "player/joystick/InputHandler.h"

namespace Veskar::Mirel::Game::Sequencing {

void GameScreenSequencer::Subscribe() {
    _setting.PlayerLevel.OnChanged.Subscribe(this, &GameScreenSequencer::OnPlayerLevelUp);
    _setting.Unlocks.OnFeatureUnlocked.Subscribe(this, &GameScreenSequencer::OnFeatureUnlocked);
    SkillChestCollectableProvider::OnSkillChestCollect().Subscribe(this,
                                                                   &GameScreenSequencer::TriggerSkillLotteryScreen);
    Squads::SquadZoneSpawner::OnSquadObtained().Subscribe(this, &GameScreenSequencer::TriggerSquadSelectionScreen);
}

void GameScreenSequencer::Unsubscribe() {
    _setting.PlayerLevel.OnChanged.UnsubscribeAll(this);
    _setting.Unlocks.OnFeatureUnlocked.UnsubscribeAll(this);
    Squads::SquadZoneSpawner::OnSquadObtained().UnsubscribeAll(this);

    // The old handlers go first, because `UnsubscribeAll` after the new `Subscribe` would remove
    // `PayGold` as well. A repeated call therefore still leaves a single subscription.
    auto& chests = SkillChestCollectableProvider::OnSkillChestCollect();
    chests.UnsubscribeAll(this);
    chests.Subscribe(this, &GameScreenSequencer::PayGold);
}

void GameScreenSequencer::OnPlayerLevelUp() {
    const std::uint32_t level = _setting.PlayerLevel.Value;
    if (level == 0) return;  // a run begins

    // The level is fixed here, so two level-ups in quick succession queue two popups, each with
    // its own level.
    const auto popup = std::make_shared<FSSkillUpgradePopup>(_setting.Skills, level, _setting.TimeScale);
    // The skills are checked when the turn comes, since they may have changed during the wait. The
    // captured reference stays valid because the queue entry owns the popup along with this
    // function.
    EnqueuePopup(PriorityPopupType::LevelUp, popup,
                 [&skills = *popup] { return skills.HasValidSkills() || skills.HasLootSkills(); });
}

// The tutorial starts at once, ahead of all that waits. Its entry holds those back until it is over.
void GameScreenSequencer::OnFeatureUnlocked(FeatureType feature) {
    TutorialService& tutorials = _setting.Tutorials;
    if (std::ranges::count(tutorials.GameSceneIgnoredFeatures(), feature) > 0) return;
    const PriorityPopupType type = UI::Data::FeatureTypeUtils::GetTutorialTypeForFeature(feature);
    if (_setting.Unlocks.IsFeatureInState(feature, FeatureStatusType::Seen)) return;

    Enqueue(_setting.Order.GetGamePopupPriority(type), std::make_unique<TutorialScreenState>(tutorials, feature));
    tutorials.TryStartTutorial(feature);
}

// The prizes are the player's from here on; the popup only shows them.
void GameScreenSequencer::TriggerSkillLotteryScreen(const Drops::Data::SkillLotteryData& chest) {
    _setting.Input.Reset();

    ICurrencyRewards& rewards = _setting.Rewards;
    // Read before the upgrades as well as the payment, so gold that either adds is counted: 120
    // before and 155 after shows 35.
    const int goldBefore = rewards.GetCurrencyReward(CurrencyType::Gold);
    SkillSystem& skills = _setting.Skills;
    const std::uint32_t level = _setting.PlayerLevel.Value;
    // The list is taken before the upgrades, so it holds the skills as they stood when the chest
    // was picked up.
    SkillLottery lottery{.Title = chest.Title, .PossibleSkills = skills.GetUpgradableSkillsWithEvolution(level)};
    if (lottery.PossibleSkills.empty()) lottery.PossibleSkills = skills.GetLootSkills();
    lottery.UpgradedSkills = skills.UpgradeRandomExistingSkills(chest.SkillAmount, level);
    PayGold(chest);
    lottery.Gold = rewards.GetCurrencyReward(CurrencyType::Gold) - goldBefore;

    // The gold is paid by now, so a chest that upgrades nothing still has that effect and only
    // goes without its popup.
    if (lottery.UpgradedSkills.empty())
        return Framework::Logging::LogUtils::WarningLog(
            "Unable to trigger SkillLotteryScreen. Player has maxed skills.");
    EnqueuePopup(PriorityPopupType::SkillLottery,
                 std::make_shared<FSSkillLotteryPopup>(std::move(lottery), _setting.TimeScale));
}

void GameScreenSequencer::PayGold(const Drops::Data::SkillLotteryData& chest) {
    _setting.Rewards.AddCurrencyReward(CurrencyType::Gold, Random::Range(chest.MinGold, chest.MaxGold));
}

void GameScreenSequencer::TriggerSquadSelectionScreen(const std::vector<Squads::TrooperData*>& troopers) {
    if (troopers.empty()) return;
    // Space is checked when the popup's turn comes, because an earlier entry may have filled the
    // squad.
    EnqueuePopup(PriorityPopupType::SquadSelector,
                 std::make_shared<Squads::FSSquadSelectPopup>(_setting.Squad, troopers, _setting.TimeScale),
                 [this] { return _setting.Squad.IsThereSpace(); });
}

// `_stack` is null until `Schedule` has run, so no event may lead here before that.
void GameScreenSequencer::EnqueuePopup(PriorityPopupType type, std::shared_ptr<Framework::Flow::FSBase> popup,
                                       std::function<bool()> hasOffer) {
    Enqueue(_setting.Order.GetGamePopupPriority(type),
            std::make_unique<FSScreenState>(std::move(popup), *_stack, std::move(hasOffer)));
}

}  // namespace Veskar::Mirel::Game::Sequencing
