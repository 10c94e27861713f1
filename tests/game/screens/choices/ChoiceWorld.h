#pragma once

// The hero with the shipped skills and no crew yet, and the three popups that offer him more.

#include "engine/base/Format.h"
#include "engine/render/Screen.h"
#include "framework/flow/views/FIButton.h"
#include "game/arena/squad/SquadService.h"
#include "game/common/timescale/TimeScaleService.h"
#include "tests/game/arena/skills/SkillWorld.h"
#include "tests/support/Follows.h"
#include "tests/support/SceneStack.h"

namespace Veskar::Mirel::Game {

struct ChoiceWorld : SkillWorld {
    ChoiceWorld() {
        Screen::SetSize({720, 1280});
        for (const char* popup : {"SkillUpgradePopup", "SkillLotteryPopup", "SquadSelectPopup"})
            Place(Format(R"({{"Template": "Prefabs/UI/{0}"}})", popup));
    }

    /// Until it takes presses.
    void Open(std::shared_ptr<Framework::Flow::IFlowState> popup) {
        Stack.Push(popup);
        EXPECT_TRUE(RunUntil([&] { return Stack.Top() == popup.get(); }));
    }
    bool Closes() {
        return RunUntil([&] { return !Stack.Top() && !TimeScale.IsPaused(); }, 2);
    }

    /// What the cards on the screen send.
    static Ids Offered() {
        Ids ids;
        if (const SceneObject* cards = Scenes::FindObject("Page/Cards"))
            for (const auto* card : cards->GetComponentsInChildren<Framework::Flow::FIButton>())
                ids.push_back(card->InputName);
        return ids;
    }
    static bool Shows(std::string_view path) { return Scenes::FindObject(path) != nullptr; }

    static std::vector<Squads::TrooperUpgrades> Untrained() {
        std::vector<Squads::TrooperUpgrades> kinds;
        for (const std::string kind : {"Sharpshooter", "Fragger", "Medic", "Burner"})
            kinds.push_back({&Assets::Require<TrooperData>("Data/Squads/" + kind),
                             std::make_shared<Squads::SquadMemberUpgradeState>()});
        return kinds;
    }

    Services::TimeScaleService TimeScale;
    Framework::Flow::FlowStack& Stack = Add<SceneStack>("Scene").Stack;
    SquadService Squad{{.Hero = Hero.GetTransform(), .Pooling = *Pools, .ViewBounds = View, .Upgrades = Untrained()}};
};

}  // namespace Veskar::Mirel::Game
