#include "tests/game/screens/shop/ShopVisit.h"

#include "engine/assets/Require.h"
#include "engine/base/Casts.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/shop/ShopData.h"
#include "game/screens/shop/ShopLayout.h"
#include "tests/support/Follows.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

void PrepareVisit(GameAccount& account, const Customer& customer) {
    for (int arena = 0; arena < customer.ArenasWon; ++arena) account.ArenaAccountProgression.CompleteArena(arena);
    for (const auto& [type, amount] :
         {std::pair(CurrencyType::Gold, customer.Gold), {CurrencyType::Gem, customer.Gems}})
        account.Inventory.ModifyQuantity(type, amount - account.Inventory.GetQuantity(type),
                                         {CurrencyChangeReason::Award});
    if (!customer.ChangeStock) return;

    SectionList& sections = *Assets::Require<ShopData>(ShopData::DefaultPath).DataModel.Sections;
    customer.ChangeStock({sections, *As<PackSectionModel>(sections[0]), *As<GearChestSectionModel>(sections[1]),
                          *As<CurrencySectionModel>(sections[2]), *As<CurrencySectionModel>(sections[3])});
}

}  // namespace

ShopVisit::ShopVisit(const Phone& phone, const Customer& customer, LaunchSettings settings)
    : MenuWorld(
          phone, [&](GameAccount& account) { PrepareVisit(account, customer); }, std::move(settings)) {
    EXPECT_TRUE(Follows(*this, "tap Tabs/Shop \n wait FSShopScreen \n wait 1"));
    _sections = Scenes::FindComponents<ShopLayout>().at(0)->GetObject().FindChild("Sections");
}

SceneObject* ShopVisit::Find(const std::string& path) const {
    return path.empty() ? _sections.Get() : _sections->FindChild(path);
}

std::vector<std::string> ShopVisit::Below(const std::string& path) const {
    std::vector<std::string> names;
    for (const SceneObject* child : Ref(Find(path))->Children())
        if (child->IsActiveSelf()) names.push_back(child->Name());
    return names;
}

std::vector<std::string> ShopVisit::Texts(const std::string& path) const {
    std::vector<std::string> texts;
    for (const Label* label : Ref(Find(path))->GetComponentsInChildren<Label>())
        if (label->IsInPlay()) texts.push_back(label->Text());
    return texts;
}

Vector2 ShopVisit::MiddleOf(const std::string& path) const {
    return Rectangle::Of(*Ref(Find(path))).ScreenArea().Centre();
}

void ShopVisit::ScrollTo(const std::string& path) {
    _sections->GetComponentInParents<ScrollView>()->ScrollTo(Rectangle::Of(*Ref(Find(path))));
    RunFrames();
}

void ShopVisit::Press(const std::string& path) {
    ScrollTo(path);
    Tap(MiddleOf(path));
    RunFrames();
}

void ShopVisit::Buy(const std::string& path) {
    Press(path);
    if (path.ends_with("Price"))
        ASSERT_TRUE(Follows(*this, "wait FSCurrencyPurchaseConfirmationPopup \n tap Purchase"));
    ASSERT_TRUE(Follows(*this, "wait FSRewardPopup 20 \n tap Continue \n wait FSShopScreen"));
}

void ShopVisit::GoOffline() {
    Network::Settings().ForcedReachability = Reachability::None;
    Run(10);
}

}  // namespace Veskar::Mirel::Game::Shop
