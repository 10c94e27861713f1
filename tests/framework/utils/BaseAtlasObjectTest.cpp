#include "engine/assets/Assets.h"
#include "engine/reflect/TypeRegistry.h"
#include "framework/utils/BaseAtlasObject.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::DataContainers {
namespace {

struct Badge : Asset {};

class BadgeAtlas : public BaseAtlasObject<std::string, Badge> {
    std::string GetKey(const Badge& badge) const override { return badge.Name(); }
};

void RegisterTypes(TypeRegistry& types) {
    types.Add<Badge>();
    types.Add<BadgeAtlas>();
}

TEST(BaseAtlasObject, FindsAuthoredAssetsByTheirKeys) {
    TestWorld world({.Registrations = {RegisterTypes}});
    Assets::AddFile("Test/Gold.json", R"({"$type": "Badge"})");
    Assets::AddFile("Test/Badges.json", R"({"$type": "BadgeAtlas", "atlas": ["@Test/Gold", "@Test/Gold"]})");
    const BadgeAtlas* atlas = Assets::Load<BadgeAtlas>("Test/Badges");

    ASSERT_NE(atlas, nullptr);
    EXPECT_EQ(atlas->Get("Gold"), Assets::Load<Badge>("Test/Gold"));
    EXPECT_EQ(atlas->Get("Tin"), nullptr);
    world.ExpectWarning("Duplicate atlas key: Gold");
    world.ExpectWarning("Missing atlas key: Tin");
}

}  // namespace
}  // namespace Veskar::Framework::DataContainers
