/*
 * Shows the state of a skill by switching prepared objects on and off. ShowStars turns two counts
 * into the state of each star in a row, and SkillLoadoutElement keeps one of its three faces
 * visible. SkillPauseDisplay drives both, so that a tile and its stars change together.
 */
#include "game/screens/choices/SkillDisplays.h"

#include "engine/base/Casts.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "game/arena/skills/SkillData.h"
#include "game/arena/skills/SkillEntry.h"

namespace Veskar::Mirel::Game {

void SkillTierDisplay::Initialise(bool isUnlocked, bool isAvailable, bool isEnabled) {
    _availableImage->SetActive(isAvailable && isEnabled);
    _unlockedImage->SetActive(isUnlocked && isEnabled);
    _backgroundImage->SetActive(isEnabled);
}

void ShowStars(const std::vector<Ref<SkillTierDisplay>>& tiers, int stars, int mostStars, NextStar next) {
    const int offered = next == NextStar::Offered ? stars : -1;
    // With 2 stars of at most 5 and six tiers, places 0 and 1 are taken, 2 is next if offered, 3
    // and 4 are dark, and 5 is blank. At 5 of 5 the offered place lies beyond the most and stays
    // blank.
    for (int i = 0; i < std::ssize(tiers); ++i) tiers[i]->Initialise(i < stars, i == offered, i < mostStars);
}

void SkillLoadoutElement::SetFilled(Sprite* icon) {
    if (!icon) return;
    _skillImage->SetSprite(icon);
    ShowOnly(_filledSkillImage->GetObject());
}

void SkillLoadoutElement::SetBackgroundSprite(Sprite* background) {
    _filledSkillImage->SetSprite(background);
}

void SkillLoadoutElement::ShowOnly(const SceneObject& face) {
    // Faces are compared by address, so the argument must be one of these three objects; any other
    // would hide them all.
    for (SceneObject* each : {&_filledSkillImage->GetObject(), _emptySkillImage.Get(), _lockedImage.Get()})
        each->SetActive(each == &face);
}

void SkillPauseDisplay::SetFilled(const SkillData& skill, const SkillState& state, Sprite* background) {
    // The kind of the data decides which row is visible, the evolution's or the ordinary stars.
    const bool isEvolution = As<EvolutionSkillData>(&skill) != nullptr;
    _evolutionTier->SetActive(isEvolution);
    _skillTiers->SetActive(!isEvolution);
    ShowStars(_skillTierDisplay, state.StarLevel, skill.GetMaxStarsLevel());

    _loadoutElement->SetFilled(skill.SkillIcon);
    if (background) _loadoutElement->SetBackgroundSprite(background);
}

void SkillPauseDisplay::SetEmpty() {
    _evolutionTier->SetActive(false);
    _skillTiers->SetActive(false);
    _loadoutElement->SetEmpty();
    // A most of 0 disables each star, background included.
    ShowStars(_skillTierDisplay, 0, 0);
}

void SkillPauseDisplay::SetLocked() {
    _loadoutElement->SetLocked();
    ShowStars(_skillTierDisplay, 0, 0);
}

}  // namespace Veskar::Mirel::Game
