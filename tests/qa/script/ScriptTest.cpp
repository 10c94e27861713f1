#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/TextInput.h"
#include "framework/flow/views/Types.h"
#include "player/localisation/Types.h"
#include "tests/support/Follows.h"
#include "tests/support/UiWorld.h"

namespace Veskar::Scripting {
namespace {

using testing::AllOf;
using testing::HasSubstr;

class ScriptTest : public testing::Test {
protected:
    ScriptTest() {
        _world.Show(R"(
            {"Name": "Form", "Components": [{"$type": "ColumnLayout", "Spacing": 60}], "Children": [
                {"Name": "Price", "Components": [{"$type": "Rectangle", "Width": 400, "Height": 60},
                                                 {"$type": "Label", "Text": "No. #1 for <sprite name=Gold>50"}]},
                {"Name": "Buy", "Template": "Prefabs/UI/Button",
                 "Components": [{"$type": "FIButton", "InputName": "BuyGem"}]},
                {"Name": "Music", "Components": [{"$type": "Rectangle", "Width": 400, "Height": 96}], "Children": [
                    {"Template": "Prefabs/UI/Toggle", "Components": [{"$type": "Rectangle", "Anchor": "Right"}]}]},
                {"Name": "Nick", "Template": "Prefabs/UI/TextInput"},
                {"Name": "List", "Components": [{"$type": "Rectangle", "Width": 400, "Height": 200},
                                                {"$type": "ScrollView"}],
                 "Children": [{"Components": [{"$type": "Rectangle", "Height": 900}]}]}]},
            {"Name": "Veil", "Active": false, "Components": [{"$type": "Picture"}]})");
        _world.Get<Button>("Form/Buy").OnClick().Subscribe([this] { ++_purchases; });
    }

    std::string FailureOf(std::string_view script) { return Follows(_world, script).message(); }

    UiWorld _world{{.Registrations = {Core::Localisation::RegisterTypes, Framework::Flow::RegisterTypes}}};
    int _purchases = 0;
};

TEST_F(ScriptTest, TapsTypesAndScrollsByName) {
    EXPECT_TRUE(Follows(_world, R"(
        tap BuyGem      # by its input
        tap Form/Buy
        tap Buy/Text
        expect Music off
        tap Music
        expect Music on
        expect Price "No. #1 for 50"
        tap Nick
        type Old Salty
        key Backspace
        key Return
        expect Nick Old Salt
        wheel List -2
        check)"));
    EXPECT_EQ(_purchases, 3);
    EXPECT_FALSE(_world.Get<TextInput>("Form/Nick").IsEditing());
    EXPECT_LT(_world.Get<ScrollView>("Form/List").Position().y, 1);
}

TEST_F(ScriptTest, ATapWaitsUntilItCanLand) {
    SceneObject& veil = _world.Object("Veil");
    veil.SetActive(true);
    veil.DestroyAfter(3);
    EXPECT_TRUE(Follows(_world, "tap BuyGem"));
    EXPECT_EQ(_purchases, 1);
    EXPECT_NEAR(Clock::RunningTime(), 3.1, 0.1);
}

TEST_F(ScriptTest, ALineThatIsNotMetSaysWhyAndWhatWasShown) {
    EXPECT_THAT(FailureOf("wait 1 \n tap Sell \n tap BuyGem"),
                AllOf(HasSubstr("line 2: tap Sell: nothing called \"Sell\" is shown"),
                      HasSubstr("Canvas/Form/Music/Toggle  [448, "), HasSubstr("112 x 56]  ready, off")));
    EXPECT_NEAR(Clock::RunningTime(), 11, 0.1);
    EXPECT_THAT(FailureOf("tap uy"), HasSubstr("nothing called"));
    EXPECT_THAT(FailureOf("expect Price 50"), HasSubstr("it shows \"No. #1 for 50\""));
    EXPECT_THAT(FailureOf("expect Music on"), HasSubstr("\"off\""));

    _world.Get<Button>("Form/Buy").SetInteractable(false);
    EXPECT_THAT(FailureOf("tap BuyGem"), HasSubstr("Canvas/Form/Buy is grey"));

    _world.Get<Rectangle>("Form/Price").SetWidth(40);
    EXPECT_THAT(FailureOf("check"), HasSubstr("Canvas/Form/Price cuts"));

    _world.Object("Veil").SetActive(true);
    EXPECT_THAT(FailureOf("tap Music"), HasSubstr("would go to Canvas/Veil"));
    EXPECT_THAT(FailureOf("wait Music 0.5"), HasSubstr("Music is behind a veil"));
    EXPECT_EQ(_purchases, 0);
}

TEST(Script, NamesTheLineItCannotRead) {
    for (const std::string line : {"tpa Buy", "tap", "tap A B", "wait", "wait -1", "wait A soon", "expect A", "1 tap A",
                                   "check all", "key Esc", "type", "wheel A far", "expect A \"open"}) {
        EXPECT_THAT([&] { Script::Parse("# notes\n" + line); },
                    testing::ThrowsMessage<Error>(testing::StartsWith("line 2: expected ")))
            << line;
    }
}

}  // namespace
}  // namespace Veskar::Scripting
