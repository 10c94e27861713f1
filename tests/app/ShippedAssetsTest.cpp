#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "tests/support/TestWorld.h"

namespace Veskar {
namespace {

// Scenes load as templates here. Whatever is wrong in a file is a warning, which fails the test.
TEST(ShippedAssets, EveryFileLoadsWithoutComplaint) {
    TestWorld world({.Registrations = {RegisterAllTypes}});
    const std::vector<std::string> paths = Assets::PathsBelow("");

    EXPECT_FALSE(paths.empty());
    for (const std::string& path : paths) EXPECT_TRUE(Assets::LoadAny(path)) << path;
}

}  // namespace
}  // namespace Veskar
