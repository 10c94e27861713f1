#pragma once

// The base of the objects that stand for a screen of the menu. Its layout begins as "Prefabs/UI/Menu/MenuScreen", which
// brings counters and tabs. It finds them by itself, so a screen's own class names only what it adds.

#include "game/economy/account/CurrencyInventory.h"
#include "player/ui/FMBaseUI.h"

namespace Veskar::Mirel::Game {

namespace Energy {
struct IEnergyService;
}

/// The dots on the tabs.
class TabBadges final : public Component {
public:
    Ref<SceneObject> NewGearBadge;
    Ref<SceneObject> NewShopItemBadge;

    ORVANE_MEMBERS(TabBadges, (), NewGearBadge, NewShopItemBadge)
};

class FMMenuScreen : public Framework::Flow::FMBaseUI {
public:
    /// Every `CurrencyInventoryDisplay` below it, hidden ones too.
    void SetCurrencyDisplays(CurrencyInventory& currencyInventory);
    void SetupEnergyDisplay(CurrencyInventory& currencyInventory, Energy::IEnergyService& energyService);
    void SetBadges(bool hasNewGear, bool hasNewShopItem);

    /// A plain `FVMenuScreen`.
    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    ORVANE_MEMBERS(FMMenuScreen, (FMBaseUI))
};

/// Stays in sight under popups. It outlives its states: each visit to a screen finds it as the last one left it.
class FVMenuScreen : public Framework::Flow::FVBaseUI {
public:
    explicit FVMenuScreen(FMMenuScreen& screen) : FVBaseUI(screen), Screen(&screen) {
        _remainActiveInBackground = true;
    }

    const Ref<FMMenuScreen> Screen;
};

}  // namespace Veskar::Mirel::Game
