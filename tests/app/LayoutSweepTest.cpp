// Opens every shipped layout alone and checks it. `GALLERY=/tmp ./test LayoutSweep` leaves a picture of each.

#include "app/AllTypes.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/render/Camera.h"
#include "framework/flow/views/FlowViewMono.h"
#include "game/screens/widgets/CollectionParticleHandler.h"
#include "tests/support/Languages.h"
#include "tests/support/Screens.h"
#include "tests/support/UiWorld.h"

namespace Veskar {
namespace {

/// How a layout is looked at: opened at the first size, and then dragged to the others.
struct Viewing {
    std::string Name;
    std::vector<Vector2Int> Sizes;
    std::string Language = AllLanguages.front();
};

void PrintTo(const Viewing& viewing, std::ostream* stream) {
    *stream << viewing.Name;
}

bool IsScreenCanvas(const SceneObject& object) {
    const Canvas* canvas = object.GetComponent<Canvas>();
    return canvas && canvas->Space == CanvasSpace::Screen;
}

/// The file itself where it is a piece of a screen, else the outermost canvases in it.
std::vector<SceneObject*> LayoutsIn(SceneObject& root) {
    const bool isWidget = root.GetComponent<Widget>() || root.GetComponent<Rectangle>();
    if (isWidget && !root.GetComponent<Canvas>()) return {&root};

    std::vector<SceneObject*> layouts;
    for (Canvas* canvas : root.GetComponentsInChildren<Canvas>(Include::Inactive)) {
        SceneObject& object = canvas->GetObject();
        if (IsScreenCanvas(object) && (layouts.empty() || !object.IsWithin(*layouts.back())))
            layouts.push_back(&object);
    }
    return layouts;
}

class LayoutSweep : public testing::TestWithParam<Viewing> {
protected:
    LayoutSweep() {
        Speak(GetParam().Language);
        _world.Add<Camera>("Camera").Background = Colour::FromRgb(0x0F343F);
        _world.Add<Mirel::Game::CollectionParticleHandler>("CollectionParticles");  // the menu's counters look for it
    }

    /// Gives what to destroy afterwards. A piece stands on a canvas of its own, with room around it for what it wears.
    SceneObject& Open(const SceneObject& layout) {
        SceneObject* canvas = IsScreenCanvas(layout) ? nullptr : &_world.Show(R"({"Name": "Safe", "Components": [
            {"$type": "Rectangle", "InSafeArea": true}]})");
        SceneObject& copy = Instantiate(layout, canvas ? &canvas->Child(0) : nullptr);
        copy.SetActive(true);
        for (auto* screen : copy.GetComponentsInChildren<Framework::Flow::FlowViewMono>(Include::Inactive))
            screen->GetObject().SetActive(true);
        _world.Run(1);
        return canvas ? *canvas : copy;
    }

    UiWorld _world{{.Registrations = {RegisterAllTypes}}};
};

TEST_P(LayoutSweep, FindsNothingWrong) {
    std::vector<std::string> opened;
    for (const std::string& path : Assets::PathsBelow("")) {
        const auto* file = Assets::Load<Template>(path);
        if (!file) continue;

        int number = 0;
        for (const SceneObject* layout : LayoutsIn(file->Root())) {
            const std::string name = Format("{0}-{1}-{2}", Replace(path, "/", "-"), ++number, GetParam().Name);
            const bool isForTesters = path.starts_with("Prefabs/Debug/") || path.starts_with("Testing/");
            Screen::SetSize(GetParam().Sizes.front());
            const Ref<SceneObject> shown = Open(*layout);
            for (const Vector2Int size : GetParam().Sizes) {
                Screen::SetSize(size);
                ExpectTidyScreen(Format("{0}-{1}x{2}", name, size.x, size.y),
                                 isForTesters ? Audience::Testers : Audience::Players);
            }
            if (shown) shown->Destroy();
            opened.push_back(path);
        }
    }
    EXPECT_THAT(opened, testing::IsSupersetOf({"Prefabs/UI/Hud", "Prefabs/UI/Button", "Scenes/WeaponRange"}));
}

std::vector<Viewing> Viewings() {
    std::vector<Viewing> viewings = {
        {"tall", {{1080, 2340}}},
        {"window", {{1260, 720}, {1280, 800}, {1024, 768}, {1080, 1080}, {960, 1080}, {768, 1024}, {1280, 720}}}};
    for (const std::string& language : AllLanguages) {
        viewings.push_back({language, {{720, 1280}}, language});
        viewings.push_back({language + "-wide", {{1280, 720}}, language});
    }
    return viewings;
}

INSTANTIATE_TEST_SUITE_P(Screens, LayoutSweep, testing::ValuesIn(Viewings()));

}  // namespace
}  // namespace Veskar
