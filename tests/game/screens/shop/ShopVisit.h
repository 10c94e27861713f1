#pragma once

// The whole game, with its shop opened by a tap on the tab. Paths begin at the list: "ChestSection/Offers/deck_chest".

#include "game/economy/shop/ShopDataModel.h"
#include "tests/support/shell/MenuWorld.h"

namespace Veskar::Mirel::Game::Shop {

inline const std::string k_deckChest = "ChestSection/Offers/deck_chest";
inline const std::string k_pearlChest = "ChestSection/Offers/pearl_chest";
inline const std::string k_pinch = "GemSection/Offers/gems_pinch";
inline const std::string k_barrel = "GoldSection/Offers/gold_barrel";
inline const std::string k_buyPack = "PackSection/Pack/Inside/Contents/BuyPack";

/// The shipped sections, for a test to change before the shop is opened.
struct Stock {
    SectionList& Sections;
    PackSectionModel& Packs;
    GearChestSectionModel& Chests;
    CurrencySectionModel& Gems;
    CurrencySectionModel& Gold;
};

struct Customer {
    int ArenasWon = 1;
    int Gold = 0;
    int Gems = 0;
    std::function<void(const Stock&)> ChangeStock;
};

class ShopVisit : public MenuWorld {
public:
    ShopVisit(const Phone& phone, const Customer& customer, LaunchSettings settings = {});

    SceneObject* Find(const std::string& path) const;
    /// The names of the children that are shown, in their order.
    std::vector<std::string> Below(const std::string& path) const;
    /// Every text that is shown on and below it.
    std::vector<std::string> Texts(const std::string& path) const;
    Vector2 MiddleOf(const std::string& path) const;
    void ScrollTo(const std::string& path);
    /// Scrolls there first.
    void Press(const std::string& path);
    /// Agrees to the price if it is asked, sits through an advert, and leaves the rewards.
    void Buy(const std::string& path);
    void GoOffline();

    std::int64_t Held(CurrencyType type) { return Account().Inventory.GetQuantity(type); }

private:
    Ref<SceneObject> _sections;
};

}  // namespace Veskar::Mirel::Game::Shop
