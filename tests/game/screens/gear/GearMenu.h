#pragma once

// The whole game with its main menu open, on an account that owns the default weapon and what the test adds.

#include <array>

#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/gear/GearService.h"
#include "tests/support/Follows.h"
#include "tests/support/shell/MenuWorld.h"

namespace Veskar::Mirel::Game {

struct Owned {
    std::string Id;
    int Count = 1;
    GearQualityType Quality = GearQualityType::Grey;
    int Level = 1;
};

constexpr std::array k_everyKind{"striped_jersey", "repeater",      "harpoon",     "storm_lamp",
                                 "brass_compass",  "gunners_mitts", "rope_gloves", "oilskin",
                                 "powder_belt",    "knife_belt",    "sea_boots",   "waders"};

/// 300 pieces, of every kind and quality.
inline std::vector<Owned> CrowdedGear() {
    using enum GearQualityType;
    std::vector<Owned> pieces;
    for (const char* id : k_everyKind)
        pieces.insert(pieces.end(), {{id, 6, Blue, 19}, {id, 6, Green, 12}, {id, 7}, {id, 6, Purple, 29}});
    return pieces;
}

class GearMenu : public MenuWorld {
public:
    GearMenu(const Phone& phone, const std::vector<Owned>& pieces, const std::string& language = "")
        : MenuWorld(phone,
                    [&](GameAccount&) {
                        for (const Owned& owned : pieces) Give(owned);
                    },
                    {.Language = language}) {
        EXPECT_TRUE(Reaches("FSMainMenu"));
    }

    static GearService& Gear() { return *AppService<GearService>(); }
    static void Give(const Owned& owned) {
        GearPieceData& kind = *Gear().GetGearPieceDataById(owned.Id);
        for (int i = 0; i < owned.Count; ++i) Gear().AddGear({GearPiece::Create(kind, owned.Quality, owned.Level)});
    }
    void Hold(CurrencyType currency, int quantity) {
        Account().Inventory.SetQuantity(currency, quantity, {CurrencyChangeReason::Debug});
    }

    /// Whether the object of that path, from the scene's root, is in sight.
    static bool Shows(const std::string& path) {
        const SceneObject* object = Scenes::FindObject(path, Include::Inactive);
        EXPECT_TRUE(object) << path;
        return object && object->IsActive();
    }
    /// With its markup.
    static std::string TextOf(const std::string& path) {
        return Ref(Scenes::FindObject(path))->GetComponent<Label>()->Text();
    }
};

/// What the account on the phone's disk holds, in short: "oilskin Grey 2 worn".
inline std::vector<std::string> GearAfterRestart(const Phone& phone) {
    Launch game(phone, {.HasMenu = true});
    EXPECT_TRUE(game.Reaches("FSMainMenu"));
    std::vector<std::string> pieces;
    for (const auto& state : game.Account().GearAccountInventory.LoadAccountGear())
        pieces.push_back(Format("{0} {1} {2}{3}{4}", state->GearId, state->Quality, state->Level,
                                state->IsEquipped ? " worn" : "", state->DisableMerge ? " kept" : ""));
    return pieces;
}

}  // namespace Veskar::Mirel::Game
