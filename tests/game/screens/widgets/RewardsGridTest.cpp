/*
 * Fills a rewards grid with payouts and checks how the tiles are spread over rows, how large they
 * are and which icon and text each kind shows. Fill passes the fixture itself as the source of
 * gear icons, lets the grid settle, and returns the active rows with their children. Tests refill
 * the same grid, so nothing from an earlier filling may show in the next.
 */
#include "app/AllTypes.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/economy/gear/GearProviders.h"
#include "game/economy/shop/PayoutModels.h"
#include "game/screens/widgets/PayoutItemViews.h"
#include "game/screens/widgets/RewardsGrid.h"
#include "tests/support/Screens.h"
#include "tests/support/UiWorld.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

// The icon provider is a private base, so *this converts to it inside this class but not in a test
// body, which has to go through Fill.
class RewardsGridTest : public testing::Test, IGearIconProvider {
protected:
    RewardsGridTest() { _world.Show(R"({"Name": "Grid", "Template": "Prefabs/UI/RewardsGrid"})"); }

    /// The tiles, row by row.
    std::vector<std::vector<SceneObject*>> Fill(const PayoutList& payouts) {
        _world.Get<RewardsGrid>("Grid").PopulateGrid(payouts, *this);
        _world.Run(1);
        std::vector<std::vector<SceneObject*>> rows;
        // Rows out of use are skipped, but the tiles of a used row are taken unchecked, so a
        // leftover tile would lengthen the row.
        for (const SceneObject* row : _world.Object("Grid").Children())
            if (row->IsActive()) rows.push_back(row->Children());
        return rows;
    }

    static auto Amount(CurrencyType type, int quantity) {
        return std::make_shared<CurrencyPayoutModel>(type, quantity);
    }
    Sprite* GetIconById(const std::string& id) const override { return Assets::Load<Sprite>("Sprites/Gear/" + id); }

    UiWorld _world{{.Registrations = {RegisterAllTypes}}};
};

TEST_F(RewardsGridTest, ComesNearASquareAndLeavesNoTileAloneBelowThree) {
    // A row of three never has a lone tile under it: 7 gives 3, 2, 2 and not 3, 3, 1. The cell
    // shrinks as the longest row grows: 264 for one tile, 220 for two, 176 for three. The empty
    // list comes last and must clear the rows that 10 left.
    const struct {
        std::size_t Count;
        std::vector<std::size_t> Rows;
        float Cell;
    } cases[] = {{1, {1}, 264},       {3, {2, 1}, 220},        {4, {2, 2}, 220}, {5, {3, 2}, 176},
                 {7, {3, 2, 2}, 176}, {10, {3, 3, 2, 2}, 176}, {0, {}, 0}};
    for (const auto& [count, expected, cell] : cases) {
        std::vector<std::size_t> lengths;
        for (const auto& row : Fill(PayoutList(count, Amount(CurrencyType::Gold, 5)))) {
            lengths.push_back(row.size());
            EXPECT_EQ(Rectangle::Of(*row.back()).Size(), Vector2(cell, cell)) << count;
        }
        EXPECT_EQ(lengths, expected);
    }
}

TEST_F(RewardsGridTest, EveryKindOfPayoutHasItsTile) {
    const struct {
        std::shared_ptr<IPayoutModel> Payout;
        std::string Icon, Text;
    } cases[] = {{Amount(CurrencyType::Gold, 999'999'999), "Inline/Gold", "999999999"},
                 {Amount(CurrencyType::Gem, 2), "Shop/Gem", "2"},
                 {Amount(CurrencyType::Energy, 1), "Inline/Energy", ""},
                 {Amount(CurrencyType::BeltBluePrint, 10), "Inline/BeltBluePrint", "10"},
                 {Amount(CurrencyType::MedicToken, 4), "Inline/MedicToken", "4"},
                 {std::make_shared<GearPayoutModel>("Compass", GearQualityType::Blue, 7), "Gear/Compass", "Lvl. 7"},
                 {std::make_shared<RandomGearPayoutModel>(), "UI/UnknownGear", ""}};
    PayoutList all;
    for (const auto& [payout, icon, text] : cases) {
        const SceneObject& tile = *Fill({payout}).at(0).at(0);
        EXPECT_EQ(tile.FindChild("Icon")->GetComponent<Picture>()->GetSprite(),
                  Assets::Load<Sprite>("Sprites/" + icon));
        // A tile without a label and one with an empty label both count as showing nothing.
        const Label* label = tile.GetComponentInChildren<Label>();
        EXPECT_EQ(label ? label->Text() : "", text);
        all.push_back(payout);
    }
    Fill(all);
    ExpectTidyAtEverySize(_world, "rewards-grid");
}

TEST_F(RewardsGridTest, AQualityWithoutABackgroundIsLoggedAndGoldIsNoBlueprint) {
    // Announced before Fill, which sets off the error. The tile still appears, but its text stays
    // empty instead of reading Lvl. 7.
    _world.ExpectError("GearItemPayoutView does not have a background sprite for Quality = 9");
    const auto rows = Fill({std::make_shared<GearPayoutModel>("Compass", static_cast<GearQualityType>(9), 7),
                            Amount(CurrencyType::BeltBluePrint, 1)});
    EXPECT_EQ(rows[0][0]->GetComponentInChildren<Label>()->Text(), "");
    EXPECT_THROW(rows[0][1]->GetComponent<BlueprintItemView>()->Setup(CurrencyType::Gold), ArgumentError);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Shop
