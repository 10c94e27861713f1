#pragma once

// The unlock and tutorial services over an empty account in memory, for a world that has a hero.

#include "engine/assets/Require.h"
#include "framework/flow/mono/AppMono.h"
#include "game/common/stats/StatModifierSystem.h"
#include "game/economy/events/IGameEvents.h"
#include "game/economy/gear/GearService.h"
#include "game/progress/tutorial/TutorialService.h"
#include "tests/support/AccountWorld.h"

namespace Veskar::Mirel::Game {

struct TestTutorials final : Veskar::Game::Services::Analytics::IGameEvents {
    TestTutorials(TestWorld& world, PlayerData& hero, const TutorialData& data)
        : Gear(Assets::Require<GearGlobalData>("Data/Gear/GearGlobalData"), Account.Inventory,
               Stats::StatModifierSystem::GetInstance(), Account.GearAccountInventory, hero),
          Service(std::make_shared<TutorialService>(Accounts, Unlocks, *this, data)) {
        world.Add<Framework::Flow::Mono::AppMono>("Application").ServiceManager().AddService(Service);
    }

    void SendEvent(const Core::Analytics::EventBase& event) override { Sent.push_back(event.EventProperties); }
    Veskar::Game::Services::Analytics::SessionTelemetry* GetSessionTelemetry() override { return nullptr; }

    MemoryAccountService Accounts;
    GameAccount& Account = Accounts.Link();
    GearService Gear;
    UnlockFeatureService Unlocks{Accounts, Gear, Assets::Require<UnlockFeaturesData>(UnlockFeaturesData::ResourcePath)};
    std::shared_ptr<TutorialService> Service;
    std::vector<JsonValue> Sent;
};

}  // namespace Veskar::Mirel::Game
