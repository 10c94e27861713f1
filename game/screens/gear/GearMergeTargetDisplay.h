#pragma once

// What a merge would make of a piece: its tile at the next quality, and what it would gain.

#include "engine/scene/Component.h"
#include "game/economy/gear/GearPiece.h"

namespace Orvane {
class Label;
class Picture;
}  // namespace Orvane

namespace Veskar::Mirel::Game {

class GearItemDisplay;
class GearItemEffectDisplay;
class GearService;
struct GearGlobalData;

class GearMergeTargetDisplay final : public Component {
public:
    void Initialise(const GearService& gearService);
    /// For a piece that can be merged. The tile has this piece's level, though a merge keeps the highest of the three.
    void SetMergeTargetItem(const GearPiece& gearPiece);

private:
    Ref<GearItemDisplay> _gearItemDisplay;
    Ref<Label> _gearItemNameText;
    Ref<Picture> _gearItemBackground;
    Ref<Label> _currentStatValueText;
    Ref<Label> _currentMaxLevelText;
    Ref<Label> _nextStatValueText;
    Ref<Label> _nextMaxLevelText;
    Ref<GearItemEffectDisplay> _nextItemEffectDisplay;
    const GearGlobalData* _gearGlobalData = nullptr;

    ORVANE_MEMBERS(GearMergeTargetDisplay, (), _gearItemDisplay, _gearItemNameText, _gearItemBackground,
                   _currentStatValueText, _currentMaxLevelText, _nextStatValueText, _nextMaxLevelText,
                   _nextItemEffectDisplay)
};

}  // namespace Veskar::Mirel::Game
