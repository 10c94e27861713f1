#include <gmock/gmock.h>

#include "engine/render/vector/VectorArt.h"

namespace Orvane {
namespace {

/// In square units.
float InkedArea(const VectorArt& art, float scale) {
    const Image image = art.Rasterise(scale);
    float pixels = 0;
    for (const Pixel pixel : image.Pixels()) pixels += pixel.a / 255.f;
    return pixels / Square(scale);
}

TEST(VectorArt, ShapesCoverTheirAreaAtAnyScale) {
    const std::pair<VectorShape, float> cases[] = {
        {{.Box = {10, 10, 40, 20}, .Corner = 8}, 800 - (4 - Pi) * 64},
        {{.Box = {12, 22, 40, 20}, .Turn = 30}, 800},
        {{.Box = {-100, -100, 132, 500}}, 32 * 64},
        {{.Circle = {32, 32, 20}, .Rim = 5}, Pi * 625},
        {{.Circle = {32, 32, 20}, .Line = 4}, 2 * Pi * 20 * 4},
        {{.Box = {2, 2, 60, 60}, .Circle = {32, 32, 20}}, 3600 - Pi * 400},
        {{.Ellipse = {32, 32, 30, 10}}, Pi * 300},
        {{.Arc = {32, 32, 30, 0, 90}}, Pi * 225},
        {{.Star = {32, 32, 30, 0, 4}}, 1800},
        {{.Polygon = {2, 2, 62, 2, 2, 42}}, 1200},
        {{.Path = "m10,10 h40 v30 H10 z"}, 1200},
        {{.Path = "M2 50 Q32 -10 62 50 Z"}, 1200},
        {{.Box = {0, 0, 64, 64}, .Hatch = 4, .HatchColour = Colour::Clear()}, 2048},
    };
    for (const auto& [shape, area] : cases) {
        for (const float scale : {1.f, 3.5f})
            EXPECT_NEAR(InkedArea({.Shapes = {shape}}, scale), area, area * 0.015f) << "at " << scale;
    }
}

TEST(VectorArt, ShapesLieOverInsideOrCutOut) {
    const VectorArt art{
        .Shapes = {{.Box = {8, 8, 48, 48}, .Fill = Colour::Red(), .Rim = 2, .RimColour = Colour::Green()},
                   {.Box = {-9, 40, 99, 99}, .Fill = Colour::Blue(), .Blend = ShapeBlend::Inside},
                   {.Circle = {32, 32, 4}, .Blend = ShapeBlend::Erase}}};
    const Image image = art.Rasterise();
    EXPECT_EQ(image.At(32, 7), (Pixel{0, 255, 0, 255}));
    EXPECT_EQ(image.At(32, 8), (Pixel{255, 0, 0, 255}));
    EXPECT_EQ(image.At(32, 32), Pixel{});
    EXPECT_EQ(image.At(32, 50), (Pixel{0, 0, 255, 255}));
    EXPECT_EQ(image.At(2, 50), Pixel{});
}

TEST(VectorArt, FaultyShapesAreNamedAndLeftOut) {
    const VectorShape faulty[] = {
        {},
        {.Circle = {1, 2}},
        {.Circle = {1, 2, Infinity}},
        {.Polygon = {1, 2, 3}},
        {.Path = "M1 2 L3"},
        {.Path = "M1 2 L3 4 Z 5 6"},
        {.Path = "M1 2 A3 4"},
        {.Path = "M1 2 L1e30 nan"},
    };
    for (const VectorShape& shape : faulty) {
        const VectorArt art{.Shapes = {{.Box = {0, 0, 10, 10}}, shape}};
        EXPECT_THAT(art.Fault(), testing::StartsWith("shape 2: "));
        EXPECT_NEAR(InkedArea(art, 1), 100, 1);
    }
}

}  // namespace
}  // namespace Orvane
