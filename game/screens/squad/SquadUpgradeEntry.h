#pragma once

// One member's row: what his next level gives or still requires, what it costs, and the button that buys it. Its
// buttons send `UpgradeInputName` and `PreviewInputName`. A locked member has a cover in their place, which is all that
// keeps him from being bought: the service would sell his levels.

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/economy/account/CurrencyInventory.h"
#include "game/screens/squad/SquadMemberSummary.h"

namespace Orvane {
class ClipPlayer;
}
namespace Veskar::Framework::Flow {
class FIButton;
}

namespace Veskar::Mirel::Game::Squads {

struct SquadUpgradeLevel;
namespace Upgrades {
struct SquadMember;
class SquadUpgradeService;
}  // namespace Upgrades

class SquadUpgradeEntry final : public Component {
public:
    static std::string UpgradeInputName(const Upgrades::SquadMember& member);
    static std::string PreviewInputName(const Upgrades::SquadMember& member);

    void Initialise(const Upgrades::SquadMember& member, const Upgrades::SquadUpgradeService& service,
                    const CurrencyInventory& inventory);
    /// After `Initialise` with the new level: the portrait hops, and the bar drains to what is left.
    void PlayUpgradeAnimation();

private:
    void ShowMaxLevel();
    void ShowNextLevel(const SquadUpgradeLevel& next, int tokens, int funds);
    Routine DrainTokenBar();

    SquadMemberSummary _summary;
    Ref<Label> _tokenRequirementText;
    Ref<Picture> _tokenProgressBar;
    Ref<Picture> _nextLevelIcon;
    Ref<Label> _nextLevelText;
    Ref<Picture> _rewardIcon;
    Ref<Label> _rewardAmountText;
    Ref<SceneObject> _rewardParent;
    Ref<Label> _upgradeButtonText;
    Ref<Framework::Flow::FIButton> _upgradeButton;
    std::vector<Ref<Framework::Flow::FIButton>> _previewButtons;
    Ref<SceneObject> _lockedOverlay;
    Ref<Label> _lockedConditionText;
    Ref<SceneObject> _details;  // all that the cover takes the place of
    Ref<ClipPlayer> _upgradeAnimation;

    float _tokenShare = 0;  // where the bar comes to rest

    ORVANE_MEMBERS(SquadUpgradeEntry, (), _summary, _tokenRequirementText, _tokenProgressBar, _nextLevelIcon,
                   _nextLevelText, _rewardIcon, _rewardAmountText, _rewardParent, _upgradeButtonText, _upgradeButton,
                   _previewButtons, _lockedOverlay, _lockedConditionText, _details, _upgradeAnimation)
};

}  // namespace Veskar::Mirel::Game::Squads
