#pragma once

// The buttons of a member's popup. Each stands for a topic, which the popup's note explains while it is chosen.

#include <string>

#include "engine/reflect/Members.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {
class Button;
class ControlLook;
class Picture;
class Sprite;
}  // namespace Orvane

namespace Veskar::Mirel::Game::Squads {

struct AdvantageProvider;

class SquadTopic : public Component {
public:
    Event<>& OnPressed() const;
    void SetChosen(bool isChosen);

    std::string Text;  // in the player's language

private:
    Ref<Button> _button;
    ControlLook* _look = nullptr;
    ControlLook* _chosenLook = nullptr;
    Ref<SceneObject> _beak;  // joins it to the note; none on those that stand far from it

    ORVANE_MEMBERS(SquadTopic, (), _button, _look, _chosenLook, _beak)
};

class SquadUpgradeAbilityDisplay final : public SquadTopic {
public:
    void Initialise(Sprite* icon, std::string text);

private:
    Ref<Picture> _image;

    ORVANE_MEMBERS(SquadUpgradeAbilityDisplay, (SquadTopic), _image)
};

class SquadUpgradeAdvantageDisplay final : public SquadTopic {
public:
    void Initialise(const AdvantageProvider& advantage);

private:
    Ref<Picture> _advantageIcon;
    Ref<Picture> _baseIcon;

    ORVANE_MEMBERS(SquadUpgradeAdvantageDisplay, (SquadTopic), _advantageIcon, _baseIcon)
};

}  // namespace Veskar::Mirel::Game::Squads
