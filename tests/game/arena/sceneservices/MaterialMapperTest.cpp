/*
 * Checks how figures and sprites come to share materials, get override tints and receive draw
 * orders. AddArt builds an object with a mapper and a child holding the renderer; the service then
 * works through the mappers' requests as frames run. Because it takes one request a frame, tests
 * run as many frames as they have added pieces of art before looking at the results.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/render/FigureRenderer.h"
#include "engine/render/Material.h"
#include "engine/render/SpriteRenderer.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/MaterialMapper.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Systems::MaterialMapping {
namespace {

struct MaterialMapping : testing::Test {
    static Material& NewMaterial(const std::string& name, float rimWidth = 0.05f) {
        auto& material = Assets::Make<Material>(name);
        material.Shader = Shader::Figure;
        material.RimWidth = rimWidth;
        return material;
    }

    // The mapper sits on the parent and the renderer on a child called Look. Both names matter, as
    // an override for a sprite is matched by a name such as Weed_Look_SpriteRenderer.
    template <class Kind = FigureRenderer>
    Renderer& AddArt(const std::string& name, Material* material, bool assignsOrder = false) {
        auto& mapper = world.Add<MaterialMapper>(name);
        mapper.AssignRenderOrderToNextAvailableRenderOrder = assignsOrder;
        auto& renderer = mapper.GetObject().AddChild("Look").AddComponent<Kind>();
        renderer.SetSharedMaterial(material);
        return renderer;
    }

    // Finds the mapper by walking up from the renderer, so it relies on the parent and child
    // layout that AddArt builds.
    static MaterialMapper& MapperOf(Renderer& art) { return *art.GetObject().GetComponentInParents<MaterialMapper>(); }

    TestWorld world;
    MaterialMapperService& service =
        world.Add<Framework::Flow::Mono::AppMono>("App").ServiceManager().AddNewService<MaterialMapperService>();
};

TEST_F(MaterialMapping, SharesWhatHasOneNameAndLooksAlike) {
    Material& tinted = NewMaterial("Rock (Instance)");
    tinted.Tint = Colour::Black();
    Renderer& first = AddArt("A", &tinted);
    Renderer& twin = AddArt("B", &NewMaterial("Rock"));
    Renderer& thicker = AddArt("C", &NewMaterial("Rock", 0.2f));
    Renderer& namedOtherwise = AddArt("D", &NewMaterial("Wood"));
    world.RunFrames(4);

    // The " (Instance)" ending is dropped and the black tint does not count, so A and B share one
    // material. C has the same name but a wider rim and gets its own. IDs follow the order of new
    // materials: Rock 1, the thick Rock 2, Wood 3.
    EXPECT_EQ(first.SharedMaterial()->Name(), "Rock");
    EXPECT_EQ(twin.SharedMaterial(), first.SharedMaterial());
    EXPECT_EQ(thicker.SharedMaterial(), service.GetMaterialByID(2));
    EXPECT_EQ(namedOtherwise.SharedMaterial(), service.GetMaterialByID(3));

    MapperOf(twin).SetMaterialAsNotShared();
    // Looks at the drawn material, since leaving the shared one and returning to it shows there.
    EXPECT_NE(&twin.DrawnMaterial(), &first.DrawnMaterial());
    MapperOf(twin).SetMaterialAsShared();
    EXPECT_EQ(&twin.DrawnMaterial(), &first.DrawnMaterial());
}

TEST_F(MaterialMapping, TintsFiguresByContentAndSpritesByWhoseTheyAre) {
    const Colour moss = Colour::FromRgb(0x123626), mud = Colour::FromRgb(0x302A55);
    auto& rocks = Assets::Make<MaterialGroup>();
    // For figures the name is irrelevant: "Any" has the rim width 0.2 that Rock has, so it
    // matches, while Wood with the default 0.05 does not.
    rocks.Materials = {&NewMaterial("Any", 0.2f)};
    auto& weeds = Assets::Make<MaterialGroup>();
    weeds.Materials = {&NewMaterial("Weed_Look_SpriteRenderer", 0.7f)};
    // The same group is listed twice; the later entry wins, so Rock turns moss and not mud.
    service.SetMaterialOverrides({{&rocks, mud}, {&rocks, moss}, {&weeds, mud}});

    Material& rock = NewMaterial("Rock", 0.2f);
    const std::pair<Renderer*, Colour> cases[] = {{&AddArt("Rock", &rock), moss},
                                                  {&AddArt("Wreck", &NewMaterial("Wood")), Colour::White()},
                                                  {&AddArt<SpriteRenderer>("Weed", &rock), mud},
                                                  {&AddArt<SpriteRenderer>("Shell", &rock), Colour::White()}};
    world.RunFrames(4);

    for (const auto& [art, tint] : cases) EXPECT_EQ(art->SharedMaterial()->Tint, tint) << MapperOf(*art).Name();
    // The tint goes onto the mapped material, and the source asset keeps its own.
    EXPECT_EQ(rock.Tint, Colour::White());
}

TEST_F(MaterialMapping, TakesOneRequestAFrameAndForgetsThemOnReset) {
    Renderer& first = AddArt("A", &NewMaterial("Rock"), true);
    Renderer& gone = AddArt("B", &NewMaterial("Sand"), true);
    Renderer& third = AddArt("C", &NewMaterial("Wood"), true);
    Renderer& forgotten = AddArt("D", &NewMaterial("Iron"), true);

    world.RunFrames();
    EXPECT_TRUE(MapperOf(first).IsMappingComplete());
    // B is destroyed while its request waits. The second frame is still spent on it, so C has to
    // wait for the third, but B uses up no draw order: C comes directly after A.
    MapperOf(gone).GetObject().Destroy();
    world.RunFrames();
    EXPECT_FALSE(MapperOf(third).IsMappingComplete());
    world.RunFrames();
    EXPECT_EQ(third.SharedMaterial()->DrawOrder, first.SharedMaterial()->DrawOrder + 1);

    service.Reset();
    world.RunFrames();
    // D would have been next in line. Reset drops its request along with the ID table, yet art
    // that was already mapped keeps its material.
    EXPECT_FALSE(MapperOf(forgotten).IsMappingComplete());
    EXPECT_EQ(service.GetMaterialByID(1), nullptr);
    EXPECT_EQ(first.SharedMaterial()->Name(), "Rock");
}

TEST_F(MaterialMapping, ReportsAnEmptySlot) {
    Renderer& bare = AddArt("A", nullptr);

    // The error is announced before the frame in which it is raised.
    world.ExpectError("Null Material at index 0 of renderer Look");
    world.RunFrames();
    EXPECT_EQ(bare.SharedMaterial(), nullptr);
}

}  // namespace
}  // namespace Veskar::Systems::MaterialMapping
