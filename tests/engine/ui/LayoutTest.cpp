#include "engine/render/Camera.h"
#include "engine/render/Font.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layouts.h"
#include "tests/support/UiWorld.h"

namespace Orvane {
namespace {

std::string Box(const std::string& name, const std::string& members) {
    return R"({"Name": ")" + name + R"(", "Components": [{"$type": "Rectangle", )" + members + "}]}";
}

TEST(Rectangle, StandsAtItsAnchorOrStretches) {
    const std::pair<const char*, Rect> cases[] = {
        {R"("Width": 100, "Height": 40)", {310, 620, 100, 40}},
        {R"("Anchor": "TopRight", "Offset": [-8, -4], "Width": 72, "Height": 72)", {640, 1204, 72, 72}},
        {R"("Anchor": "Bottom", "Height": 128, "Margins": [24, 10])", {24, 10, 672, 128}},
        {R"("Margins": [1, 2, 3, 4], "Pivot": [0, 1])", {1, 4, 716, 1274}},
        {R"("AnchorMin": [0.5, 0], "AnchorMax": [1, 0.25])", {360, 0, 360, 320}},
        {R"("InSafeArea": true)", {24, 24, 672, 1236}},
    };
    UiWorld world;
    for (const auto& [members, area] : cases) {
        world.Show(Box("Box", members));
        EXPECT_THAT(world.AreaOf("Box"), IsArea(area.x, area.y, area.width, area.height)) << members;
    }
}

TEST(Canvas, HoldsWhatIsLaidOutUprightOrWideOnEveryScreen) {
    const struct {
        Vector2Int Pixels;
        Vector2 Units;
        bool IsWide;
    } cases[] = {
        {{720, 1280}, {720, 1280}, false},   {{1440, 3120}, {720, 1560}, false}, {{768, 1024}, {960, 1280}, false},
        {{1080, 1080}, {1280, 1280}, false}, {{1081, 1080}, {1280, 1279}, true}, {{1280, 800}, {1280, 800}, true},
        {{1920, 1080}, {1280, 720}, true},   {{2340, 1080}, {1560, 720}, true},
    };
    UiWorld world;
    SceneObject& canvas = world.Show(Box("Box", ""));
    for (const auto& [pixels, units, isWide] : cases) {
        Screen::SetSize(pixels);
        const Vector2 size = Rectangle::Of(canvas).Size();
        EXPECT_NEAR(size.x, units.x, 1) << pixels.x;
        EXPECT_NEAR(size.y, units.y, 1) << pixels.x;
        EXPECT_EQ(Canvas::IsScreenWide(), isWide) << pixels.x;
    }
}

TEST(Label, TakesAStyleAndKeepsWhatIsNamedBesideIt) {
    UiWorld world;
    world.Show(R"({"Name": "Own", "Components": [{"$type": "Label", "Size": 50, "Style": "@Styles/Sentence"}]},
                  {"Name": "Given", "Template": "Prefabs/UI/Text", "Colour": "#FF0000", "Style": "@Styles/Title"})");

    EXPECT_EQ(world.Get<Label>("Own").GetFont(), Assets::Load<Font>("Fonts/Body"));
    EXPECT_EQ(world.Get<Label>("Own").FontSize(), 50);
    EXPECT_EQ(world.Get<Label>("Given").FontSize(), 62);
    EXPECT_EQ(world.Get<Label>("Given").GetColour(), Colour::FromRgb(0xFF0000));
}

TEST(Rectangle, FollowsTheScreenByTheEndOfTheFrame) {
    UiWorld world;
    world.Show(Box("Box", R"("Anchor": "Top", "InSafeArea": true, "Width": 100, "Height": 100,
                             "Wide": {"Anchor": "Left", "Width": 200})"));
    const Transform& box = world.Object("Box").GetTransform();
    EXPECT_EQ(box.Position(), (Vector3{360, 1210, 0}));

    Screen::SetSize({1080, 2340});
    world.RunFrames();
    EXPECT_EQ(box.Position(), (Vector3{540, 2340 - 1.5f * 122, 0}));

    Screen::SetSize({1280, 720});
    world.RunFrames();
    EXPECT_EQ(box.Position(), (Vector3{172, 364, 0}));
}

TEST(Rectangle, StaysWhereCodeMovesItsTransform) {
    UiWorld world;
    SceneObject& canvas = world.Show(Box("Stick", R"("Anchor": "Bottom", "Width": 100, "Height": 100)") + "," +
                                     Box("Corner", R"("Anchor": "TopLeft", "Width": 10, "Height": 10)"));
    Rectangle& stick = world.Get<Rectangle>("Stick");
    stick.GetTransform().SetPosition({200, 300, 0});
    world.RunFrames();
    EXPECT_THAT(stick.ScreenArea(), IsArea(150, 250, 100, 100));
    EXPECT_EQ(stick.Offset(), (Vector2{-160, 250}));

    stick.GetObject().SetParent(&world.Object("Corner"), Keep::WorldPose);
    EXPECT_THAT(stick.ScreenArea(), IsArea(150, 250, 100, 100));

    stick.GetObject().SetParent(&canvas);
    stick.SetOffset({10, 0});
    EXPECT_THAT(stick.ScreenArea(), IsArea(320, 0, 100, 100));
}

TEST(Rectangle, IsInPlaceWhenAScreenShownLaterWakes) {
    struct Reader : Component {
        Vector3 Rest;
        void OnWake() override { Rest = GetObject().Child(0).GetTransform().Position(); }
    };
    UiWorld world;
    world.Show(R"({"Name": "Hud", "Active": false, "Components": [{"$type": "Rectangle"}], "Children": [)" +
               Box("Stick", R"("Anchor": "Bottom", "Width": 100, "Height": 100)") + "]}");
    const Reader& reader = world.Object("Hud").AddComponent<Reader>();
    world.Object("Hud").SetActive(true);
    EXPECT_EQ(reader.Rest, (Vector3{360, 50, 0}));
}

TEST(Rectangle, ACopyFindsItsPlaceUnderAnotherParent) {
    UiWorld world;
    world.Show(Box("Badge", R"("Anchor": "TopRight", "Width": 20, "Height": 20)") + "," +
               Box("Card", R"("Anchor": "BottomLeft", "Width": 200, "Height": 100)"));
    Instantiate(world.Object("Badge"), &world.Object("Card"));
    EXPECT_THAT(world.AreaOf("Card/Badge"), IsArea(180, 80, 20, 20));
}

TEST(Rectangle, BringsScreenPointsIntoItsTurnedSpace) {
    UiWorld world;
    world.Show(Box("Box", R"("Width": 200, "Height": 20)"));
    Rectangle& box = world.Get<Rectangle>("Box");
    box.SetRotation(90);
    EXPECT_NEAR(box.Rotation(), 90, 0.01);
    EXPECT_NEAR(box.FromScreen({360, 730})->x, 90, 0.01);
    EXPECT_FALSE(box.ContainsScreenPoint({450, 640}));

    box.GetTransform().SetLocalScale({});
    EXPECT_EQ(box.FromScreen({360, 640}), std::nullopt);
}

TEST(Rectangle, TellsOfANewSizeOnce) {
    UiWorld world;
    world.Show(Box("Box", R"("Height": 20)"));
    world.RunFrames();
    int told = 0;
    world.Get<Rectangle>("Box").OnSizeChanged().Subscribe([&] { ++told; });

    world.Get<Rectangle>("Box").SetHeight(30);
    EXPECT_EQ(world.Get<Rectangle>("Box").Size(), (Vector2{720, 30}));
    world.RunFrames(3);
    EXPECT_EQ(told, 1);
}

TEST(RowLayout, SharesWhatIsLeftAndFollowsItsChildren) {
    UiWorld world;
    world.Show(R"({"Name": "Row", "Components": [{"$type": "Rectangle", "Anchor": "Bottom", "Height": 100},
                                                 {"$type": "RowLayout", "Spacing": 10, "Padding": 20}],
                   "Children": [)" +
               Box("Icon", R"("Width": 60, "Height": 40)") + "," + Box("One", R"("Grow": 1)") + "," +
               Box("Two", R"("Grow": 2)") + "," + Box("Badge", R"("IgnoresLayout": true)") + "]}");
    EXPECT_THAT(world.AreaOf("Row/Icon"), IsArea(20, 30, 60, 40));
    EXPECT_THAT(world.AreaOf("Row/One"), IsArea(90, 20, 200, 60));
    EXPECT_THAT(world.AreaOf("Row/Two"), IsArea(300, 20, 400, 60));
    EXPECT_THAT(world.AreaOf("Row/Badge"), IsArea(0, 0, 720, 100));

    // Nobody asks: the frame itself has to notice.
    world.RunFrames();
    const Transform& icon = world.Object("Row/Icon").GetTransform();
    icon.GetObject().SetSiblingIndex(2);
    world.RunFrames();
    EXPECT_FLOAT_EQ(icon.Position().x, 670);
    world.Object("Row/One").SetActive(false);
    world.Object("Row/Two").Destroy();
    world.RunFrames();
    EXPECT_FLOAT_EQ(icon.Position().x, 360);
}

TEST(ColumnLayout, FitsItsTextThoughItWasNeverShown) {
    UiWorld world;
    world.Show(R"({"Name": "Note", "Active": false,
                   "Components": [{"$type": "Rectangle", "Width": 200, "Fit": "Height"},
                                  {"$type": "ColumnLayout", "Padding": 10}],
                   "Children": [{"Name": "Text", "Components": [{"$type": "Label", "Size": 50}]}]})");
    world.Get<Label>("Note/Text").SetText("Tide");
    EXPECT_NEAR(world.Get<Rectangle>("Note").Size().y, 80, 0.01);
    world.Get<Label>("Note/Text").SetText("Turning waters");
    EXPECT_NEAR(world.Get<Rectangle>("Note").Size().y, 140, 0.01);
}

TEST(ColumnLayout, AScrollingCardGrowsWithItsListUntilTheRoomIsFilled) {
    UiWorld world;
    world.Show(R"({"Name": "Page", "Components": [{"$type": "Rectangle", "Width": 300, "Height": 500}, "ColumnLayout"],
                   "Children": [
        {"Name": "Card", "Components": [{"$type": "Rectangle", "Grow": 1, "Fit": "Both", "Width": 80, "Height": 100},
                                        "ScrollView"],
         "Children": [{"Name": "List", "Components": ["Rectangle", "ColumnLayout"]}]},
        {"Name": "Button", "Components": [{"$type": "Rectangle", "Height": 100}]}]})");
    Rectangle& entry = Rectangle::Of(world.Object("Page/Card/List").AddChild("Entry"));
    const std::pair<Vector2, Vector2> cases[] = {
        {{50, 50}, {80, 100}}, {{200, 250}, {200, 250}}, {{900, 900}, {300, 400}}};
    for (const auto& [shown, size] : cases) {
        entry.SetSize(shown);
        EXPECT_EQ(world.Get<Rectangle>("Page/Card").Size(), size);
        EXPECT_EQ(world.AreaOf("Page/Button").Max().y, world.AreaOf("Page/Card").y) << "a hole opens below it";
    }
}

TEST(GridLayout, LessThanARowBeginsWhereAFullOneDoesUnlessItGathers) {
    UiWorld world;
    const auto grid = [](const std::string& name, const std::string& member) {
        return R"({"Name": ")" + name + R"(", "Components": [{"$type": "Rectangle", "Anchor": "Bottom", "Height": 50},
                      {"$type": "GridLayout", "CellSize": [100, 50], "Spacing": [10, 10])" +
               member + R"(}], "Children": [{"Name": "One"}, {"Name": "Two"}]})";
    };
    world.Show(grid("Shelf", "") + "," + grid("Offers", R"(, "Gathers": true)"));
    EXPECT_THAT(world.AreaOf("Shelf/One"), IsArea(35, 0, 100, 50));
    EXPECT_THAT(world.AreaOf("Offers/One"), IsArea(255, 0, 100, 50));
}

TEST(GridLayout, WrapsCopiesIntoRows) {
    UiWorld world;
    world.Show(R"({"Name": "Grid", "Components": [
                       {"$type": "Rectangle", "Anchor": "TopLeft", "Width": 330, "Fit": "Height"},
                       {"$type": "GridLayout", "CellSize": [100, 50], "Spacing": [10, 20], "Alignment": "TopLeft"}],
                   "Children": [{"Name": "Cell"}]})");
    for (int i = 1; i < 5; ++i)
        Instantiate(world.Object("Grid/Cell"), &world.Object("Grid")).SetName(std::to_string(i));
    EXPECT_THAT(world.AreaOf("Grid"), IsArea(0, 1160, 330, 120));
    EXPECT_THAT(world.AreaOf("Grid/4"), IsArea(110, 1160, 100, 50));

    world.Get<GridLayout>("Grid").SetRows(1);
    EXPECT_THAT(world.AreaOf("Grid/4"), IsArea(440, 1230, 100, 50));
}

TEST(GridLayout, IsNotLaidOutAnewForEachEntryThatWakes) {
    struct Count : Widget {
        int Layouts = 0;
        void Arrange(const Rect&) override { ++Layouts; }
    };
    UiWorld world;
    world.Show(R"({"Name": "Grid", "Components": ["Rectangle", "GridLayout"],
                   "Children": [{"Name": "Cell", "Children": [{"Name": "Above", "Components": ["Canvas"]}]}]})");
    const Count& count = world.Object("Grid").AddComponent<Count>();
    for (int i = 0; i < 100; ++i) Instantiate(world.Object("Grid/Cell"), &world.Object("Grid"));
    world.RunFrames();
    EXPECT_LT(count.Layouts, 10);
}

TEST(Canvas, InTheWorldStaysUprightBeforeItsCamera) {
    UiWorld world;
    Camera& camera = world.Add<Camera>("Camera", [](Camera& it) { it.OrthographicSize = 640 / 90.f; });
    camera.GetTransform().SetLocalPose({0, 20, 0}, Quaternion::Euler(90, 0, 0), Vector3::One());
    SceneObject& canvas = world.Show(Box("Bar", R"("Width": 40, "Height": 6)"), R"(, "Space": "World")");
    canvas.GetTransform().SetPosition({1, 0, 2});
    canvas.GetTransform().SetRotation(Quaternion::Euler(0, 70, 0));
    EXPECT_THAT(world.AreaOf("Bar"), IsArea(410, 814, 80, 12));
}

}  // namespace
}  // namespace Orvane
