// `GALLERY=/tmp ./test HudLayout` also saves what it looks at.

#include "engine/base/Format.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "game/arena/objectives/ObjectiveProgressView.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/common/indicators/IndicatorDisplay.h"
#include "game/common/indicators/IndicatorService.h"
#include "game/progress/rewards/ArenaRewardsService.h"
#include "game/screens/hud/ObjectiveMessageDisplay.h"
#include "tests/game/screens/hud/HudWorld.h"
#include "tests/support/Languages.h"
#include "tests/support/Screens.h"

namespace Veskar::Mirel::Game {
namespace {

using enum ToastFormatType;

struct Goal : Component, IIndicatorTarget {
    bool IsFree() const override { return false; }
    Indicator::IndicatorType GetIndicatorType() const override { return Indicator::IndicatorType::Arena; }
    Sprite* GetIcon() override { return nullptr; }
    Transform& GetTransform() const override { return Component::GetTransform(); }
};

class HudLayout : public testing::TestWithParam<Vector2Int> {
protected:
    HudLayout() {
        auto& camera = _hud.Add<Camera>("Camera");
        camera.OrthographicSize = 14;
        camera.Background = Colour::FromRgb(0x0F343F);
        camera.GetTransform().SetPosition({0, 30, 0});
        camera.GetTransform().SetRotation(Quaternion::LookRotation({0, -1, 0}, {0, 0, 1}));
        _pointers.emplace(_hud.InColumn<Rectangle>("Indicators"), camera, SceneObject::Create("Hero").GetTransform());

        _hud.View().SetCoinCurrencyDisplay(_rewards);
        _hud.View().SetWinTime(180);
        _rewards.AddCurrencyReward(CurrencyType::Gold, 1240);
        _hud.Float(Variables::ArenaTimerPath).Set(108);
        _hud.Float(Variables::PlayerXpPath).Set(204);
        _hud.Level().Set(6);
        _hud.View().SetSquadDisplay(4, 5);
    }

    Component& PointAt(Vector3 place) {
        Goal& goal = _hud.Add<Goal>("Goal");
        goal.GetTransform().SetPosition(place);
        return *_pointers->TrackIndicator<Indicator::IndicatorDisplay>(goal, {}, true, 250);
    }

    void Run(int frames) {
        while (frames-- > 0) _pointers->Update(), _hud.RunFrames();
    }

    void ExpectTidy(const char* picture) { ExpectTidyScreen(Format("hud-{0}-{1}", GetParam().x, picture)); }

    HudWorld _hud{GetParam()};
    Stat _goldMultiplier{1};
    ArenaRewardsService _rewards{nullptr, nullptr, _goldMultiplier, nullptr};
    std::optional<Indicator::IndicatorService> _pointers;
};

TEST_P(HudLayout, NothingCoversAnythingElseHoweverMuchIsShown) {
    for (const Vector3 place : {Vector3{0, 0, 40}, {40, 0, 40}, {-40, 0, -40}}) PointAt(place);
    Run(30);
    ExpectTidy("quiet");

    SequenceToastData waking;
    waking.ToastText = "The hermit king wakes";
    waking.BannerImage = Assets::Load<Sprite>("Sprites/UI/PennantCoral");
    waking.Duration = 9;
    _hud.View().TriggerToast(waking);
    _hud.Health().Reduce(5);
    Run(9);
    _hud.Run(0.1);
    ExpectTidy("toast");

    waking.FormatType = ObjectiveToast;
    waking.ToastText = "Something with far too many claws is climbing out of the old wreck";
    waking.IconImage = Assets::Load<Sprite>("Sprites/Enemies/Elite");
    _hud.View().TriggerToast(waking);
    _hud.Toast(CommanderToast, "The tide turns in thirty seconds", 9, true);
    ObjectiveToastData advantage;
    advantage.ToastText = "Nets at the ready";
    advantage.AdvantageBannerImage = Assets::Load<Sprite>("Sprites/UI/PennantMint");
    advantage.AdvantageTrooperImage = Assets::Load<Sprite>("Sprites/Drops/Crate");
    advantage.Duration = 9;
    _hud.View().TriggerToast(advantage);
    _hud.StartObjective("The hermit king");
    SceneObject& message =
        Assets::Load<Template>("Prefabs/UI/Toasts/ObjectiveMessage")->Instantiate(_hud.View().GetToastParent());
    message.GetComponent<IObjectiveMessageDisplay>()->Initialise({.Text = "Sink his boat", .Duration = 9});
    _hud.At<Rectangle>("Screen/Safe/Hint").GetObject().SetActive(false);  // he has long steered
    Run(30);
    ExpectTidy("busy");

    const Vector2 hero{GetParam().x / 2.f, GetParam().y / 2.f};
    const Vector2 reach = Vector2::One() * 48 * Canvas::PixelsPerUnit();
    const Rect banner = Rectangle::Of(*message.FindChild("Banner")).ScreenArea();
    EXPECT_FALSE(banner.Intersects(Rect::FromCorners(hero - reach, hero + reach)));
}

TEST_P(HudLayout, APointerDueEastStandsLevelWithTheHero) {
    Component& pointer = PointAt({40, 0, 0});
    _hud.Toast(ArenaToast, "Ahoy");
    Run(30);
    EXPECT_NEAR(Rectangle::Of(pointer.GetObject()).ScreenArea().Centre().y, GetParam().y / 2.f, 0.5f);
}

TEST(HudOnAWideScreen, AToastLeavesFreeWhatStandsNorthOfTheHero) {
    HudWorld hud({1280, 720});
    hud.Toast(ArenaToast, "Anemones open");
    hud.Run(0.5);
    EXPECT_LT(hud.InColumn<Rectangle>("Toasts/Arena/Banner").ScreenArea().Max().x, 600);
}

TEST(HudLanguages, EveryShippedAnnouncementIsTranslatedAndFits) {
    for (const std::string& language : AllLanguages) {
        if (language == AllLanguages.front()) continue;
        HudWorld hud;
        hud.Add<Camera>("Camera").Background = Colour::FromRgb(0x0F343F);
        Speak(language);
        const auto expectTranslated = [&](const std::string& english, const std::string& name) {
            hud.Run(0.5);
            ExpectTidyScreen(Format("hud-{0}-{1}", language, name));
            for (const Label* label : hud.Mono().GetObject().GetComponentsInChildren<Label>())
                EXPECT_NE(label->Text(), english);
        };

        for (const auto* objective : Assets::LoadAll<Objectives::ObjectiveData>("Data/Objectives")) {
            hud.StartObjective(objective->ObjectiveName);
            expectTranslated(objective->ObjectiveName, objective->Name());
        }
        for (const auto* toast : Assets::LoadAll<SequenceToastData>("Data")) {
            hud.View().TriggerToast(*toast);
            expectTranslated(toast->ToastText, toast->Name());
            hud.Run(toast->Duration);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Screens, HudLayout, testing::ValuesIn(UsualScreenSizes));
INSTANTIATE_TEST_SUITE_P(TabletOnItsSide, HudLayout, testing::Values(Vector2Int{1024, 768}));

}  // namespace
}  // namespace Veskar::Mirel::Game
