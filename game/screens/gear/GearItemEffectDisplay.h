#pragma once

// One line of a piece's effects: what it does, and from which quality on.

#include <string_view>

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {
class Label;
class Picture;
}  // namespace Orvane

namespace Veskar::Mirel::Game {

struct GearQualityDisplayData;

class GearItemEffectDisplay final : public Component {
public:
    /// The description is in English, as the piece's data has it.
    void Initialise(std::string_view effectDescription, const GearQualityDisplayData& quality, bool isUnlocked);

private:
    Ref<Picture> _effectLockedImage;
    Ref<Picture> _effectUnLockedImage;
    Ref<Label> _effectText;

    ORVANE_MEMBERS(GearItemEffectDisplay, (), _effectLockedImage, _effectUnLockedImage, _effectText)
};

}  // namespace Veskar::Mirel::Game
