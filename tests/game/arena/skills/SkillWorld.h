#pragma once

// The real hero with the shipped skills, on an empty floor.

#include <map>

#include "app/AllTypes.h"
#include "engine/assets/Require.h"
#include "engine/scene/Copy.h"
#include "game/arena/skills/IRerollWallet.h"
#include "game/arena/skills/SkillSystem.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/setup/CombatServices.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/pooling/PoolingService.h"
#include "services/timeservice/ITimeProvider.h"
#include "tests/support/TestWorld.h"
#include "tests/support/game/FixedView.h"
#include "tests/support/game/SilentAudio.h"

namespace Veskar::Mirel::Game {

/// Both what the player owns and what he gathers.
struct TestPurse : IRerollWallet, ICurrencyRewards {
    int GetQuantity(CurrencyType type) const override { return Held.contains(type) ? Held.at(type) : 0; }
    bool TrySpend(CurrencyType type, int cost) override {
        if (GetQuantity(type) < cost) return false;
        Held[type] -= cost;
        return true;
    }
    void AddCurrencyReward(CurrencyType type, int amount) override { Held[type] += amount; }
    int GetCurrencyReward(CurrencyType type) const override { return GetQuantity(type); }

    std::map<CurrencyType, int> Held;
};

struct SkillWorld : TestWorld, Core::TimeService::ITimeProvider {
    using Ids = std::vector<std::string>;

    SkillWorld() : TestWorld({.Time = {.FrameLength = Clock::StepLength}, .Registrations = {RegisterAllTypes}}) {
        Hero.Setup();
        Hero.Initialise(View);
        StartAnew();
    }

    /// For a test that has changed `Config`.
    void StartAnew() {
        Skills = std::make_shared<SkillSystem>(
            SkillSetting{.Config = Config,
                         .Weapons = Arms,
                         .Time = *this,
                         .Wallet = &Purse,
                         .Pickups = {.Player = Hero, .Audio = &Audio, .Rewards = &Purse}});
    }
    void KeepOnly(const Ids& ids) {
        Config.Skills.clear();
        for (const std::string& id : ids) Config.Skills.push_back(&Skill(id));
        StartAnew();
    }

    static SkillData& Skill(const std::string& id) { return Assets::Require<SkillData>("Data/Skills/" + id); }
    static Ids IdsOf(const SkillEntries& skills) {
        Ids ids;
        for (const SkillEntry& skill : skills) ids.push_back(skill.State->Id);
        return ids;
    }

    void Give(const std::string& id, int stars = 1) {
        while (stars-- > 0) Skills->DebugSkillUpdate(id);
    }
    Ids Offerable(std::uint32_t level) const { return IdsOf(Skills->GetValidSkills(level)); }
    Ids Carried() const {
        Ids names;
        for (const Ref<WeaponController>& weapon : Arms.GetWeapons()) names.push_back(weapon->Data()->Asset::Name());
        return names;
    }

    DateTime UtcNow() override { return Clock::UtcNow(); }

    FixedView View{{16, 10, 36}};  // that of a phone held upright
    TestPurse Purse;
    SilentAudio Audio;
    Player& Hero = Instantiate(Assets::Require<Player>(Player::TemplatePath));
    ActorWeaponsController& Arms = Hero.GetActorWeaponsController();
    SkillsConfigData& Config = Assets::Require<SkillsConfigData>(Hero.GetPlayerData().Skills);
    std::shared_ptr<Mirel::Services::PoolingService> Pools = std::make_shared<Mirel::Services::PoolingService>();
    CombatServices Combat{{.Pooling = Pools, .ViewBounds = View, .Player = Hero, .ShowsNumbers = false}};
    std::shared_ptr<SkillSystem> Skills;
};

}  // namespace Veskar::Mirel::Game
