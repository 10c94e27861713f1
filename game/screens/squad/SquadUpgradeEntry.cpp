/*
 * Shows one squad member's row and animates it after a purchase. `Initialise` can be called again
 * at any time: it names the buttons after the member, sets their states and then fills the row for
 * either the next level or the last one. Both ways leave the bar's target in `_tokenShare`, which
 * `Initialise` applies at once and `DrainTokenBar` approaches from a full bar.
 */
#include "game/screens/squad/SquadUpgradeEntry.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Maths.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/flow/views/FIButton.h"
#include "game/common/utils/PriceText.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "game/screens/widgets/InlineIcon.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

constexpr float k_drainSeconds = 0.3f;

}  // namespace

// The screen compares incoming messages with this same function, so the two cannot drift apart.
// For the id "medic" the name is "upgrade_medic". Ids must differ between members, or the first
// match would take the press.
std::string SquadUpgradeEntry::UpgradeInputName(const Upgrades::SquadMember& member) {
    return "upgrade_" + member.State->SquadId;
}

std::string SquadUpgradeEntry::PreviewInputName(const Upgrades::SquadMember& member) {
    return "preview_" + member.State->SquadId;
}

void SquadUpgradeEntry::Initialise(const Upgrades::SquadMember& member, const SquadUpgradeService& service,
                                   const CurrencyInventory& inventory) {
    const SquadMemberUpgradeData& data = *member.Data;
    const SquadMemberUpgradeState& state = *member.State;
    _summary.Show(data, state.Level);

    const bool isUnlocked = service.HasUnlockedSquadMember(data);
    _details->SetActive(isUnlocked);
    _lockedOverlay->SetActive(!isUnlocked);
    _lockedConditionText->SetText(data.UnlockCondition ? data.UnlockCondition->GetConditionText() : "");

    using enum Framework::Flow::FlowInputState;
    // All preview buttons of a row send the same name and so open the same popup.
    for (const auto& button : _previewButtons) {
        button->InputName = PreviewInputName(member);
        button->SetLocalState(isUnlocked ? Interactive : Unresponsive);
    }
    _upgradeButton->InputName = UpgradeInputName(member);
    _upgradeButton->SetLocalState(service.CanUpgradeSquadMember(data, state) ? Interactive : Grey);

    // At the last level there is no next one to look up, so the check has to come first.
    if (service.HasSquadReachedMaxLevel(data, state)) {
        ShowMaxLevel();
    } else {
        const SquadUpgradeLevel& next = data.GetUpgradeLevel(state.Level + 1);
        ShowNextLevel(next, state.TokenAmount, inventory.GetQuantity(next.UpgradeCurrencyType));
        // Replaces the text that `ShowNextLevel` has just written, and so must follow it.
        if (next.UpgradeCondition && !service.IsUpgradeConditionMet(next.UpgradeCondition.get()))
            _nextLevelText->SetText(MissingText(next.UpgradeCondition->GetConditionText()));
    }
    // Comes after both branches, since `ShowNextLevel` may have switched the reward on.
    if (!isUnlocked) _rewardParent->SetActive(false);
    _tokenProgressBar->SetFill(_tokenShare);
}

// What is hidden here is switched on again by `ShowNextLevel`, as a row is reused for whatever
// state its member is in.
void SquadUpgradeEntry::ShowMaxLevel() {
    _tokenShare = 1;
    _tokenRequirementText->GetObject().SetActive(false);
    _nextLevelIcon->GetObject().SetActive(false);
    _nextLevelText->SetText(Translate("Max Level"));
    _upgradeButtonText->SetText(Translate("MAX"));
    _rewardParent->SetActive(false);
}

void SquadUpgradeEntry::ShowNextLevel(const SquadUpgradeLevel& next, int tokens, int funds) {
    // 30 tokens of 40 give 0.75, and 50 of 40 are clamped to 1. A level that requires none counts
    // as full, which also avoids a division by zero. The cast keeps the division from being done
    // in integers.
    _tokenShare = next.RequiredSquadTokens > 0 ? Clamp01(static_cast<float>(tokens) / next.RequiredSquadTokens) : 1;
    _tokenRequirementText->GetObject().SetActive(true);
    _tokenRequirementText->SetText(HeldOfPriceText(tokens, next.RequiredSquadTokens));
    _nextLevelIcon->GetObject().SetActive(true);
    _nextLevelIcon->SetSprite(next.UpgradeIcon);
    _nextLevelText->SetText(next.SquadUpgrade ? next.SquadUpgrade->GetDisplayText() : "");
    _upgradeButtonText->SetText(PriceText(next.UpgradeCurrencyType, next.UpgradeCurrencyCost, funds));
    _rewardParent->SetActive(next.UnlockRewardCurrencyAmount > 0);
    _rewardIcon->SetSprite(InlineIconOf(next.UnlockRewardCurrencyType));
    _rewardAmountText->SetText(Format("+{0}", next.UnlockRewardCurrencyAmount));
}

void SquadUpgradeEntry::PlayUpgradeAnimation() {
    _upgradeAnimation->Play();
    // A drain still running from an earlier purchase would write to the same bar.
    StopRoutines();
    StartRoutine(DrainTokenBar());
}

// It was full, or the level could not have been bought.
Routine SquadUpgradeEntry::DrainTokenBar() {
    // Unscaled time keeps the pace when game time is slowed or paused. Halfway, at 0.15 seconds, a
    // target of 0.2 gives a fill of 0.6.
    for (float seconds = 0; seconds < k_drainSeconds; seconds += Clock::UnscaledFrameTime()) {
        _tokenProgressBar->SetFill(Lerp(1.f, _tokenShare, seconds / k_drainSeconds));
        co_yield Wait::NextFrame();
    }
    // The loop ends without drawing its last step, so the exact share is set here.
    _tokenProgressBar->SetFill(_tokenShare);
}

}  // namespace Veskar::Mirel::Game::Squads
