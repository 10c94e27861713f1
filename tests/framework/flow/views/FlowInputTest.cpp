#include "engine/base/Casts.h"
#include "engine/input/Input.h"
#include "framework/flow/FSBase.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/views/FIButton.h"
#include "framework/flow/views/FIToggle.h"
#include "framework/flow/views/SceneObjectViews.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Flow {
namespace {

using testing::ElementsAre;
using enum FlowInputState;

struct Inputs : testing::Test {
    Inputs() {
        FlowInput::GlobalMessageEvent().Subscribe([this](const InputFlowMessage& message) {
            const auto* toggled = As<FIToggle::ToggleChangedMessage>(&message);
            sent.push_back(message.AsString() + (toggled && toggled->Value ? " on" : ""));
        });
    }

    FIButton& AddButton(const char* name) {
        SceneObject& object = screen.AddChild(name);
        object.AddComponent<Button>();
        return object.AddComponent<FIButton>();
    }

    TestWorld world;
    SceneObject& screen = SceneObject::Create("Screen");
    std::vector<std::string> sent;
};

TEST_F(Inputs, TheLessResponsiveStateShowsAndDecides) {
    const struct {
        FlowInputState Parent, Local;
        bool IsInteractable, IsEnabled;
    } cases[] = {
        {Unresponsive, Interactive, true, false},
        {Unresponsive, Grey, false, true},
        {Interactive, Grey, false, true},
        {Interactive, Interactive, true, true},
    };
    FIButton& input = AddButton("Buy");
    input.InputName = " ";
    input.Integrate();
    input.Integrate();
    Button& widget = *input.GetComponent<Button>();
    for (const auto& state : cases) {
        EXPECT_THAT(sent, testing::IsEmpty());
        input.SetParentState(state.Parent);
        input.SetLocalState(state.Local);
        EXPECT_EQ(widget.IsInteractable(), state.IsInteractable);
        EXPECT_EQ(widget.IsEnabled(), state.IsEnabled);
        input.ForcePress();
        widget.Click();
    }
    EXPECT_THAT(sent, ElementsAre("Buy", "Buy"));
}

TEST_F(Inputs, AToggleTellsItsNewValue) {
    SceneObject& music = screen.AddChild("Music");
    auto& input = music.AddComponent<FIToggle>();
    input.Integrate();
    EXPECT_FALSE(input.Integrated());

    auto& widget = music.AddComponent<Toggle>();
    world.RunFrames();
    widget.SetOn(true);
    widget.SetOn(false);
    EXPECT_THAT(sent, ElementsAre("Music on", "Music"));
}

TEST_F(Inputs, AShortcutPressesOnlyAnInteractiveButton) {
    AddButton("Locked").SetLocalState(Grey);
    AddButton("Jump");
    for (SceneObject* child : screen.Children()) child->AddComponent<FIButtonKeycodeShortcut>().SetKeyCode(Key::Space);
    Input::Feed(KeyEvent{Key::Space});
    world.RunFrames(3);
    EXPECT_THAT(sent, ElementsAre("Jump"));
}

TEST_F(Inputs, OneThatItsScreenDoesNotAnswerIsNotedOnce) {
    FlowStack stack;
    const auto popup = std::make_shared<FSBase>();
    stack.Push(popup);
    for (int press = 0; press < 2; ++press) {
        popup->ReceiveMessage(std::make_shared<FIButton::ButtonPressedMessage>(AddButton("Clsoe")));
        popup->ReceiveMessage(std::make_shared<StringFlowMessage>("GameUI"));
        stack.Update();
    }
    EXPECT_EQ(world.CountLogged("FSBase has no answer to the input \"Clsoe\""), IsDevelopmentBuild);
    EXPECT_EQ(world.Entries().size(), IsDevelopmentBuild);
}

TEST_F(Inputs, AViewCopesWithInputsThatComeAndGo) {
    FVSceneObjectBasicPresentation view(&screen);
    FIButton& oldTile = AddButton("OldTile");
    view.InitializeInputs();
    EXPECT_EQ(oldTile.EffectiveState(), Unresponsive);
    const FIButton::ButtonPressedMessage waiting(oldTile);

    oldTile.GetObject().Destroy();
    world.RunFrames();
    view.SetInputState(Interactive);
    EXPECT_EQ(waiting.Input(), nullptr);
    EXPECT_EQ(waiting.AsString(), "OldTile");

    FIButton& newTile = AddButton("NewTile");
    view.InitializeInputs();
    EXPECT_EQ(newTile.ParentView(), &view);
    view.DeregisterAllInputs();
    EXPECT_EQ(newTile.ParentView(), nullptr);
}

}  // namespace
}  // namespace Veskar::Framework::Flow
