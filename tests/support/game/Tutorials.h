/*
 * Wires the account, gear, unlock and tutorial services together and hands the tutorial service to
 * the application's service manager, where other code in the world can find it.
 */
#pragma once

// The unlock and tutorial services over an empty account in memory, for a world that has a hero.

#include "engine/assets/Require.h"
#include "framework/flow/mono/AppMono.h"
#include "game/combat/hero/PlayerData.h"
#include "game/common/stats/StatModifierSystem.h"
#include "game/economy/gear/GearService.h"
#include "game/progress/tutorial/TutorialService.h"
#include "tests/support/AccountWorld.h"
#include "tests/support/game/KeptEvents.h"

namespace Veskar::Mirel::Game {

struct TestTutorials {
    TestTutorials(TestWorld& world, PlayerData& hero, const TutorialData& data)
        : Gear(Assets::Require<GearGlobalData>("Data/Gear/GearGlobalData"), Account.Inventory,
               Stats::StatModifierSystem::GetInstance(), Account.GearAccountInventory, hero),
          Service(std::make_shared<TutorialService>(Accounts, Unlocks, Events, data)) {
        world.Add<Framework::Flow::Mono::AppMono>("Application").ServiceManager().AddService(Service);
    }

    MemoryAccountService Accounts;
    // Members are built in the order they are declared, and this order matters: `Gear` takes its
    // inventories from `Account`, `Unlocks` needs `Gear`, and `Service` refers to `Unlocks` and
    // `Events`.
    GameAccount& Account = Accounts.Link();
    GearService Gear;
    UnlockFeatureService Unlocks{Accounts, Gear, Assets::Require<UnlockFeaturesData>(UnlockFeaturesData::ResourcePath)};
    KeptEvents Events;
    std::shared_ptr<TutorialService> Service;
};

}  // namespace Veskar::Mirel::Game
