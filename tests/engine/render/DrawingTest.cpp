// Whole frames through the offscreen driver, judged by their pixels.

#include "engine/assets/Assets.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/FigureRenderer.h"
#include "engine/render/Light.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/painting/Painter.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

const std::string k_ground = "#204060";

/// Eight metres across at 20 pixels a metre, seen from the south and above.
struct DrawingTest : testing::Test {
    TestWorld World;
    Camera& Eye = World.Add<Camera>("Camera");
    Image Picture;

    DrawingTest() {
        Screen::SetSize({160, 160});
        Eye.OrthographicSize = 4;
        Eye.Background = *Colour::FromHex(k_ground);
        Eye.GetTransform().SetLocalPose({0, 10, -10}, Quaternion::Euler(45, 0, 0), Vector3::One());
    }

    template <class Kind>
    Kind& Add(Vector3 at, Colour tint = Colour::White()) {
        Kind& renderer = World.Add<Kind>("Thing");
        renderer.GetTransform().SetPosition(at);
        renderer.Tint = tint;
        return renderer;
    }

    /// Two metres a side, white on the left and grey on the right.
    SpriteRenderer& AddCard(Vector3 at, Colour tint = Colour::White()) {
        Assets::AddFile("Card.json", R"({"$type": "Sprite", "UnitsPerMetre": 10, "Art": {"Size": [20, 20], "Shapes": [
            {"Box": [0, 0, 20, 20]}, {"Box": [14, 0, 6, 20], "Fill": "#808080"}]}})");
        auto& card = Add<SpriteRenderer>(at, tint);
        card.Sprite = Assets::Load<Sprite>("Card");
        return card;
    }

    FigureRenderer& AddFlatBall(Vector3 at, Colour tint) {
        auto& ball = Add<FigureRenderer>(at, tint);
        ball.Primitive = Primitive::Sphere;
        ball.GetTransform().SetLocalScale({2, 2, 2});
        ball.OwnMaterial().Unshaded = 1;
        return ball;
    }

    void Look() { Picture = Display::TakePicture(); }

    std::string At(int x, int y) const {
        const Pixel pixel = Picture.At(x, Picture.Height() - 1 - y);
        return Colour::FromBytes(pixel.r, pixel.g, pixel.b, pixel.a).ToHex();
    }

    std::string Seen(Vector3 point) const {
        const Vector3 onScreen = Eye.WorldToScreen(point);
        return At(FloorToInt(onScreen.x), FloorToInt(onScreen.y));
    }
};

TEST_F(DrawingTest, NearerThingsCoverFartherOnesBeTheySpritesOrMeshes) {
    auto& card = AddCard({0, 0, -0.3f}, Colour::Red());
    auto& ball = AddFlatBall({0, 0, 0}, Colour::Green());
    Look();
    EXPECT_EQ(Seen({}), "#FF0000");

    card.GetTransform().SetPosition({0, 0, 0.3f});
    Look();
    EXPECT_EQ(Seen({}), "#00FF00");

    card.Layer = DrawLayer::Above;
    Look();
    EXPECT_EQ(Seen({}), "#FF0000");

    card.GetObject().Destroy();
    ball.SetEnabled(false);
    Look();
    EXPECT_EQ(Seen({}), k_ground);
}

TEST_F(DrawingTest, ShadowsLieOnGroundMarksAndUnderWhatStands) {
    Add<RingRenderer>({}, Colour::Yellow()).Radius = 3.5f;
    auto& floor = Add<FigureRenderer>({}, Colour::Blue());
    floor.Primitive = Primitive::Plane;
    floor.Layer = DrawLayer::Ground;
    floor.GetTransform().SetLocalScale({40, 1, 40});
    floor.OwnMaterial().Unshaded = 1;
    AddCard({}).Shadow = 2;
    Look();
    EXPECT_EQ(Seen({}), "#FFFFFF");
    EXPECT_EQ(Seen({1.9f, 0, 0}), "#0A252F");
    EXPECT_EQ(Seen({-2, 0, 0}), "#FFFF00");
    EXPECT_EQ(Seen({3.8f, 0, 0}), "#0000FF");

    World.Add<Light>("Light").Shadows = ShadowKind::None;
    Look();
    EXPECT_EQ(Seen({1.9f, 0, 0}), "#FFFF00");
}

TEST_F(DrawingTest, WarningsShineThroughAllButTheForemost) {
    auto& warning = Add<RingRenderer>({}, Colour::Red());
    warning.Layer = DrawLayer::Warnings;
    warning.Radius = 3;
    AddCard({}, Colour::Blue()).Layer = DrawLayer::Underfoot;
    auto& shot = AddCard({}, Colour::Green());
    shot.Layer = DrawLayer::Effects;
    Look();
    EXPECT_EQ(Seen({}), "#669900");

    shot.SetEnabled(false);
    Look();
    EXPECT_EQ(Seen({}), "#FF0000");

    AddFlatBall({}, Colour::Yellow()).Layer = DrawLayer::Foremost;
    shot.SetEnabled(true);
    Look();
    EXPECT_EQ(Seen({}), "#FFFF00");
}

TEST_F(DrawingTest, AMeshAndItsSpriteLookAlikeUnderAnyLight) {
    Sprite sprite;
    sprite.Figure = Assets::Load<Figure>("Figures/Heavy");
    sprite.Pitch = 45;
    sprite.Heading = 30;
    Add<SpriteRenderer>({-2, 0, 0}).Sprite = &sprite;
    auto& mesh = Add<FigureRenderer>({2, 0, 0});
    mesh.Figure = sprite.Figure;
    mesh.GetTransform().SetRotation(Quaternion::Euler(0, 30, 0));

    const auto shareOfDifferentPixels = [&] {
        const Image picture = Display::TakePicture(4);
        int shown = 0, different = 0;
        for (int y = 0; y < 640; ++y) {
            for (int x = 0; x < 320; ++x) {
                shown += picture.At(x, y) != picture.At(0, 0);
                different += std::abs(picture.At(x, y).g - picture.At(x + 320, y).g) > 30;
            }
        }
        return static_cast<float>(different) / shown;
    };
    EXPECT_LT(shareOfDifferentPixels(), 0.02f);

    World.Add<Light>("Light").GetTransform().SetRotation(Quaternion::Euler(20, -80, 0));
    Light::SetAmbient(Colour::Black());
    EXPECT_LT(shareOfDifferentPixels(), 0.02f);
}

TEST_F(DrawingTest, FiguresBelowOneAnotherCutIntoEachOtherAndShareARim) {
    auto& body = AddFlatBall({}, Colour::Green());
    auto& head = AddFlatBall({1, 0, 0}, Colour::Red());
    head.GetObject().SetParent(&body.GetObject());
    body.OwnMaterial().RimWidth = head.OwnMaterial().RimWidth = 0.3f;
    Look();
    EXPECT_EQ(Seen({0.3f, 0, 0}), "#00FF00");
    EXPECT_EQ(Seen({0.7f, 0, 0}), "#FF0000");
    EXPECT_EQ(Seen({-0.15f, 0, 0}), "#00FF00");
    EXPECT_EQ(Seen({-1.15f, 0, 0}), "#0A2029");
    EXPECT_EQ(Seen({2.15f, 0, 0}), "#0A2029");
}

TEST_F(DrawingTest, AHordeIsOneBatchHoweverItsMembersAreFlippedAndFlashed) {
    AddCard({-2.5f, 0, 0}).FlipX = true;
    AddCard({0, 0, 0}).OwnMaterial().SetColour("_Hue", Colour::Cyan());
    auto& overlay = AddCard({2.5f, 0, 0});
    overlay.OwnMaterial().Shader = Shader::Silhouette;
    overlay.OwnMaterial().SetColour("_Color", Colour::Magenta());
    for (int index = 0; index < 100; ++index) AddCard({0, 0, 3}).Shadow = 0.5f;
    Look();
    EXPECT_EQ(Seen({-3.3f, 0, 0}), "#808080");
    EXPECT_EQ(Seen({0.8f, 0, 0}), "#00FFFF");
    EXPECT_EQ(Seen({3.3f, 0, 0}), "#FF00FF");
    EXPECT_EQ(Display::DrawUnseen(), 1);
}

TEST_F(DrawingTest, LinesRingsAndParticlesShowWhereTheyAre) {
    auto& line = Add<LineRenderer>({0, 0, 4}, Colour::Red());
    line.Points = {{-3, 0, 0}, {3, 0, 0}};
    line.StartWidth = line.EndWidth = 0.4f;
    auto& ring = Add<RingRenderer>({}, Colour::Green());
    ring.Radius = 2;
    ring.Width = 0.4f;
    ring.Arc = 180;
    Add<ParticleSystem>({0, 0, -4}, Colour::Blue()).Emit(1);
    Look();
    EXPECT_EQ(Seen({2.5f, 0, 4}), "#FF0000");
    EXPECT_EQ(Seen({2, 0, 0}), "#00FF00");
    EXPECT_EQ(Seen({0, 0, -4}), "#0000FF");
    for (Vector3 bare : {Vector3{3.5f, 0, 4}, {0, 0, 4.6f}, {1, 0, 0}, {-2, 0, 0}, {0.7f, 0, -4}})
        EXPECT_EQ(Seen(bare), k_ground);
}

TEST_F(DrawingTest, ALineRepeatsItsTexture) {
    auto& line = Add<LineRenderer>({});
    line.Points = {{-3, 0, 0}, {-1, 0, 0}, {3, 0, 0}};
    line.StartWidth = line.EndWidth = 1;
    line.OwnMaterial().MainTexture = AddCard({50, 0, 0}).Sprite;
    line.OwnMaterial().TextureScale.x = 2;
    line.OwnMaterial().TextureOffset.x = 0.5f;
    Look();
    for (float x : {-2.f, 1.f}) EXPECT_EQ(Seen({x, 0, 0}), "#808080");
    for (float x : {-2.8f, -1.f, 2.f}) EXPECT_EQ(Seen({x, 0, 0}), "#FFFFFF");
}

TEST_F(DrawingTest, OverlaysComeLastKeepToTheirClipAndGrowWithThePicture) {
    AddCard({}).Layer = DrawLayer::Above;
    Display::OnPaintOverlay().Subscribe(&Eye, [](Painter& painter) {
        painter.SetClip(Rect{0, 0, 80, 160});
        painter.Quad(painter.GetAtlas().White(), {{{0, 0}, {160, 0}, {160, 80}, {0, 80}}}, {.Tint = Colour::Red()});
    });
    Picture = Display::TakePicture(2);
    ASSERT_EQ(Picture.Width(), 320);
    EXPECT_EQ(At(159, 159), "#FF0000");
    EXPECT_EQ(At(160, 159), "#FFFFFF");
    EXPECT_EQ(At(159, 160), "#FFFFFF");
    EXPECT_THROW(Display::TakePicture(1000), ArgumentOutOfRangeError);
}

TEST_F(DrawingTest, AnOvergrownAtlasStartsAfreshAndStillShowsTheSame) {
    AddCard({}, Colour::Red());
    int generation = 0;
    Display::OnPaintOverlay().Subscribe(&Eye, [&, variant = 0u](Painter& painter) mutable {
        Atlas& atlas = painter.GetAtlas();
        generation = atlas.Generation();
        while (generation == 0 && !atlas.IsOvergrown()) atlas.Add({-99, ++variant}, Image(1030, 1030));
    });
    Look();
    Look();
    EXPECT_EQ(generation, 1);
    EXPECT_EQ(Seen({}), "#FF0000");
}

TEST_F(DrawingTest, AFrameThatMayNotBeLateGoesOnWithoutASpriteThatTakesLong) {
    Eye.WaitsForSprites = false;
    AddCard({}, Colour::Red());
    Look();

    // Fifty hatched sheets over one another take far longer than the moment for which a frame waits.
    auto& sprite = Assets::Make<Sprite>();
    sprite.Art.Size = {10, 10};
    sprite.Art.Shapes.assign(50, {.Box = {0, 0, 10, 10}, .Hatch = 1});
    int side = 500, shownSide = 0;
    Display::OnPaintOverlay().Subscribe([&](Painter& painter) {
        shownSide = painter.GetAtlas().Region(sprite, {side, side}).Size.x;
    });
    Display::DrawUnseen();
    EXPECT_EQ(shownSide, 1) << "nothing, as long as there is nothing";
    Look();
    EXPECT_EQ(shownSide, 500);

    side = 600;
    Display::DrawUnseen();
    EXPECT_EQ(shownSide, 500) << "what there is at another size";
    Look();
    EXPECT_EQ(shownSide, 600) << "a picture that is kept waits";

    side = 700;
    Eye.WaitsForSprites = true;
    Display::DrawUnseen();
    EXPECT_EQ(shownSide, 700);

    Eye.WaitsForSprites = false;
    Display::DrawUnseen();
    side = 800;
    Eye.SetEnabled(false);
    Display::DrawUnseen();
    EXPECT_EQ(shownSide, 700) << "a screen that hides the scene keeps to its pace";

    side = 900;
    Eye.GetObject().Destroy();
    World.RunFrames();
    Display::DrawUnseen();
    EXPECT_EQ(shownSide, 900) << "the next scene has no camera, and comes whole";
}

}  // namespace
}  // namespace Orvane
