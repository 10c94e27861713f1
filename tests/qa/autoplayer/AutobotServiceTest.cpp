/*
 * Checks the bot that plays the arena by itself: which way it steers, how it gets past walls and
 * enemies, and how it answers screens that pause the game. The field places the hero, the stick
 * and the bot in one world; in each frame the services are updated, the bot sets the stick, and
 * the hero is moved by what the stick then says. Most tests read the stick or the hero's place
 * afterwards. The last two cover launching outside the arena and the debug page.
 */
#include <set>

#include "app/AllTypes.h"
#include "engine/assets/Require.h"
#include "engine/physics/CapsuleMover.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/views/FIButton.h"
#include "framework/flow/views/FlowViewMono.h"
#include "game/arena/objectives/Objective.h"
#include "game/arena/objectives/units/ObjectiveUnits.h"
#include "game/combat/drops/CollectableController.h"
#include "game/combat/enemies/Enemy.h"
#include "game/combat/hero/Player.h"
#include "player/joystick/InputHandler.h"
#include "qa/autoplayer/AutobotService.h"
#include "qa/autoplayer/GameTasks.h"
#include "qa/pages/AutobotDebugPage.h"
#include "tests/support/UiWorld.h"

namespace Veskar::Mirel::Game::Autobot {
namespace {

using Core::Template::Joystick::InputHandler;
using Core::Template::Joystick::InputVariable;
using Framework::Flow::FIButton;
using Locator = Core::Services::ServiceManager;
using Places = std::vector<Vector2>;

// Has only a place to go to: the empty overrides keep it from starting, ending or changing
// anything.
struct IdleObjective : Objective {
    void DoComplete() override {}
    void DoFail() override {}
    void DoRemove() override {}
    void DoStart() override {}
    void Initialise(ObjectiveProgressView*, Vector3, IPoolingService&) override {}
    void OnUpdate(float) override {}
};

// Only its object's name and its buttons matter, so it has no flow view to give.
struct BareScreen : Framework::Flow::FlowViewMono {
    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override { return nullptr; }
};

/// The hero at the origin, among things that stand still.
class Field : public UiWorld {
public:
    Field() : UiWorld({.Registrations = {RegisterAllTypes}}) {}

    template <class T>
    T& Put(Vector2 place) {
        // Disabled as it is added, so that it keeps its place and does nothing of its own while
        // the bot can still find it.
        T& thing = Add<T>("Thing", [](Component& it) { it.SetEnabled(false); });
        thing.GetObject().GetTransform().SetPosition(Vector3::FromXZ(place));
        return thing;
    }

    void PutWall(Vector2 middle, Vector2 size) {
        auto& wall = Put<BoxCollider>(middle);
        wall.GetObject().SetLayer(Layers::Find("Obstacle"));
        wall.SetSize(Vector3::FromXZ(size, 4));
        // Put has disabled the collider, and a wall has to block, so it is enabled again once its
        // layer and size are set.
        wall.SetEnabled(true);
    }

    /// Gives his direction after that time. He walks only if he has a speed.
    Vector2 Play(double seconds, float speed = 0) {
        // Sixty frames make a second and a started frame counts in full: 0.1 gives six frames and
        // 0.01 gives one.
        for (int frame = 0; frame < seconds * 60; ++frame) {
            RunFrames();
            Locator::Update(Clock::FrameTime());
            // Comes after the update, so the hero walks by this frame's direction. With a speed of
            // 0 the stick turns but he stays at the origin.
            Hero.GetComponent<CapsuleMover>()->Move(Vector3::FromXZ(Stick.Value().XY()) * speed / 60);
        }
        return Stick.Value().XY();
    }
    Vector2 Place() const { return Hero.GetTransform().Position().XZ(); }

    SceneObject& Hero = Assets::Require<Template>(Player::TemplatePath).Instantiate();
    // The same asset the bot writes its direction to, so reading it shows the decision without the
    // hero having to move.
    InputVariable& Stick = Assets::Require<InputVariable>(AutobotService::InputVariablePath);
    // Launched last, when the hero is already in the scene.
    AutobotService& Bot = AutobotService::Launch(true);
};

TEST(Autobot, ChoosesItsDirection) {
    struct Case {
        const char* Story;
        Places Enemies, Objectives, Loot, Gems;
        bool IsBold = false;
        // Left out where the stick must rest. Otherwise only the direction counts, as it is
        // normalised: {3, 4} stands for an objective at {30, 40}.
        Vector2 Expected;
    };
    const Places three = {{-2, 10}, {0, 10}, {2, 10}};
    // Four within 15 make it run, and the one at 14.9 is the fourth. In the case with an enemy at
    // exactly 15 only three count, so it waits. Running from this crowd is {0, -1}; a target at
    // {0, 20} lies straight against that and turns it fully aside to {1, 0}, one at {9, 9} turns
    // it half way to {1, -1}, and one at {9, -1} does not turn it.
    const Places crowd = {{-2, 10}, {0, 9}, {0, 14.9f}, {2, 10}};
    const Case cases[] = {
        {.Story = "nothing to do"},
        {.Story = "waits for near enemies", .Enemies = three},
        {.Story = "a fourth is too far to count", .Enemies = {{-2, 10}, {0, 10}, {2, 10}, {0, 15}}},
        {.Story = "seeks a far enemy", .Enemies = {{-30, 0}, {16, 0}}, .Expected = {1, 0}},
        {.Story = "three do not keep it from loot", .Enemies = three, .Gems = {{0, 20}}, .Expected = {0, 1}},
        {.Story = "runs from four", .Enemies = crowd, .Expected = {0, -1}},
        {.Story = "ignores a target beside it", .Enemies = crowd, .Loot = {{9, -1}}, .Expected = {0, -1}},
        {.Story = "circles a crowd on its target", .Enemies = crowd, .Loot = {{0, 20}}, .Expected = {1, 0}},
        {.Story = "half circles", .Enemies = crowd, .Loot = {{9, 9}}, .Expected = {1, -1}},
        {.Story = "the nearest gem", .Gems = {{9, 0}, {0, -4}}, .Expected = {0, -1}},
        {.Story = "loot before gems", .Loot = {{-20, 0}}, .Gems = {{0, 4}}, .Expected = {-1, 0}},
        {.Story = "an objective before loot", .Objectives = {{30, 40}}, .Loot = {{-4, 0}}, .Expected = {3, 4}},
        {.Story = "bold, faces a crowd", .Enemies = crowd, .Objectives = {{0, 30}}, .IsBold = true, .Expected = {0, 1}},
        {.Story = "bold, circles an objective", .Objectives = {{0, 3}}, .IsBold = true, .Expected = {-1, 0}},
        {.Story = "bold, leaves far loot", .Loot = {{-20, 0}}, .Gems = {{0, 4}}, .IsBold = true, .Expected = {0, 1}},
        {.Story = "bold, shuns a touch", .Enemies = {{1, 0}}, .IsBold = true, .Expected = {-1, 0}},
    };
    for (const Case& story : cases) {
        // A new field for each case, so nothing placed or remembered in one can steer the next.
        Field field;
        field.Bot.IsBold = story.IsBold;
        for (const Vector2 place : story.Enemies) field.Put<Enemy>(place);
        for (const Vector2 place : story.Objectives) field.Put<IdleObjective>(place);
        for (const Vector2 place : story.Loot) field.Put<DroppableController>(place);
        for (const Vector2 place : story.Gems)
            field.Put<DroppableController>(place).GetObject().AddComponent<Experience>();
        EXPECT_LT(Distance(field.Play(0.3), story.Expected.Normalised()), 0.001f) << story.Story;
    }
}

TEST(Autobot, DoesNotRunFromTheUnitsOfAnObjective) {
    Field field;
    SceneObject& nest = field.Put<IdleObjective>({8, 0}).GetObject();
    // Five units would be more than enough to make it run if they were counted as enemies.
    for (int count = 0; count < 5; ++count)
        nest.AddChild("Chimney").AddComponent<Components::Objectives::ObjectiveUnitWithHealth>();
    EXPECT_LT(Angle(field.Play(0.3), Vector2::Right()), 1);
}

TEST(Autobot, ForgetsWhatIsTakenAtOnceAndSeesWhatIsNewWithinHalfASecond) {
    Field field;
    auto& loot = field.Put<DroppableController>({8, 0});
    EXPECT_FALSE(field.Play(0.1).IsZero());

    // Returned and taken again without a frame between. The bot must drop its target although the
    // object is in use again, and finds it only at its next look around.
    loot.Return();
    loot.Acquire();
    EXPECT_TRUE(field.Play(0.2).IsZero());
    EXPECT_FALSE(field.Play(0.4).IsZero());
}

TEST(Autobot, GoesRoundAWallAndComesToRestAtACrate) {
    Field field;
    field.PutWall({0, 5}, {8, 1});
    field.Put<DroppableController>({0, 12});
    // The wall reaches from -4 to 4 across the straight way to the crate. Nothing picks the crate
    // up, so the bot has to stop there by itself.
    EXPECT_TRUE(field.Play(6, 5).IsZero());
    EXPECT_LT(Distance(field.Place(), Vector2(0, 12)), 0.6f);
}

TEST(Autobot, DoesNotFleeIntoACornerAndStay) {
    Field field;
    field.PutWall({0, 3}, {60, 1});
    field.PutWall({3, 0}, {1, 60});
    // All four are near and on the far side from the corner at about {2, 2}, so running straight
    // away from them leads right into it.
    for (const Vector2 place : Places{{-5, -6}, {-6, -5}, {-6, -6}, {-5, -5}}) field.Put<Enemy>(place);
    field.Play(2.5, 5);
    EXPECT_GT(Distance(field.Place(), Vector2(2, 2)), 5);
}

TEST(Autobot, PassesALoneEnemyAtADistance) {
    Field field;
    field.Put<Enemy>({0, 6});
    field.Put<DroppableController>({0, 12});
    // Looks at the distance every tenth of a second, since the end of the walk alone would not
    // show that he had brushed past the enemy.
    for (int tenth = 0; tenth < 40; ++tenth) {
        field.Play(0.1, 5);
        ASSERT_GT(Distance(field.Place(), Vector2(0, 6)), 1.2f);
    }
    EXPECT_GT(field.Place().y, 11);
}

TEST(Autobot, TakesTheJoystickAgainAfterAPauseWithoutAStumble) {
    Field field;
    auto& joystick = *field.Show(R"({"Template": "Prefabs/UI/Joystick"})").GetComponentInChildren<InputHandler>();
    field.Put<DroppableController>({8, 0});
    field.Play(0.1);

    joystick.SetEnabled(true);
    // One frame at a time, so that even a single frame with the stick at rest is noticed.
    for (int frame = 0; frame < 10; ++frame) ASSERT_FALSE(field.Play(0.01).IsZero());
    EXPECT_FALSE(joystick.IsEnabled());
}

TEST(Autobot, AnswersScreensThatPauseTheGame) {
    Field field;
    std::set<std::string> pressed;
    FIButton::GlobalMessageEvent().Subscribe(
        [&](const Framework::Flow::InputFlowMessage& message) { pressed.insert(message.AsString()); });
    const auto addButton = [](Component& screen, const char* objectName, const char* message) {
        screen.GetObject().AddChild(objectName).AddComponent<FIButton>().InputName = message;
    };
    field.Play(0.1);
    // With time stopped the bot still has to act, or a screen that pauses the game would hold it
    // up for good.
    Clock::SetTimeScale(0);
    auto& skills = field.Add<BareScreen>("SkillUpgradesScreen");
    addButton(skills, "SkillCard_Button", "Left");
    addButton(skills, "SkillCard_Button", "Right");
    addButton(skills, "Reroll", "Reroll");
    addButton(field.Add<BareScreen>("SkillLotteryPopup"), "ButtonResume", "Resume");
    addButton(field.Add<BareScreen>("PausePopup"), "ButtonResume", "Unpause");

    field.Bot.Init(false);
    field.Play(0.1);
    // A set, so pressing twice does no harm and the order is alphabetical. "Unpause" must stay out
    // although its button has the same object name as the one that resumes: the screen it belongs
    // to decides.
    EXPECT_THAT(pressed, testing::ElementsAre("Resume"));
    field.Bot.Init(true);
    field.Play(0.3);
    // Now the skill cards are pressed as well, but the reroll button beside them is not.
    EXPECT_THAT(pressed, testing::ElementsAre("Left", "Resume", "Right"));
}

TEST(Autobot, IsNotLaunchedOutsideTheArena) {
    TestWorld world({.Registrations = {RegisterAllTypes}});
    world.ExpectError("Not currently in the game scene");
    TestAutomation::AutoplayController::Create<TestAutomation::AutoplayController>().AddTask(
        std::make_shared<TestAutomation::Tasks::LaunchAutobotTask>());
    world.RunFrames(2);
    // The task must fail without leaving a service behind that would run with no hero.
    EXPECT_FALSE(Locator::Get<AutobotService>());
    EXPECT_TRUE(Scenes::FindObject("TestAutomation.AutoplayController"));
}

TEST(Autobot, ItsPageTakesEffectWhenClosed) {
    Field field;
    auto& time =
        field.Add<Framework::Flow::Mono::AppMono>("App").ServiceManager().AddNewService<Services::TimeScaleService>();
    auto& page =
        *field.Show(R"({"Template": "Prefabs/Debug/Pages/Autobot"})").GetComponentInChildren<AutobotDebugPage>();
    page.OnPageOpened();
    page.OnPageClosed();
    EXPECT_FALSE(field.Bot.Enabled);

    page.OnPageOpened();
    field.Get<Toggle>("Autobot/Content/Enabled/Toggle").SetOn(true);
    field.Get<Slider>("Autobot/Content/Speed/Slider").SetValue(2.5f);
    // The speed takes effect while the page is open; the toggle waits until it is closed.
    EXPECT_EQ(time.GameSpeed, 2.5f);
    EXPECT_EQ(field.Get<Label>("Autobot/Content/Speed/Text").Text(), "Game Speed: 250%");
    EXPECT_FALSE(field.Bot.Enabled);
    page.OnPageClosed();
    EXPECT_TRUE(field.Bot.Enabled);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Autobot
