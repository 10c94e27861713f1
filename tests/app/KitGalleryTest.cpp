// The kit in use, page by page. `GALLERY=/tmp ./test KitGallery` leaves the pictures there to be looked at.

#include "app/AllTypes.h"
#include "engine/reflect/Enums.h"
#include "engine/render/Display.h"
#include "engine/render/Sprite.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/TextInput.h"
#include "game/common/loot/Currency.h"
#include "tests/support/Screens.h"
#include "tests/support/UiWorld.h"

namespace Veskar {
namespace {

struct KitGallery : testing::Test {
    UiWorld world{{.Registrations = {RegisterAllTypes}}};
};

TEST_F(KitGallery, EveryPagePassesTheCheckOnEveryScreen) {
    Assets::AddFolder(KIT_PAGES_FOLDER);
    for (const std::string name : {"Gear", "Skills", "Controls", "Drawings", "Tutorial"}) {
        SceneObject& page = Assets::Load<Template>("Kit/" + name)->Instantiate();
        if (auto* field = page.GetComponentInChildren<TextInput>()) field->BeginEditing();
        world.Run(0.2);
        ExpectTidyAtEverySize(world, "kit-" + name);
        if (auto* dropdown = page.GetComponentInChildren<Dropdown>()) dropdown->Open();
        EXPECT_FALSE(Display::TakePicture().IsEmpty());
        page.Destroy();
    }
}

TEST_F(KitGallery, ATabBarOffersEveryTabButTheChosenOne) {
    world.Show(R"({"Template": "Prefabs/UI/TabBar", "Arena": "Chosen"})");
    world.RunFrames();
    std::string faces;
    for (SceneObject* tab : world.Object("TabBar/Tabs").Children()) {
        for (const SceneObject* face : tab->FindChild("Face")->Children())
            faces += face->IsActive() ? face->Name() + " " : "";
    }
    EXPECT_EQ(faces, "Button Button Chosen Button ");
}

TEST_F(KitGallery, EveryCurrencyHasAnInlineIconOfItsOwn) {
    std::vector<std::vector<Pixel>> icons;
    for (const auto currency : EnumValues<Game::Inventory::CurrencyType>()) {
        const std::string name = EnumName(currency);
        const Sprite* sprite = Assets::Load<Sprite>("Sprites/Inline/" + name);
        ASSERT_TRUE(sprite) << name;
        const Image image = sprite->Draw(100);
        std::vector icon(image.Pixels().begin(), image.Pixels().end());
        EXPECT_EQ(std::count(icons.begin(), icons.end(), icon), 0) << name;
        icons.push_back(std::move(icon));
    }
}

}  // namespace
}  // namespace Veskar
