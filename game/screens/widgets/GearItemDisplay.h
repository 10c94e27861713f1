#pragma once

// The tile of one piece of gear: in a list, in a slot, or in a run's haul.

#include <string>

#include "engine/scene/Component.h"
#include "game/economy/gear/GearGlobalData.h"
#include "game/economy/gear/GearPiece.h"

namespace Orvane {
class Label;
class Picture;
}  // namespace Orvane
namespace Veskar::Framework::Flow {
class FIButton;
}

namespace Veskar::Mirel::Game {

/// A tile that is only for show leaves its button and its badges as they were authored.
enum class DisplayOnly { No, Yes };

class GearItemDisplay final : public Component {
public:
    void Initialise(const GearPiece& piece, const GearQualityDisplayData& quality, std::string inputName,
                    bool canUpgrade, DisplayOnly displayOnlyMode);

    // Both make the button grey or give it back, so the later call decides.
    void SetSelected(bool isSelected) { Cover(*_selectedImage, isSelected); }
    void SetLock(bool isLocked) { Cover(*_lockImage, isLocked); }

private:
    void Cover(SceneObject& cover, bool isCovered);

    Ref<Picture> _backgroundImage;
    Ref<Picture> _gearIconImage;
    Ref<SceneObject> _lockImage;
    Ref<SceneObject> _selectedImage;
    Ref<SceneObject> _newBadgeObject;
    Ref<SceneObject> _canUpgradeObject;
    Ref<Label> _gearLevelText;
    Ref<Framework::Flow::FIButton> _fiButton;

    ORVANE_MEMBERS(GearItemDisplay, (), _backgroundImage, _gearIconImage, _lockImage, _selectedImage, _newBadgeObject,
                   _canUpgradeObject, _gearLevelText, _fiButton)
};

}  // namespace Veskar::Mirel::Game
