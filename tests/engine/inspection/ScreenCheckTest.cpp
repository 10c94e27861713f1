#include "engine/inspection/ScreenCheck.h"
#include "tests/support/UiWorld.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;

/// `more` are further members of the object.
std::string Part(const std::string& name, const std::string& place, const std::string& widget,
                 const std::string& more = "") {
    return R"({"Name": ")" + name + R"(", "Components": [{"$type": "Rectangle", )" + place + R"(}, {"$type": )" +
           widget + "}]" + more + "}";
}

std::string Box(int width, int height, int x = 0, int y = 0) {
    return (testing::Message() << R"("Width": )" << width << R"(, "Height": )" << height << R"(, "Offset": [)" << x
                               << ", " << y << "]")
        .GetString();
}

std::string Saying(const std::string& text, const std::string& more = "") {
    return R"("Label", "Text": ")" + text + '"' + more;
}

std::string Holding(const std::string& children) {
    return R"(, "Children": [)" + children + "]";
}

const std::string k_button = R"("Button")", k_plate = R"("Picture")", k_everywhere = R"("Margins": 0)";

TEST(ScreenCheck, FindsEachFlawAndNamesItsObject) {
    const std::pair<Flaw, std::string> cases[] = {
        {Flaw::TextBeyondFrame, Part("Bad", Box(300, 12), Saying("Too tall"))},
        {Flaw::TextBeyondFrame, Part("Bad", Box(90, 60), Saying("Too wide", R"(, "Wraps": false, "Cuts": false)"))},
        {Flaw::TextCut, Part("Bad", Box(120, 40), Saying("Far too long"))},
        {Flaw::SplitWord, Part("Bad", Box(120, 300), Saying("Unpronounceable"))},
        {Flaw::MissingLetter, Part("Bad", Box(300, 60), Saying("Rune \U00010FFD"))},
        {Flaw::MissingSprite, Part("Bad", Box(300, 60), Saying("5 <sprite name=Glod>"))},
        {Flaw::Overlap,
         Part("A", Box(300, 60), Saying("One")) + "," + Part("Bad", Box(300, 60, 20, 10), Saying("Two"))},
        {Flaw::Overlap, Part("A", Box(200, 100), k_button) + "," + Part("Bad", Box(200, 100, 150), k_button)},
        {Flaw::Overlap, Part("A", Box(200, 100), k_button) + "," + Part("Bad", Box(300, 60, 100), Saying("Astray"))},
        {Flaw::Overlap, Part("A", Box(300, 60, 100), Saying("Hidden")) + "," + Part("Bad", Box(200, 100), k_button)},
        {Flaw::OffScreen, Part("Bad", Box(300, 60, 360), Saying("Half gone"))},
        {Flaw::OffScreen, Part("Bad", Box(300, 100, 300), k_button)},
        {Flaw::OffScreen, Part("Bad", Box(100, 100, 0, 900), k_plate)},
        {Flaw::OutsideSafeArea, Part("Bad", Box(300, 40, 0, 620), Saying("Under the notch"))},
        {Flaw::OutsideSafeArea, Part("Bad", Box(100, 100, 305), k_button)},
        {Flaw::SmallTouchArea, Part("Bad", Box(100, 100), k_button, R"(, "Scale": 0.5)")},
        {Flaw::TouchAreasOverlap, Part("A", Box(60, 60), k_button) + "," + Part("Bad", Box(60, 60, 70), k_button)},
        {Flaw::Unreachable, Part("Bad", Box(200, 100), k_button) + "," + Part("Lid", Box(300, 300), k_plate)},
        {Flaw::Unreachable, Part("Bad", Box(200, 100), k_button) + "," +
                                Part("Glass", k_everywhere, R"("Picture", "Colour": "#FFFFFF00")")},
        {Flaw::Unreachable,
         Part("Bad", Box(200, 100), R"("Button"}, {"$type": "WidgetGroup", "BlocksPointers": false)")},
    };
    for (const int pixelsAcross : {720, 1080}) {
        for (const auto& [flaw, children] : cases) {
            UiWorld world;
            Screen::SetSize({pixelsAcross, pixelsAcross * 16 / 9});
            world.Show(children);
            EXPECT_THAT(CheckScreen(), ElementsAre(FieldsAre(flaw, "Canvas/Bad", testing::_))) << children;
        }
    }
}

TEST(ScreenCheck, LetsBeWhatIsMeant) {
    const std::string button = Part("Button", Box(200, 100), k_button, Holding(Part("T", k_everywhere, Saying("Go"))));
    const std::string cases[] = {
        button + "," + Part("Veil", k_everywhere, R"("Picture", "Colour": "#000000CC")", Holding(button)),
        button + "," + Part("Above", k_everywhere, R"("Canvas"}, {"$type": "Button")", Holding(button)),
        button + "," +
            Part("Faded", k_everywhere, R"("WidgetGroup", "Alpha": 0, "BlocksPointers": false)", Holding(button)),
        Part("Sliding", Box(300, 60, 360), Saying("Half gone")) + "," + Part("Veil", k_everywhere, k_plate),
        Part("Card", Box(400, 400), k_button, Holding(button)),
        Part("Backdrop", Box(900, 300), k_plate),
        Part("Tab", Box(144, 140, -288, -570), k_button),
        Part("A", Box(600, 60), Saying("Left", R"(, "Alignment": "Left")")) + "," +
            Part("B", Box(600, 60), Saying("右 <sprite name=Gold>", R"(, "Alignment": "Right")")),
        Part("List", Box(400, 300, 0, 400), R"("ScrollView")",
             Holding(Part("Rows", R"("Height": 1100)", R"("WidgetGroup")", Holding(button)))) +
            "," + button,
    };
    for (const std::string& children : cases) {
        UiWorld world;
        world.Show(children);
        EXPECT_THAT(CheckScreen(), testing::IsEmpty()) << children;
    }
}

}  // namespace
}  // namespace Orvane
