// The shipped features and times, with arenas of the test's own in place of the shipped ones.

#include "engine/assets/Require.h"
#include "game/arena/squad/SquadService.h"
#include "game/combat/hero/PlayerData.h"
#include "game/common/stats/StatModifierSystem.h"
#include "game/economy/gear/GearService.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/progress/unlocks/SquadBeaconCriteriaProvider.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/progress/unlocks/UnlocksCriteriaData.h"
#include "player/joystick/InputVariable.h"
#include "tests/support/AccountWorld.h"
#include "tests/support/arena/TestArena.h"

namespace Veskar::Mirel::Game {
namespace {

using enum FeatureType;
using enum FeatureStatusType;
using testing::ElementsAre;
using testing::IsEmpty;

class FeatureUnlocks : public testing::Test {
protected:
    FeatureUnlocks() {
        auto& times = Assets::Require<UI::Data::UnlocksCriteriaData>(UI::Data::UnlocksCriteriaData::ResourcePath);
        times.JoystickMinDuration.ArenaForMinSurvival = times.XpMinDuration.ArenaForMinSurvival = &_slipway;
        times.ShopMinDuration.ArenaForMinSurvival = &_first;
        times.SquadMetaArenaDuration.ArenaForMinSurvival = &_second;
        Launch();
    }

    /// With what was saved last.
    void Launch() {
        _unlocks.reset();
        _unlocked.clear();
        GameAccount& account = _accounts.Link(_accounts.SavedJson);
        _gear.emplace(Assets::Require<GearGlobalData>("Data/Gear/GearGlobalData"), account.Inventory,
                      Stats::StatModifierSystem::GetInstance(), account.GearAccountInventory,
                      _world.Hero->GetPlayerData());
        _unlocks.emplace(_accounts, *_gear, Assets::Require<UnlockFeaturesData>(UnlockFeaturesData::ResourcePath));
        _unlocks->OnFeatureUnlocked.Subscribe([this](FeatureType feature) { _unlocked.push_back(feature); });
    }

    void Enter(ArenaData& arena) {
        Assets::Require<GameTransitionData>(GameTransitionData::ResourcePath).ArenaData = &arena;
        _world.Play(arena);
        _world.RunFrames();
    }

    void Play(float seconds) {
        for (float played = 0; played < seconds; played += 0.1f) {
            _world.RunSeconds(0.1f);
            _unlocks->CheckUpdate();
        }
    }

    void Steer() {
        Assets::Require<Core::Template::Joystick::InputVariable>("Variables/InputVariable").SetValue({0, 1, 0});
    }

    void Find(const char* gearId) {
        _gear->AddGear({GearPiece::Create(*_gear->GetGearPieceDataById(gearId), GearQualityType::Grey, 1)});
    }

    GameplaySequencing::TestArena _world;
    ArenaData& _slipway = _world.Define(R"("WinTimeSeconds": 100)");
    ArenaData& _first = _world.Define(R"("WinTimeSeconds": 15)");
    ArenaData& _second = _world.Define(R"("WinTimeSeconds": 100)");
    MemoryAccountService _accounts;
    std::optional<GearService> _gear;
    std::optional<UnlockFeatureService> _unlocks;
    std::vector<FeatureType> _unlocked;
};

TEST_F(FeatureUnlocks, APlayerWhoStandsStillIsTaughtToSteerAndThenAboutExperience) {
    Enter(_slipway);
    Play(2.5f);
    EXPECT_THAT(_unlocked, IsEmpty());
    Play(1);
    EXPECT_THAT(_unlocked, ElementsAre(Joystick));

    Steer();
    Play(25);
    _unlocks->CheckAll();
    EXPECT_THAT(_unlocked, ElementsAre(Joystick, Xp));
    EXPECT_TRUE(_unlocks->IsFeatureInState(Joystick, Unlocked));
    EXPECT_EQ(_accounts.Saves, 0);
}

TEST_F(FeatureUnlocks, APlayerWhoSteersAtOnceIsSparedTheLesson) {
    Enter(_slipway);
    Steer();
    Play(5);

    EXPECT_TRUE(_unlocks->IsFeatureInState(Joystick, Seen));
    EXPECT_THAT(_unlocked, IsEmpty());
}

TEST_F(FeatureUnlocks, TheShopOpensAtTheEndOfARunThatLastedWhetherLostOrWon) {
    for (const bool isWon : {false, true}) {
        SCOPED_TRACE(isWon);
        _accounts.SavedJson.clear();
        Launch();
        Enter(_first);
        Play(9);
        _unlocks->CheckAll();
        Play(isWon ? 7 : 2);
        EXPECT_THAT(_unlocked, IsEmpty());

        _world.Sequencer->SetEnabled(isWon);
        _unlocks->CheckAll();
        EXPECT_THAT(_unlocked, ElementsAre(Shop));
    }
}

TEST_F(FeatureUnlocks, TimeCountsOnlyInThePresentRunAndCriteriaOutliveRuns) {
    Enter(_second);
    Play(15);
    Enter(_second);
    Play(15);
    Enter(_first);
    _world.RunSeconds(12);
    _world.Sequencer->GetObject().Destroy();
    _world.RunFrames();
    _unlocks->CheckAll();
    EXPECT_THAT(_unlocked, IsEmpty());

    Enter(_second);
    Play(21);
    EXPECT_THAT(_unlocked, ElementsAre(SquadMeta));
    EXPECT_EQ(_accounts.Saves, 1);
}

TEST_F(FeatureUnlocks, GearAndMergingFollowWhatIsOwnedAndAreAnnouncedOnceForGood) {
    Find("repeater");
    _unlocks->CheckAll();
    Find("oilskin");
    Find("oilskin");
    _unlocks->CheckUpdate();
    EXPECT_THAT(_unlocked, IsEmpty());

    _unlocks->CheckAll();
    EXPECT_THAT(_unlocked, ElementsAre(Gear));
    Find("oilskin");
    _unlocks->CheckAll();
    EXPECT_THAT(_unlocked, ElementsAre(Gear, Merge));
    EXPECT_EQ(_accounts.Saves, 2);
    EXPECT_EQ(_accounts.RemoteSaves, 0);

    Launch();
    _unlocks->CheckAll();
    EXPECT_TRUE(_unlocks->IsFeatureInState(Merge, Unlocked));
    EXPECT_THAT(_unlocked, IsEmpty());
}

TEST_F(FeatureUnlocks, ACriterionNeverTakesBackWhatWasSeen) {
    _unlocks->SetFeatureSeen(Gear, ShouldSave::No);
    Find("oilskin");
    _unlocks->CheckAll();

    EXPECT_TRUE(_unlocks->IsFeatureInState(Gear, Seen));
    EXPECT_THAT(_unlocked, IsEmpty());
}

TEST_F(FeatureUnlocks, AProvidedCriterionIsTakenForALockedFeatureAndPassesOnceEvenIfItComesInMidCheck) {
    struct Provider : Unlocks::ICriteriaProvider {
        std::shared_ptr<Unlocks::ICriteria> Construct() override {
            return std::make_shared<Unlocks::Criteria>([this] { ++Passes; }, Unlocks::CheckOnUpdate::Yes,
                                                       Unlocks::Criteria::Prerequisites{});
        }
        int Passes = 0;
    } provider;
    _unlocks->OnFeatureUnlocked.Subscribe([&](FeatureType) {
        _unlocks->BuildNewCriteria(provider, Gear);
        _unlocks->BuildNewCriteria(provider, SquadBeacon);
    });

    Find("oilskin");
    _unlocks->CheckAll();
    _unlocks->CheckUpdate();
    _unlocks->CheckAll();

    EXPECT_EQ(provider.Passes, 1);
}

/// In a scene of the arena's name, where the lesson is due after two seconds.
class BeaconLesson : public FeatureUnlocks {
protected:
    BeaconLesson() {
        auto& times = Assets::Require<UI::Data::UnlocksCriteriaData>(UI::Data::UnlocksCriteriaData::ResourcePath);
        times.SquadBeaconDuration = {2, &_slipway};
        for (SceneObject* root : Scenes::Roots()) root->SurviveSceneLoads();
        GoTo("GameScene");
        Unlocks::SquadBeaconCriteriaProvider provider(*_squad, *_unlocks);
        _unlocks->BuildNewCriteria(provider, SquadBeacon);
        Enter(_slipway);
        Play(1);
    }

    static void GoTo(const std::string& scene) {
        Scenes::Define(scene, [](SceneObject&) {});
        Scenes::LoadNow(scene);
    }

    std::optional<SquadService> _squad{SquadSetting{_world.Hero->GetTransform(), *_world.Pools, *_world.View}};
};

TEST_F(BeaconLesson, IsDueWhenNoneWasUsedInTime) {
    EXPECT_THAT(_unlocked, IsEmpty());
    Play(1.5f);
    EXPECT_THAT(_unlocked, ElementsAre(SquadBeacon));
    EXPECT_EQ(_accounts.Saves, 1);
}

TEST_F(BeaconLesson, IsSparedHimWhoFindsOutByHimself) {
    _squad->SetUsedSpawnBeacon(true);
    Play(1.5f);
    EXPECT_THAT(_unlocked, IsEmpty());
    EXPECT_TRUE(_unlocks->IsFeatureInState(SquadBeacon, Seen));
}

TEST_F(BeaconLesson, WaitsForTheNextRunWhenThisOneIsLeft) {
    _squad.reset();
    GoTo("MainScene");
    Play(1.5f);
    EXPECT_EQ(_world.CountLogged("Squad Beacon Feature Not Completed"), 1);
    EXPECT_TRUE(_unlocks->IsFeatureLocked(SquadBeacon));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
