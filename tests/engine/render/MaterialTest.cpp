#include "engine/assets/Assets.h"
#include "engine/render/Material.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Copy.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

TEST(Material, KnowsOnlyThePropertiesOfItsShader) {
    Material material;
    material.FlashAmount = 0.5f;
    for (const char* name : {"_Nonsense", "_FlashAmount"}) material.SetColour(name, Colour::Blue());
    material.SetColour("_Hue", Colour::Red());
    EXPECT_EQ(material.GetFloat("_FlashAmount"), 0.5f);
    EXPECT_EQ(material.Flash, Colour::Red());
    EXPECT_EQ(material.GetFloat("_RimWidth"), 0);

    material.Shader = Shader::Figure;
    EXPECT_EQ(material.GetFloat("_RimWidth"), material.RimWidth);
}

TEST(Material, IsSharedUntilARendererAsksForItsOwn) {
    TestWorld world;
    const std::shared_ptr<Material> rock = Material().Copy("Rock");
    rock->Tint = Colour::Grey();
    auto& first = world.Add<SpriteRenderer>("First");
    auto& second = world.Add<SpriteRenderer>("Second");
    first.SetSharedMaterial(rock.get());
    second.SetSharedMaterial(rock.get());

    Material* own = first.OwnMaterials()[0];
    own->SetColour("_Hue", Colour::White());
    EXPECT_EQ(own->Name(), "Rock (Instance)");
    EXPECT_EQ(first.GetPaint().Tint, Colour::Grey());
    EXPECT_EQ(first.OwnMaterial().Flash, Colour::White());
    EXPECT_EQ(second.GetPaint().Flash.a, 0);

    first.SetSharedMaterial(rock.get());
    EXPECT_EQ(first.GetPaint().Flash.a, 0);
    EXPECT_EQ(&first.OwnMaterial(), own) << "a second flash reuses the copy";
    EXPECT_EQ(own->Flash.a, 0);
}

TEST(Material, ACopyLivesAsLongAsARendererUsesIt) {
    TestWorld world;
    auto& renderer = world.Add<SpriteRenderer>("Renderer");
    std::shared_ptr<Material> copy = Material().Copy();
    const std::weak_ptr<Material> watcher = copy;
    renderer.SetSharedMaterial(copy.get());
    copy.reset();
    EXPECT_FALSE(watcher.expired());

    renderer.SetSharedMaterial(nullptr);
    EXPECT_TRUE(watcher.expired());
    EXPECT_EQ(renderer.SharedMaterials()[0], nullptr);
}

TEST(Material, ACopiedObjectDoesNotGetTheOwnMaterialOfItsOriginal) {
    TestWorld world;
    Material& rock = Assets::Make<Material>("Rock");
    auto& original = world.Add<SpriteRenderer>("Original");
    original.SetSharedMaterial(&rock);
    original.OwnMaterial();
    EXPECT_EQ(Instantiate(original.GetObject()).GetComponent<SpriteRenderer>()->SharedMaterial(), &rock);
}

}  // namespace
}  // namespace Orvane
