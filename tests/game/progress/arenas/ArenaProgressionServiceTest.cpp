#include "app/AllTypes.h"
#include "engine/assets/Require.h"
#include "game/arena/sceneservices/LightingData.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/progress/arenas/ArenaProgressionService.h"
#include "game/shell/RemoteSettingsDataModels.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "tests/support/TestWorld.h"
#include "tests/support/gmsdk/RemoteContent.h"

namespace Veskar::Mirel::Game {
namespace {

using Core::RemoteSettingsService::RemoteContent;
using Core::RemoteSettingsService::RemoteSettingsService;
using Lighting::LightingData;

ArenaData& Arena(const char* name) {
    return Assets::Require<ArenaData>(std::string("Data/Arena/") + name);
}

class ArenaProgression : public testing::Test {
protected:
    void Publish(const std::string& model) {
        _content->WithdrawAll();
        _content->Add(ArenaProgressionSettingsDataModel::Key, R"({"Priority": 1, "DataModel": )" + model + "}");
        _settings->RefreshSettingsFromContentEngine();
    }

    TestWorld _world{{.Registrations = {RegisterAllTypes}}};
    std::shared_ptr<RemoteContent> _content = std::make_shared<RemoteContent>();
    std::shared_ptr<RemoteSettingsService> _settings = std::make_shared<RemoteSettingsService>(
        _content, Veskar::Game::RemoteSettingsDataModels::DataModels(), "Settings/GameSettings");
    ArenaProgressionData& _data = Assets::Require<ArenaProgressionData>(ArenaProgressionData::ResourcePath);
    const std::vector<ArenaEntryData>& _entries = _data.DataModel.ArenaEntryList;
};

TEST_F(ArenaProgression, LeadsFromTheSlipwayThroughTheWholeList) {
    const ArenaProgressionService service(_settings, _data);
    const int count = static_cast<int>(_entries.size());

    ASSERT_GT(count, 1);
    for (int index = 0; index < count; ++index) EXPECT_EQ(_data.IndexOf(_data.FurthestUnlockedArena(index)), index);
    EXPECT_EQ(_data.IndexOf(_data.FurthestUnlockedArena(count)), count - 1);
    EXPECT_EQ(&_data.FurthestUnlockedArena(-1), &Arena("Slipway"));
    EXPECT_EQ(_data.IndexOf(Arena("Slipway")), -1);
}

TEST_F(ArenaProgression, OnlyANewPlayerInTheFirstTimeArenaIsTaught) {
    EXPECT_TRUE(_data.IsFtueArena(Arena("Slipway"), -1));
    EXPECT_FALSE(_data.IsFtueArena(Arena("Slipway"), 0));
    EXPECT_FALSE(_data.IsFtueArena(Arena("SeaFloor"), -1));
}

TEST_F(ArenaProgression, ARemoteListPatchesItsArenasAndPassesOverPathsThatNameNothing) {
    LightingData& noon = Assets::Own(std::make_unique<LightingData>(), "Data/Lighting/Noon");
    const LightingData* evening = Arena("MudPit").Lighting;
    Publish(R"({"FtueArenaDataPath": "Data/Arena/Channel", "FtueLightingDataPath": "Data/Lighting/Noon",
                "FtueSquadSize": 1, "ArenaEntryList": [
        {"ArenaDataPath": "Data/Arena/Marsh", "LightingDataPath": "Data/Lighting/Noon", "EntryCurrencyType": 1},
        {"ArenaDataPath": "Data/Arena/Atlantis"},
        {"ArenaDataPath": "Data/Arena/MudPit", "LightingDataPath": "Data/Lighting/Night", "SquadSize": 2}]})");

    _world.ExpectWarning("Arena Path is not valid: Data/Arena/Atlantis");
    const ArenaProgressionService service(_settings, _data);

    ASSERT_EQ(_entries.size(), 3);
    EXPECT_EQ(_entries[0].EntryCurrencyType, CurrencyType::Gold);
    EXPECT_EQ(_entries[2].EntryCurrencyType, CurrencyType::Energy);
    const auto patchOf = [](const ArenaData& arena) { return std::pair(arena.Lighting, arena.MaxSquadSize); };
    EXPECT_THAT(patchOf(Arena("Marsh")), testing::Pair(&noon, 4));
    EXPECT_THAT(patchOf(Arena("MudPit")), testing::Pair(evening, 2));
    EXPECT_THAT(patchOf(Arena("Channel")), testing::Pair(&noon, 1));
    EXPECT_EQ(&_data.FtueArena(), &Arena("Channel"));
    EXPECT_EQ(&_data.FurthestUnlockedArena(1), &Arena("Marsh"));
}

TEST_F(ArenaProgression, EachUpdateReplacesTheModelWholeAndOneWithoutAModelNothing) {
    const ArenaProgressionService service(_settings, _data);
    Publish(R"({"FtueArenaDataPath": "Data/Arena/Slipway", "ComingSoonArenaDisplay": {"DisplayName": "Soon"},
                "ArenaEntryList": [{"ArenaDataPath": "Data/Arena/Marsh"}, {"ArenaDataPath": "Data/Arena/Channel"}]})");
    EXPECT_EQ(_data.DataModel.ComingSoonArenaDisplay.DisplayName, "Soon");

    Publish(R"({"FtueArenaDataPath": "Data/Arena/Slipway",
                "ArenaEntryList": [{"ArenaDataPath": "Data/Arena/MudPit"}]})");
    Publish("null");

    EXPECT_EQ(_data.DataModel.ComingSoonArenaDisplay.DisplayName, "");
    EXPECT_EQ(_entries.size(), 1);
    EXPECT_EQ(_data.IndexOf(Arena("MudPit")), 0);
}

TEST_F(ArenaProgression, AnEntryWithANegativePriceCostsTheUsualOne) {
    const ArenaProgressionService service(_settings, _data);

    _world.ExpectWarning("Data/Arena/Marsh has a negative price");
    Publish(R"({"FtueArenaDataPath": "Data/Arena/Slipway", "ArenaEntryList": [
        {"ArenaDataPath": "Data/Arena/Marsh", "EntryCurrencyCost": -5}, {"ArenaDataPath": "Data/Arena/Channel"}]})");

    EXPECT_TRUE(_entries.at(0).UseGlobalEntryCost);
    EXPECT_FALSE(_entries.at(1).UseGlobalEntryCost);
}

TEST_F(ArenaProgression, AListWithoutOneRealArenaStillLeavesSomewhereToPlay) {
    const ArenaProgressionService service(_settings, _data);

    _world.ExpectWarning("Arena Path is not valid: ");
    Publish(R"({"FtueArenaDataPath": "Data/Arena/Slipway",
                "ArenaEntryList": [null, {}, {"ArenaDataPath": "Data/Enemy/Runner"}]})");

    EXPECT_EQ(&_data.FurthestUnlockedArena(2), &Arena("Slipway"));
}

class BrokenArenaSettings : public ArenaProgression, public testing::WithParamInterface<const char*> {};

TEST_P(BrokenArenaSettings, LeaveTheListAndTheFirstTimeArenaAndApplyTheRest) {
    const ArenaProgressionService service(_settings, _data);
    const std::size_t count = _entries.size();

    _world.ExpectWarning("list no arenas");
    _world.ExpectWarning("is none: Data/Arena/Slipway stays");
    Publish(std::string(R"({"FtueSquadSize": 2)") + GetParam() + "}");

    EXPECT_EQ(_entries.size(), count);
    EXPECT_EQ(&_data.FtueArena(), &Arena("Slipway"));
    EXPECT_EQ(Arena("Slipway").MaxSquadSize, 2);
}

INSTANTIATE_TEST_SUITE_P(
    All, BrokenArenaSettings,
    testing::Values("", R"(, "ArenaEntryList": null, "FtueArenaDataPath": null, "ComingSoonArenaDisplay": null)",
                    R"(, "ArenaEntryList": [], "FtueArenaDataPath": "Data/Arena/Atlantis")",
                    R"(, "FtueArenaDataPath": "Data/Enemy/Runner")", R"(, "FtueArenaDataPath": "Data/Arena")",
                    R"(, "FtueArenaDataPath": "../assets/Data/Arena/Marsh")"));

}  // namespace
}  // namespace Veskar::Mirel::Game
