/*
 * Fills the gear list with pieces and compares each visible tile, written out as one string, with
 * what it should send and wear. The gear service works on the inventories of the fixture's
 * account, so currency set there bears on which tiles offer an upgrade. Shown joins a tile's input
 * name and the names of its active marks, and the tests read it after every ShowGearPieces call.
 */
#include "app/AllTypes.h"
#include "engine/assets/Require.h"
#include "framework/flow/views/FIButton.h"
#include "game/combat/hero/PlayerData.h"
#include "game/common/stats/StatModifierSystem.h"
#include "game/economy/gear/GearService.h"
#include "game/screens/widgets/GearInventoryDisplay.h"
#include "tests/support/AccountWorld.h"
#include "tests/support/Languages.h"
#include "tests/support/Screens.h"

namespace Veskar::Mirel::Game {
namespace {

using Framework::Flow::FIButton;
using Framework::Flow::FlowInputState;
using testing::ElementsAre;

class GearList : public testing::Test {
protected:
    // Relies on declaration order: _world, _gear, _canvas and _display are set up in that order
    // before this body runs, and each after the first borrows from an earlier one.
    GearList() { _display.Initialise(_gear); }

    GearPiece Piece(const std::string& id, int level = 1) {
        return GearPiece::Create(*_gear.GetGearPieceDataById(id), GearQualityType::Purple, level);
    }
    SceneObject& Tiles() { return *_canvas.FindChild("List/Content"); }

    /// Of each shown tile: what it sends, and what it wears.
    std::vector<std::string> Shown() {
        std::vector<std::string> tiles;
        for (const SceneObject* tile : Tiles().Children()) {
            // Tiles left over from a longer list stay in the tree switched off, so they must not
            // be counted.
            if (!tile->IsActive()) continue;
            const FIButton& button = *tile->GetComponent<FIButton>();
            std::string& text = tiles.emplace_back(button.InputName);
            for (const std::string mark : {"Badge", "CanUpgrade", "Selected", "Locked"})
                if (tile->FindChild(mark)->IsActive()) text += " " + mark;
            if (button.LocalState() == FlowInputState::Grey) text += " grey";
        }
        return tiles;
    }

    AccountWorld _world{{.Registrations = {RegisterAllTypes}}};
    GearService _gear{Assets::Require<GearGlobalData>(GearGlobalData::DefaultPath), _world.Account().Inventory,
                      Stats::StatModifierSystem::GetInstance(), _world.Account().GearAccountInventory,
                      Assets::Require<PlayerData>(PlayerData::DefaultPath)};
    SceneObject& _canvas = _world.Place(R"({"Components": ["Canvas", {"$type": "GearInventoryDisplay",
        "GearItemDisplayTemplate": "@Prefabs/UI/GearTile", "InventoryRoot": "@./List/Content"}],
        "Children": [{"Name": "List", "Template": "Prefabs/UI/GridList", "InSafeArea": true}]})");
    GearInventoryDisplay& _display = *_canvas.GetComponent<GearInventoryDisplay>();
};

TEST_F(GearList, TilesTellWhatIsNewAffordableChosenOrBlocked) {
    _world.Set(CurrencyType::Gold, 100'000);
    _world.Set(CurrencyType::ShoesBluePrint, 100);
    const std::vector<GearPiece> pieces{Piece("oilskin", 40), Piece("oilskin", 40), Piece("waders")};
    pieces[0].State->HasSeenDisplay = true;

    _display.ShowGearPieces(pieces, DisplayOnly::Yes, "");
    EXPECT_THAT(Shown(), ElementsAre("", "", ""));

    _gear.GetGearMergeProvider().SelectGearForMerge(pieces[0]);
    _display.ShowGearPieces(pieces, DisplayOnly::No, "equip");
    // The first piece has been seen, so it has no Badge. It is also picked for a merge, which
    // blocks the waders but not the second oilskin. Only the waders, at level 1 and not 40, show
    // CanUpgrade.
    EXPECT_THAT(Shown(), ElementsAre("equip0 Selected", "equip1 Badge", "equip2 Badge CanUpgrade Locked grey"));
}

TEST_F(GearList, KeepsTheTilesOfALongListForTheNext) {
    Speak("ar");
    _display.ShowGearPieces(std::vector(300, Piece("harpoon", 40)), DisplayOnly::No, "equip");
    _world.RunFrames(2);
    EXPECT_EQ(Shown().at(299), "equip299 Badge");
    ExpectTidyScreen("gear-list");

    _display.ShowGearPieces({Piece("waders")}, DisplayOnly::No, "merge");
    EXPECT_THAT(Shown(), ElementsAre("merge0 Badge"));
    // The list went from 300 tiles to one, yet all 300 are kept and the other 299 are merely
    // inactive.
    EXPECT_EQ(Tiles().ChildCount(), 300);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
