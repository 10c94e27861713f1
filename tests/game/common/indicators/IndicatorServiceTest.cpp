/*
 * Checks the service that places pointers on the screen for targets in the world. A fixture builds
 * a known camera, canvas area and player, so that metres turn into canvas units by a fixed factor
 * and places can be worked out by hand. Tests move a goal, let the service update and a frame run,
 * and then read the place, angle, text or visibility of the indicator. What ends an indicator, and
 * which template it comes from, is tested through the same goal.
 */
#include "engine/assets/Assets.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "game/common/indicators/IndicatorDisplay.h"
#include "game/common/indicators/IndicatorService.h"
#include "game/common/indicators/Types.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game::Indicator {
namespace {

// A target whose type and freedom a test can set at will. GetTransform is declared by both bases,
// so the override passes the call on to the component's own.
struct Goal : Component, IIndicatorTarget {
    bool IsFree() const override { return LiesFree; }
    IndicatorType GetIndicatorType() const override { return Type; }
    Sprite* GetIcon() override { return nullptr; }
    Transform& GetTransform() const override { return Component::GetTransform(); }

    bool LiesFree = false;
    IndicatorType Type = IndicatorType::Arena;
};

/// Seen from straight above, 16 m across, with an area of 600 x 1000 units around the player.
class Indicators : public testing::Test {
protected:
    Indicators() {
        Screen::SetSize({1080, 1920});
        auto& camera = _world.Add<Camera>("Camera");
        // The size is half the height of the view: 16 m across on a 9:16 screen is 28.44 m high,
        // so half of it is 14.22.
        camera.OrthographicSize = 16.f * 16 / 9 / 2;
        camera.GetTransform().SetPosition({0, 30, 0});
        // Looking down with +z as up puts world x to the right on the screen and world z upwards.
        camera.GetTransform().SetRotation(Quaternion::LookRotation({0, -1, 0}, {0, 0, 1}));
        _area = _world.Add<Canvas>("Canvas").GetObject().AddChild("Area");
        Rectangle::Of(*_area).SetSize({600, 1000});
        _service.emplace(Rectangle::Of(*_area), camera, SceneObject::Create("Player").GetTransform());
    }

    template <class Display = ArenaIndicatorDisplay>
    Display* Track(float maxDistance = 250) {
        return _service->TrackIndicator<Display>(_goal, {}, true, maxDistance);
    }
    void MoveGoal(Vector3 position) {
        _goal.GetTransform().SetPosition(position);
        RunFrames(1);
    }
    // The tests drive the service by hand: it updates first and the frame follows, so a change
    // made during a frame is seen by the update of the next round.
    void RunFrames(int count) {
        while (count-- > 0) _service->Update(), _world.RunFrames();
    }
    // The screen has 1.5 pixels to a canvas unit, so it is 720 x 1280 units large. Taking off half
    // of that gives the place in units from the middle of the screen.
    static Vector2 PlaceOf(Component& indicator) {
        return Rectangle::Of(indicator.GetObject()).ScreenArea().Centre() / 1.5f - Vector2{360, 640};
    }

    TestWorld _world{{.Registrations = {RegisterIndicatorsTypes}}};
    // Initialised from _world, so it has to stay declared below it.
    Goal& _goal = _world.Add<Goal>("Goal");
    Ref<SceneObject> _area;
    std::optional<IndicatorService> _service;
};

TEST_F(Indicators, PointFromTheEdgeOfTheirAreaAndTellTheDistance) {
    ArenaIndicatorDisplay* indicator = Track();
    // The farthest an indicator's centre may go from the middle while the whole of it stays inside
    // the area.
    const Vector2 edge = (Vector2{600, 1000} - Rectangle::Of(indicator->GetObject()).Size()) / 2;
    const struct {
        // The distance is cut, not rounded: 12.9 shows as "12m" and the 42.43 of the last case as
        // "42m". Each axis is held to the edge on its own, so in the third case x stops at the
        // edge while y stays at 2 m times 45, which is 90.
        Vector3 Goal;
        float Angle;
        Vector2 Place;
        const char* Text;
    } cases[] = {{{0, 0, 40}, 90, {0, edge.y}, "40m"},
                 {{12.9f, 0, 0}, 0, {edge.x, 0}, "12m"},
                 {{-20, 0, 2}, 174.29f, {-edge.x, 90}, "20m"},  // 45 units a metre, whatever the pixels
                 {{-30, 0, -30}, -135, -edge, "42m"}};

    for (const auto& [goal, angle, place, text] : cases) {
        MoveGoal(goal);
        const auto* label = indicator->GetObject().GetComponentInChildren<Label>();
        EXPECT_EQ(label->Text(), text);
        EXPECT_NEAR(indicator->Z, angle, 0.01f) << text;
        EXPECT_LT(Distance(PlaceOf(*indicator), place), 0.5f) << text;
        // The pointer turns by its angle, but the label inside it has to stay upright to be read.
        EXPECT_NEAR(label->GetTransform().Right().x, 1, 1e-3f) << text;
    }
}

TEST_F(Indicators, HideForWhatIsInViewOrTooFarAndWhileDisabled) {
    ArenaIndicatorDisplay* indicator = Track(50);
    const auto showsFor = [&](float z) { return MoveGoal({0, 0, z}), indicator->GetObject().IsActive(); };
    // The view ends 14.22 m from the player along z, so 14 is in view and 15 is not; 51 is beyond
    // the greatest distance of 50.
    EXPECT_FALSE(showsFor(14));
    EXPECT_TRUE(showsFor(15));
    EXPECT_FALSE(showsFor(51));

    indicator->SetEnabled(false);  // hidden already: no effect
    EXPECT_TRUE(showsFor(49));
    // This time the indicator is showing, so the call takes hold and lasts through later updates
    // until it is enabled again.
    indicator->SetEnabled(false);
    EXPECT_FALSE(showsFor(40));
    indicator->SetEnabled(true);
    EXPECT_TRUE(showsFor(40));
}

TEST_F(Indicators, ThoseOfLootGiveWayToOlderOnesAndToObjectives) {
    Goal& loot = _world.Add<Goal>("Loot");
    loot.GetTransform().SetPosition({1, 0, 30});
    const SceneObject& older = Track()->GetObject();
    const SceneObject& newer = _service->TrackIndicator<ArenaIndicatorDisplay>(loot, {}, true, 250)->GetObject();
    // Both pointers now sit at the top edge, 1 m or 45 units apart, and the one tracked later
    // gives way. With the goal at the other end they no longer meet and both can show.
    MoveGoal({0, 0, 30});
    EXPECT_TRUE(older.IsActive());
    EXPECT_FALSE(newer.IsActive());
    MoveGoal({0, 0, -30});
    EXPECT_TRUE(newer.IsActive());

    Goal& nest = _world.Add<Goal>("Nest");
    nest.Type = IndicatorType::Objective;
    nest.GetTransform().SetPosition({0, 0, -40});
    const SceneObject& objective = _service->TrackIndicator<IndicatorDisplay>(nest, {}, true, 250)->GetObject();
    RunFrames(1);
    EXPECT_TRUE(objective.IsActive());
    // The objective was tracked last, yet it wins the bottom edge: its type counts before age.
    EXPECT_FALSE(older.IsActive());
}

TEST_F(Indicators, EndWithTheirTarget) {
    Track(), Track();
    EXPECT_EQ(_area->ChildCount(), 2);
    // Untracking goes by target, so one call ends both of its indicators, at once and without an
    // update.
    _service->UntrackIndicator(_goal);
    EXPECT_EQ(_area->ChildCount(), 0);

    Track();
    _goal.LiesFree = true;
    RunFrames(1);
    EXPECT_EQ(_area->ChildCount(), 0);

    _goal.LiesFree = false;
    Track();
    // The goal is active again before the service updates, so looking at its present state is not
    // enough to notice that it was hidden.
    _goal.GetObject().SetActive(false);
    _goal.GetObject().SetActive(true);
    RunFrames(1);
    EXPECT_EQ(_area->ChildCount(), 0) << "the next life of a pooled target is another matter";

    Track();
    _goal.GetObject().Destroy();
    // The first update comes before a frame has passed since Destroy, the second after one.
    RunFrames(2);
    EXPECT_EQ(_area->ChildCount(), 0);
}

TEST_F(Indicators, ComeFromTheTemplateOfTheTargetsType) {
    // The goal is of the Arena type, whose template has no such display; asking for it throws,
    // whereas a type without a template gives null.
    EXPECT_THROW(Track<ObjectiveIndicatorDisplay>(), InvalidOperationError);
    _goal.Type = static_cast<IndicatorType>(7);
    EXPECT_EQ(Track(), nullptr);

    // The shipped ones have the components of higher packages.
    for (const std::string name : {"DownedIndicator", "ActionIndicator"}) {
        Assets::AddFile("Prefabs/Indicators/" + name + ".json", R"({"Name": ")" + name + R"(",
            "Template": "Prefabs/Indicators/Pointer",
            "Components": [{"$type": "IndicatorDisplay", "RectTransform": "@.", "IndicatorIcon": "@./Icon"}]})");
    }
    _goal.Type = IndicatorType::Downed;
    EXPECT_EQ(Track<IndicatorDisplay>()->Name(), "DownedIndicator");
    _goal.Type = IndicatorType::Action;
    auto* action = _service->TrackIndicator<IndicatorDisplay>(_goal, {0, 0, 2}, false, 20);
    MoveGoal({7, 0, 0});
    // The offset moves the mark to (7, 0, 2), which is 315 and 90 units. As 315 lies beyond the
    // area's half width of 300, this indicator is not held to the edge.
    EXPECT_LT(Distance(PlaceOf(*action), Vector2{315, 90}), 0.5f);
}

TEST_F(Indicators, RunDownTheTimeToReachAnObjective) {
    _goal.Type = IndicatorType::Objective;
    MoveGoal({0, 0, 40});
    auto* indicator = Track<ObjectiveIndicatorDisplay>();
    Sprite& icon = Assets::Make<Sprite>();
    indicator->Set(&icon, 4);
    // Sixty frames are one second of the four, which leaves three quarters of the picture filled.
    RunFrames(60);
    const auto* time = indicator->GetObject().FindChild("Time")->GetComponent<Picture>();
    EXPECT_NEAR(time->Fill(), 0.75f, 0.01f);

    indicator->Activate();
    RunFrames(1);
    EXPECT_FALSE(time->IsInPlay());
    EXPECT_EQ(indicator->GetObject().FindChild("Icon")->GetComponent<Picture>()->GetSprite(), &icon);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Indicator
