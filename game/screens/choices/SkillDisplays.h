#pragma once

// The small parts with which screens show a skill: a star, a place of a loadout, and the two together.

#include <vector>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Picture;
class Sprite;
}  // namespace Orvane

namespace Veskar::Mirel::Game {

struct SkillData;
struct SkillState;

/// One star: taken, next to be had, or dark.
class SkillTierDisplay final : public Component {
public:
    /// One that is not enabled shows nothing.
    void Initialise(bool isUnlocked, bool isAvailable, bool isEnabled);

private:
    Ref<SceneObject> _availableImage;
    Ref<SceneObject> _unlockedImage;
    Ref<SceneObject> _backgroundImage;

    ORVANE_MEMBERS(SkillTierDisplay, (), _availableImage, _unlockedImage, _backgroundImage)
};

enum class NextStar { Dark, Offered };

/// Sets a row of stars. Those beyond the most show nothing.
void ShowStars(const std::vector<Ref<SkillTierDisplay>>& tiers, int stars, int mostStars,
               NextStar next = NextStar::Dark);

/// One place of a loadout.
class SkillLoadoutElement final : public Component {
public:
    void SetLocked() { ShowOnly(*_lockedImage); }
    void SetEmpty() { ShowOnly(*_emptySkillImage); }
    /// Null changes nothing.
    void SetFilled(Sprite* icon);
    void SetBackgroundSprite(Sprite* background);

private:
    void ShowOnly(const SceneObject& face);

    Ref<Picture> _skillImage;  // a child of the next
    Ref<Picture> _filledSkillImage;
    Ref<SceneObject> _emptySkillImage;
    Ref<SceneObject> _lockedImage;

    ORVANE_MEMBERS(SkillLoadoutElement, (), _skillImage, _filledSkillImage, _emptySkillImage, _lockedImage)
};

/// A skill with its stars below it. An evolution has one star of its own kind.
class SkillPauseDisplay final : public Component {
public:
    /// Without a background the tile keeps the one it has.
    void SetFilled(const SkillData& skill, const SkillState& state, Sprite* background = nullptr);
    void SetEmpty();
    void SetLocked();

private:
    Ref<SkillLoadoutElement> _loadoutElement;
    std::vector<Ref<SkillTierDisplay>> _skillTierDisplay;
    Ref<SceneObject> _skillTiers;
    Ref<SceneObject> _evolutionTier;

    ORVANE_MEMBERS(SkillPauseDisplay, (), _loadoutElement, _skillTierDisplay, _skillTiers, _evolutionTier)
};

}  // namespace Veskar::Mirel::Game
