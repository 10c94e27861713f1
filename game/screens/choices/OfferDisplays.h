#pragma once

// What an offer is made of: the card of a skill, that of a trooper, and the button that draws the skills anew.

#include <vector>

#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {
class Label;
class Picture;
class Sprite;
}  // namespace Orvane
namespace Veskar::Framework::Flow {
class FIButton;
}
namespace Veskar::Mirel::Game::Squads {
struct TrooperData;
}

namespace Veskar::Mirel::Game {

class SkillTierDisplay;
struct SkillData;
class SkillRefreshController;
struct SkillState;

/// A picture, a name and a sentence on a button.
class OfferButtonDisplay : public Component {
protected:
    /// The texts are in the player's language, and the button sends `id`.
    void Show(const std::string& id, const std::string& name, const std::string& description, Sprite* icon);

private:
    Ref<Label> _name;
    Ref<Label> _description;
    Ref<Picture> _icon;
    Ref<Framework::Flow::FIButton> _defaultButton;

    ORVANE_MEMBERS(OfferButtonDisplay, (), _name, _description, _icon, _defaultButton)
};

class SkillButtonDisplay final : public OfferButtonDisplay {
public:
    /// It tells of the next star.
    void Setup(const SkillData& skill, const SkillState& state);

private:
    Ref<SceneObject> _newDisplay;  // none on a card that has a tag of its own
    std::vector<Ref<SkillTierDisplay>> _skillTierDisplay;
    Ref<Picture> _evolutionIcon;
    Ref<SceneObject> _evolutionDisplay;

    ORVANE_MEMBERS(SkillButtonDisplay, (OfferButtonDisplay), _newDisplay, _skillTierDisplay, _evolutionIcon,
                   _evolutionDisplay)
};

class SquadButtonDisplay final : public OfferButtonDisplay {
public:
    void Setup(const Squads::TrooperData& trooper);

    ORVANE_MEMBERS(SquadButtonDisplay, (OfferButtonDisplay))
};

class SkillRefreshDisplay final : public Component {
public:
    /// The price, beside what it is paid from, changes only for a method that costs a currency.
    void Initialise(const SkillRefreshController& rerolls);

private:
    Ref<Label> _buttonText;
    Ref<Label> _remainingText;

    ORVANE_MEMBERS(SkillRefreshDisplay, (), _buttonText, _remainingText)
};

}  // namespace Veskar::Mirel::Game
