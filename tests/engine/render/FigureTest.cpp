#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/render/Sprite.h"
#include "engine/render/figures/Figure.h"
#include "engine/render/figures/Mesh.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

/// Comes out right only for a closed surface whose triangles all face outwards.
float VolumeOf(const Mesh& mesh) {
    float volume = 0;
    for (std::size_t first = 0; first < mesh.Indices.size(); first += 3) {
        const auto corner = [&](int index) { return mesh.Vertices[mesh.Indices[first + index]].Position; };
        volume += Dot(corner(0), Cross(corner(1), corner(2))) / 6;
    }
    return volume;
}

TEST(Figure, SolidsAreClosedAndFaceOutwards) {
    const struct {
        const char* Name;
        Solid Shape;
        float Volume;
    } cases[] = {
        {"cone", {.Shape = SolidShape::Cone, .Foot = 1, .Top = 0, .Height = 3}, Pi},
        {"bar to a tip", {.Shape = SolidShape::Cone, .Foot = 1, .Top = 1, .Tip = Vector3{0, -3, 4}}, 5 * Pi},
        {"squashed prism", {.Shape = SolidShape::Cone, .Foot = 1, .Top = 1, .Sides = 4, .Squash = 0.5f}, 1},
        {"half ball", {.Shape = SolidShape::Ball, .Radii = Vector3{1, 3, 1}, .From = 0}, 2 * Pi},
        {"turned box", {.Shape = SolidShape::Box, .Turned = {10, 20, 30}, .Scale = 2, .Size = {1, 2, 3}}, 48},
        {"ring", {.Shape = SolidShape::Ring, .Radius = 2, .Thickness = 0.5f}, Pi * Pi},
        {"notched plate", {.Shape = SolidShape::Plate, .Outline = {{1, 1}, {0, 2}, {2, 2}, {2, 0}, {0, 0}}}, 3},
    };
    for (const auto& [name, solid, volume] : cases)
        EXPECT_NEAR(VolumeOf(Mesh::Of({&solid, 1})), volume, 0.025f * volume) << name;
}

TEST(Figure, PrimitivesHaveSizeOneAroundTheirMiddle) {
    TestWorld world;
    for (auto [primitive, height] : {std::pair{Primitive::Cube, 1.f},
                                     {Primitive::Sphere, 1.f},
                                     {Primitive::Cylinder, 1.f},
                                     {Primitive::Plane, 0.f},
                                     {Primitive::Capsule, 2.f}}) {
        const Bounds box = Figure::Of(primitive)->GetMesh()->Box;
        EXPECT_LT(box.Centre.Length(), 0.01f);
        EXPECT_LT(Distance(box.Size(), {1, height, 1}), 0.02f);
    }
}

TEST(Figure, AFaultySolidIsReportedAndLeftOut) {
    TestWorld world;
    Assets::AddFile("Odd.json", R"({"$type": "Figure", "Solids": [{"Shape": "Box"}, {"Shape": "Plate"},
                                    {"Shape": "Cone", "Sides": 2000000000}]})");
    world.ExpectWarning("Figure Odd, solid 2");
    world.ExpectWarning("Figure Odd, solid 3");
    EXPECT_FLOAT_EQ(VolumeOf(*Assets::Load<Figure>("Odd")->GetMesh()), 1);
}

TEST(Figure, EveryShippedOneMakesASpriteThatFillsItsFrame) {
    TestWorld world;
    const std::vector<Figure*> figures = Assets::LoadAll<Figure>("Figures");
    ASSERT_FALSE(figures.empty());
    for (Figure* figure : figures) {
        Sprite sprite;
        sprite.Figure = figure;
        const Image image = sprite.Draw(48 / std::max(sprite.Size().x, sprite.Size().y));
        const auto showsSomething = [&](int x, int y, int width, int height) {
            const Image edge = image.Part(x, y, width, height);
            return std::ranges::any_of(edge.Pixels(), [](Pixel pixel) { return pixel.a > 0; });
        };
        EXPECT_TRUE(showsSomething(0, 0, 48, 2) && showsSomething(0, image.Height() - 2, 48, 2) &&
                    showsSomething(0, 0, 2, 48) && showsSomething(image.Width() - 2, 0, 2, 48))
            << figure->Name();
    }
}

TEST(Sprite, OfAFigureHasThreeTonesAndARimAndTakesOtherColours) {
    TestWorld world;
    Figure ball;
    ball.Solids = {{.Radius = 1, .Colour = Colour::White()}};
    Sprite sprite;
    sprite.Figure = &ball;
    sprite.Recolour = {{Colour::White(), Colour::FromRgb(0xF4654F)}};
    const Image image = sprite.Draw(100);

    EXPECT_NEAR(image.Width(), 210, 1);
    EXPECT_EQ(image.At(60, 60), (Pixel{0xF9, 0xA8, 0x90, 255}));
    EXPECT_EQ(image.At(110, 110), (Pixel{0xF4, 0x65, 0x4F, 255}));
    EXPECT_EQ(image.At(160, 160), (Pixel{0xA3, 0x49, 0x51, 255}));
    EXPECT_EQ(image.At(2, 105), (Pixel{0x0A, 0x20, 0x29, 255}));
    EXPECT_EQ(image.At(2, 2).a, 0);
}

TEST(Sprite, OfARoundFigureIsRoundHoweverLargeItIsDrawn) {
    TestWorld world;
    Figure ball;
    ball.Solids = {{.Radius = 1}};
    Sprite sprite;
    sprite.Figure = &ball;
    for (const float pixelsPerMetre : {45.f, 600.f}) {
        const Image image = sprite.Draw(pixelsPerMetre);
        const float radius = image.Width() / 2.f;
        for (int y = 0; y < image.Height(); ++y) {
            for (int x = 0; x < image.Width(); ++x) {
                const float inside = radius - Vector2{x + 0.5f - radius, y + 0.5f - radius}.Length();
                if (std::abs(inside) > 1.2f) ASSERT_EQ(image.At(x, y).a, inside > 0 ? 255 : 0) << x << ", " << y;
            }
        }
    }
}

TEST(Sprite, AnInlayIsFittedIntoItsBoxAndKeepsToTheDrawing) {
    TestWorld world;
    Figure bar;
    bar.Solids = {{.Shape = SolidShape::Box, .Size = {1, 4, 1}, .Colour = Colour::Green()}};
    Sprite lying;
    lying.Figure = &bar;
    lying.Pitch = 0;
    lying.Roll = 90;
    lying.Silhouette = true;
    Sprite token;
    token.Art = {.Size = {40, 40}, .Shapes = {{.Box = {0, 0, 30, 40}, .Fill = Colour::Red()}}};
    token.Inlay = &lying;
    token.InlayBox = {0, 0, 40, 20};

    const Image image = token.Draw(200);
    EXPECT_EQ(image.At(2, 20), (Pixel{255, 255, 255, 255}));
    EXPECT_EQ(image.At(2, 8), (Pixel{255, 0, 0, 255}));
    EXPECT_EQ(image.At(70, 20).a, 0);
}

TEST(Sprite, EachViewOfAFigureHasItsOwnFrameAroundTheOrigin) {
    TestWorld world;
    Figure arrow;
    arrow.Solids = {{.Shape = SolidShape::Box, .At = {0, 0, 1}, .Size = {0.2f, 0, 2}, .Rim = false}};
    Sprite sprite;
    sprite.Figure = &arrow;
    sprite.Pitch = 30;
    sprite.Headings = 8;

    EXPECT_NEAR(sprite.Frame(sprite.ViewFor(-10)).Max().y, 1, 1e-4);
    EXPECT_NEAR(sprite.Frame(sprite.ViewFor(100)).Max().x, 2, 1e-4);
    EXPECT_NEAR(sprite.Frame(sprite.ViewFor(-90)).x, -2, 1e-4);
}

}  // namespace
}  // namespace Orvane
