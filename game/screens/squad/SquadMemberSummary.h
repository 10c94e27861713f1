#pragma once

#include "engine/base/Ref.h"
#include "engine/reflect/Members.h"

namespace Orvane {
class Label;
class Picture;
}  // namespace Orvane

namespace Veskar::Mirel::Game::Squads {

struct SquadMemberUpgradeData;

/// Who a member is and how strong: the widgets that his row and his popup have in common.
struct SquadMemberSummary {
    /// `level` counts the levels bought; the player reads one more.
    void Show(const SquadMemberUpgradeData& data, int level) const;

    Ref<Picture> PortraitImage;
    Ref<Picture> PortraitBackgroundImage;
    Ref<Label> NameText;
    Ref<Label> DamageText;
    Ref<Label> HealthText;
    Ref<Picture> TokenIcon;

    ORVANE_MEMBERS(SquadMemberSummary, (), PortraitImage, PortraitBackgroundImage, NameText, DamageText, HealthText,
                   TokenIcon)
};

}  // namespace Veskar::Mirel::Game::Squads
