// A small game from its start to its end, out of authored scenes, played by finger and key.

#include "engine/assets/Assets.h"
#include "engine/input/Input.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Rectangle.h"
#include "framework/flow/FSBase.h"
#include "framework/flow/FlowSpies.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/mono/SceneMono.h"
#include "framework/flow/mono/Types.h"
#include "framework/flow/views/SceneObjectViews.h"
#include "framework/flow/views/Types.h"
#include "framework/flow/views/ViewProviders.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Flow {
namespace {

constexpr const char* k_menuScene = R"({ "Objects": [
    { "Name": "App", "Components": [ { "$type": "AppMono" } ] },
    { "Name": "Scene", "Components": [ { "$type": "MenuScene" } ] },
    { "Name": "Menu", "Active": false, "Components": [ { "$type": "Canvas" }, { "$type": "FMMenu" } ], "Children": [
        { "Name": "Settings", "Components": [
            { "$type": "Rectangle", "Anchor": "Top", "Width": 200, "Height": 100 },
            { "$type": "Button" }, { "$type": "FIButton" } ] },
        { "Name": "BigButton", "Components": [
            { "$type": "Rectangle", "Anchor": "Bottom", "Width": 200, "Height": 100 },
            { "$type": "Button" }, { "$type": "FIButton", "InputName": "Play" } ] } ] },
    { "Name": "Popup", "Active": false,
      "Components": [ { "$type": "Canvas", "SortOrder": 1 }, { "$type": "FMPopup" } ], "Children": [
        { "Name": "Close", "Components": [
            { "$type": "Rectangle", "Width": 200, "Height": 100 },
            { "$type": "Button" }, { "$type": "FIButton" }, { "$type": "FIButtonEscapeShortcut" } ] } ] } ] })";

constexpr const char* k_arenaScene =
    R"({ "Objects": [ { "Name": "Scene", "Components": [ { "$type": "SceneMono" } ] } ] })";

struct FVMenu : FVMonoBase {
    explicit FVMenu(IFlowViewMono& fm) : FVMonoBase(fm) { _remainActiveInBackground = true; }
};

struct FMMenu : FlowViewMono {
    std::shared_ptr<IFlowView> GetFlowView() override { return GetOrMakeView<FVMenu>(*this); }
};

struct FMPopup : FlowViewMono {
    std::shared_ptr<IFlowView> GetFlowView() override { return GetOrMakeView<FVMonoBase>(*this); }
};

struct FSPopup : FSBase {
    FSPopup() { _viewProvider = std::make_shared<FindMonoInSceneViewProvider<FMPopup>>(); }

    ProcessResult ProcessMessage(const IFlowMessage&) override {
        _stack->Pop();
        return ProcessResult::OK_ActionedExclusive;
    }
};

struct FSMenu : FSBase {
    FSMenu() { _viewProvider = std::make_shared<FindMonoInSceneViewProvider<FMMenu>>(); }

    ProcessResult ProcessMessage(const IFlowMessage& message) override {
        if (message.AsString() == "Settings") {
            _stack->Push(std::make_shared<FSPopup>());
        } else {
            Scenes::Load("Arena");
            TryBusy();
        }
        return ProcessResult::OK_ActionedExclusive;
    }
};

struct MenuScene : Mono::SceneMono {
    void Kickstart() override { Stack().Push(std::make_shared<FSMenu>()); }
};

struct Chronicle : FlowSpyBase, Service::IService, Service::IAppQuitSubscriber {
    void OnFlowStackTopStateChanged(IFlowState* top) override { Text += "[" + (top ? top->Name() : "none") + "] "; }
    void OnFlowStateFSMStateChanged(IFlowState&, FlowStateFSMStateEnum) override {}
    void OnFlowMessageProcessed(const IFlowMessage& message, IFlowState&, IFlowMessage::ProcessResult) override {
        Text += message.AsString() + " ";
    }
    void AppQuit() override { Text += "quit "; }

    std::string Text;
};

void RegisterStoryTypes(TypeRegistry& types) {
    types.Add<FMMenu>();
    types.Add<FMPopup>();
    types.Add<MenuScene>();
}

void Tap(TestWorld& world, const char* path) {
    const Vector2 place = Rectangle::Of(*Scenes::FindObject(path)).ScreenArea().Centre();
    Input::Feed(TouchEvent{0, TouchPhase::Began, place});
    Input::Feed(TouchEvent{0, TouchPhase::Ended, place});
    world.RunFrames(3);
}

bool IsShown(const char* name) {
    return Scenes::FindObject(name) != nullptr;
}

TEST(FlowStory, FromStartToQuit) {
    TestWorld world({.Registrations = {RegisterTypes, Mono::RegisterTypes, RegisterStoryTypes}});
    Assets::AddFile("Scenes/Menu.json", k_menuScene);
    Assets::AddFile("Scenes/Arena.json", k_arenaScene);
    Scenes::LoadNow("Menu");
    const auto chronicle = std::make_shared<Chronicle>();
    Mono::AppMono::Instance()->ServiceManager().AddService(chronicle);
    AppService<FlowSpyService>()->AddFlowSpy(*chronicle);

    EXPECT_FALSE(IsShown("Menu"));
    world.RunFrames();
    EXPECT_TRUE(IsShown("Menu"));

    Tap(world, "Menu/Settings");
    EXPECT_TRUE(IsShown("Popup") && IsShown("Menu"));
    Tap(world, "Menu/BigButton");  // covered: it does not respond
    Tap(world, "Popup/Close");
    EXPECT_FALSE(IsShown("Popup"));

    Tap(world, "Menu/Settings");
    Input::Feed(KeyEvent{Key::Escape});
    world.RunFrames(2);

    const Ref menu(Mono::SceneMono::Instance()->Stack().Top());
    Tap(world, "Menu/BigButton");
    EXPECT_EQ(Scenes::ActiveName(), "Arena");
    EXPECT_FALSE(menu);

    world.Quit();
    EXPECT_EQ(chronicle->Text,
              "[FSMenu] [FSPopup] Settings [FSMenu] Close [FSPopup] Settings [FSMenu] Close Play [none] quit [none] ");
}

}  // namespace
}  // namespace Veskar::Framework::Flow
