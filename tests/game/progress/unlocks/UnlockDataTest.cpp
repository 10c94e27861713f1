#include "app/AllTypes.h"
#include "engine/assets/Require.h"
#include "engine/reflect/Enums.h"
#include "game/progress/unlocks/FeatureTypeUtils.h"
#include "game/progress/unlocks/UnlockFeaturesData.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game::UI::Data {
namespace {

using testing::ElementsAre;

class UnlockData : public testing::Test {
protected:
    template <class T>
    T& Author(std::string json) {
        Assets::AddFile("Authored.json", std::move(json));
        return Assets::Require<T>("Authored");
    }

    TestWorld _world{{.Registrations = {RegisterAllTypes}}};
};

TEST_F(UnlockData, EveryPopupOfAFeatureHasItsPlaceInTheOrderOfItsScene) {
    const auto& order = Assets::Require<PriorityPopupOrderData>(PriorityPopupOrderData::ResourcePath);
    const auto& features = Assets::Require<UnlockFeaturesData>(UnlockFeaturesData::ResourcePath);

    EXPECT_EQ(features.FeaturesUI().size(), 3);
    for (const auto& [feature, display] : features.FeaturesUI()) {
        const int announcement = order.GetMenuPopupPriority(FeatureTypeUtils::GetPopupTypeForFeature(feature));
        EXPECT_GE(announcement, 0) << display.Description;
        EXPECT_GE(order.GetMenuPopupPriority(FeatureTypeUtils::GetTutorialTypeForFeature(feature)), announcement);
    }
    for (const FeatureType feature : {FeatureType::Joystick, FeatureType::Xp, FeatureType::SquadBeacon}) {
        const PriorityPopupType tutorial = FeatureTypeUtils::GetTutorialTypeForFeature(feature);
        EXPECT_GE(order.GetGamePopupPriority(tutorial), 0);
        EXPECT_EQ(order.GetMenuPopupPriority(tutorial), -1);
        EXPECT_THROW(FeatureTypeUtils::GetPopupTypeForFeature(feature), ArgumentOutOfRangeError);
    }
    EXPECT_THROW(FeatureTypeUtils::GetTutorialTypeForFeature(FeatureType::Shop), ArgumentOutOfRangeError);
}

TEST_F(UnlockData, ARepeatedPopupBecomesTheFirstThatIsMissingOrGoes) {
    using enum PriorityPopupType;
    _world.ExpectWarning("Authored lists RateUs twice: the second becomes GearUnlock");
    _world.ExpectError("Authored lists LevelUp twice, and no type is left");

    const auto& order = Author<PriorityPopupOrderData>(R"({"$type": "PriorityPopupOrderData",
        "MenuPopupsPriorityOrder": ["RateUs", "RateUs", "LevelUp"],
        "GamePopupsPriorityOrder": [0, 1, 2, 3, 4, 5, 6, 7, "LevelUp", 9, "LevelUp", 10, 11, 12]})");

    EXPECT_THAT(order.MenuPopupsPriorityOrder, ElementsAre(RateUs, GearUnlock, LevelUp));
    EXPECT_EQ(order.GamePopupsPriorityOrder, EnumValues<PriorityPopupType>());
}

TEST_F(UnlockData, ARepeatedDisplayEntryGoesToTheFirstFeatureWithoutOne) {
    _world.ExpectWarning("Authored lists Gear twice");
    const auto& features = Author<UnlockFeaturesData>(R"({"$type": "UnlockFeaturesData", "FeaturesUIData": [
        {"FeatureType": "Gear", "Description": "first"}, {"FeatureType": "Gear", "Description": "second"}]})");

    EXPECT_EQ(features.FeaturesUI().at(FeatureType::Gear).Description, "first");
    EXPECT_EQ(features.FeaturesUI().at(FeatureType::Merge).Description, "second");
}

}  // namespace
}  // namespace Veskar::Mirel::Game::UI::Data
