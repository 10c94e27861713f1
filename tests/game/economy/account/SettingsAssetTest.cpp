#include "engine/json/Json.h"
#include "game/economy/account/SettingsAsset.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

struct ChestDataModel {
    int Price = 50;
    ORVANE_MEMBERS(ChestDataModel, (), Price)
};

struct ChestSettingsDataModel : SettingsModel<ChestSettingsDataModel, MirelSettingsDataModel<ChestDataModel>> {
    static constexpr const char* Key = "chest.v1";
    ORVANE_MEMBERS(ChestSettingsDataModel, (MirelSettingsDataModel<ChestDataModel>))
};

struct ChestData : SettingsAsset<ChestSettingsDataModel, ChestDataModel> {
    ORVANE_MEMBERS(ChestData, (SettingsAsset))
};

TEST(SettingsAsset, TellsNoOverrideFromOneWithDefaults) {
    TestWorld world;
    EXPECT_FALSE(FromJson<ChestSettingsDataModel>(R"({"Priority": 0, "DataModel": null})")->DataModel);
    EXPECT_EQ(FromJson<ChestSettingsDataModel>(R"({"Priority": 1, "DataModel": {}})")->DataModel->Price, 50);
    EXPECT_EQ(FromJson<ChestData>(R"({"DataModel": {"Price": 7}})")->DataModel.Price, 7);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
