/*
 * Plays with the menu at random: presses, scrolls, Escape, leaving the app, and losing the
 * network. Play spends a number of presses, and Choose picks each target by its liking. All frames
 * pass in Wait, which also calls back after each one and notices new adverts. BacksOutUntil taps
 * its way out until a condition holds; Settles and FindsTheMainMenu use it to ask for a lasting
 * rest. The deeds are noted on the way, so that Trail can tell what led up to a failure.
 */
#include "tests/game/screens/journeys/MenuMonkey.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/device/Lifecycle.h"
#include "engine/net/Network.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/controls/ScrollView.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/views/FlowInput.h"
#include "game/progress/tutorial/TutorialService.h"
#include "qa/script/Sight.h"
#include "standins/adverts/AdvertPanel.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr double k_secondsToFindTheWay = 90;
// Frames in a row; one restless frame starts the count again.
constexpr int k_framesToSettle = 240;

/// The best first.
constexpr std::string_view k_waysOut[] = {"Confirm", "AttemptQuitArena", "PauseArena", "CloseAdvert", "Close",
                                          "close",   "Continue",         "GotIt",      "Arena"};

/// That of its input, if it has one.
std::string NameOf(const ShownObject& control) {
    const auto* input = control.Object->GetComponent<Framework::Flow::FlowInput>();
    return input ? input->Name() : control.Object->Name();
}

// Takes the part in view, so a control that is half scrolled away is pressed where it can be seen.
Vector2 MiddleOf(const ShownObject& shown) {
    return shown.InView(shown.Box).Centre();
}

bool IsInReach(const ShownObject& shown) {
    return shown.Input && shown.InView(shown.Box).height > 0 && shown.IsReachedAt(MiddleOf(shown));
}

/// He is drawn to what pays. While an advert has yet to answer, he is in a hurry to be somewhere else.
float LikingFor(const ShownObject& control, bool isInAHurry) {
    // The first prefix that fits wins, so EnergyWithAd must stand before Energy, or it would get
    // 0.3 instead of 3. A name that fits none counts as 1.
    constexpr std::pair<std::string_view, float> likings[] = {
        {"Watch", 4},   {"EnergyWithAd", 3}, {"Merge", 3},    {"Play", 0.05f},    {"Arena", 0.2f}, {"Energy", 0.3f},
        {"Shop", 0.2f}, {"Gear", 0.4f},      {"Squad", 0.1f}, {"Settings", 0.1f}, {"equip", 0.3f}, {"preview", 0.2f}};
    const std::string name = NameOf(control);
    if (isInAHurry && (name == "Arena" || name == "Play")) return 2;
    const auto found = std::ranges::find_if(likings, [&](const auto& it) { return name.starts_with(it.first); });
    return found == std::end(likings) ? 1 : found->second;
}

bool IsLeftAlone() {
    return !AppService<TutorialService>()->IsTutorialActive() && !Scenes::FindComponent<StandIns::AdvertPanel>();
}

}  // namespace

void MenuMonkey::Play(int presses) {
    while (presses > 0 && !testing::Test::HasFailure()) {
        // A press may have led into an arena, so each turn first finds its way back. If that
        // fails, the assertion ends Play.
        if (Scenes::ActiveName() != MainSceneName)
            ASSERT_TRUE(BacksOutUntil([] { return Scenes::ActiveName() == MainSceneName; }));

        if (_chance.Chance(0.15f)) Scroll();
        if (_chance.Chance(0.01f)) TurnAway();
        // Being offline ends sooner than it begins: after about 33 turns on average, against 200
        // for a loss.
        if (_chance.Chance(Network::Settings().ForcedReachability == Reachability::None ? 0.03f : 0.005f))
            SwitchNetwork();
        // A turn with nothing to press costs nothing, and one with two presses may take the count
        // below zero.
        presses -= Press();
        // Two frames are short enough to press again while a screen is still opening.
        Wait(_chance.Chance(0.4f) ? 2 : _chance.Range(2, 40));
    }
}

int MenuMonkey::Press() {
    // Escape comes on top of the press and is not counted. No frame follows it, so the taps below
    // reach the game together with it.
    if (_chance.Chance(0.03f)) {
        Note("Escape");
        for (const KeyAction action : {KeyAction::Down, KeyAction::Up}) Input::Feed(KeyEvent{Key::Escape, action});
    }
    const std::vector<ShownObject> shown = ShownObjects();
    const ShownObject* first = Choose(shown);
    if (!first) return 0;

    TapWithFinger(*first);
    // Drawn from the same list with no frame between, so both presses land at once, perhaps on the
    // same control.
    const ShownObject* second = _chance.Chance(0.25f) ? Choose(shown) : nullptr;
    if (second) TapWithMouse(*second);
    return second ? 2 : 1;
}

// Now and then one that is grey, covered, or not answering yet.
const ShownObject* MenuMonkey::Choose(const std::vector<ShownObject>& shown) {
    // Decided once for the whole choice, not for each control.
    const bool isCareless = _chance.Chance(0.15f);
    const ShownObject* chosen = nullptr;
    float likings = 0;
    for (const ShownObject& it : shown) {
        if (!it.Input || it.InView(it.Box).height <= 0) continue;
        if (!isCareless && !(it.Input->IsResponsive() && IsInReach(it))) continue;
        const float liking = LikingFor(it, static_cast<bool>(_lastAdvert));
        // Chooses by weight in one pass. With likings of 4 and 1, the first is taken at 4 / 4, and
        // the second replaces it at 1 / 5, which leaves the first 4 chances in 5. An empty list
        // gives null.
        if (_chance.Chance(liking / (likings += liking))) chosen = &it;
    }
    return chosen;
}

void MenuMonkey::Scroll() {
    const std::vector<ScrollView*> lists = Scenes::FindComponents<ScrollView>();
    if (lists.empty()) return;

    const Rect area = lists[_chance.Index(lists.size())]->GetRectangle().ScreenArea();
    Vector2 at = area.Min() + Scaled(area.Size(), {_chance.Value(), _chance.Value()});
    const float way = _chance.Range(-1.f, 1.f);
    Note(Format("scroll by {0}", way));
    if (_chance.Chance(0.5f)) {
        Input::Feed(MouseEvent{MouseAction::Move, at});
        return Input::Feed(WheelEvent{{0, 10 * way}});
    }
    // The finger moves on after each event: at a way of 0.5 the four are sent at 0, 30, 60 and 90
    // from the start, each in a frame of its own, so that the list sees a drag.
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Moved, TouchPhase::Moved, TouchPhase::Ended}) {
        Input::Feed(TouchEvent{0, phase, at});
        at.y += 60 * way;
        Wait(1);
    }
}

void MenuMonkey::TurnAway() {
    Note("turn away");
    Lifecycle::SetFocus(false);
    // In 3 of 10 cases the game loses focus but runs on. The return undoes both steps in reverse
    // order.
    Lifecycle::SetPaused(_chance.Chance(0.7f));
    Wait(_chance.Range(1, 200));
    Lifecycle::SetPaused(false);
    Lifecycle::SetFocus(true);
}

void MenuMonkey::SwitchNetwork() {
    std::optional<Reachability>& forced = Network::Settings().ForcedReachability;
    // An empty setting forces nothing, so this switches between offline and the normal state.
    // Going offline is what adds to the losses.
    forced = forced ? std::nullopt : std::optional(Reachability::None);
    _networkLosses += forced.has_value();
    Note(forced ? "offline" : "online");
}

bool MenuMonkey::Settles() {
    return StaysThere([this] { return Scripting::ScreenNames().size() == 1 && !_game.TopState().empty(); });
}

bool MenuMonkey::FindsTheMainMenu() {
    return StaysThere([this] { return _game.TopState() == "FSMainMenu"; });
}

bool MenuMonkey::StaysThere(const std::function<bool()>& isThere) {
    int framesThere = 0;
    return BacksOutUntil([&] {
        const auto isAtRest = [&] { return Scenes::ActiveName() == MainSceneName && isThere() && IsLeftAlone(); };
        // Stops at the first frame that is not at rest. After 239 good frames and a bad one the
        // answer is false, one more way out is tapped, and the count starts from 0.
        for (framesThere = 0; framesThere < k_framesToSettle && isAtRest(); ++framesThere) Wait(1);
        return framesThere == k_framesToSettle;
    });
}

bool MenuMonkey::BacksOutUntil(const std::function<bool()>& isThere) {
    // The condition is asked before the first tap, so nothing is pressed if it holds already.
    for (const double end = Clock::RunningTime() + k_secondsToFindTheWay; !isThere(); Wait(20)) {
        if (Clock::RunningTime() > end) return false;

        std::vector<ShownObject> controls = ShownObjects();
        std::erase_if(controls, [](const ShownObject& it) { return !IsInReach(it) || !it.Input->IsResponsive(); });
        // Play would lead into another arena instead of out.
        std::erase_if(controls, [](const ShownObject& it) { return NameOf(it) == "Play"; });
        _chance.Shuffle(controls);
        // The smallest place in the list wins, so Close comes before Arena. Names that are not in
        // it all share the last place, and since the first of equals is taken, the shuffle above
        // makes that choice random and keeps it from tapping the same dead end for ever.
        const auto best = std::ranges::min_element(
            controls, {}, [](const ShownObject& it) { return std::ranges::find(k_waysOut, NameOf(it)); });
        if (best != controls.end()) TapWithFinger(*best);
    }
    return true;
}

void MenuMonkey::TapWithFinger(const ShownObject& control) {
    Note("tap " + control.Object->Path());
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended})
        Input::Feed(TouchEvent{0, phase, MiddleOf(control)});
}

void MenuMonkey::TapWithMouse(const ShownObject& control) {
    Note("and " + control.Object->Path());
    for (const MouseAction action : {MouseAction::Down, MouseAction::Up})
        Input::Feed(MouseEvent{action, MiddleOf(control)});
}

void MenuMonkey::Wait(int frames) {
    for (int frame = 0; frame < frames; ++frame) {
        _game.RunFrames();
        _afterEachFrame();

        auto* advert = Scenes::FindComponent<StandIns::AdvertPanel>();
        // Each advert is dealt with once, when it first appears.
        if (!advert || advert == _lastAdvert.Get()) continue;
        _lastAdvert = advert;
        if (_chance.Chance(0.3f)) continue;
        Note("the advert is not seen");
        // The parts go but the panel stays, so there is nothing to close, and IsLeftAlone remains
        // false until the advert itself is gone.
        for (SceneObject* part : advert->GetObject().Children()) part->SetActive(false);
    }
}

void MenuMonkey::Note(const std::string& deed) {
    _deeds.push_back(Format("{0:F2} {1}: {2}", Clock::RunningTime(), Join(Scripting::ScreenNames(), " > "), deed));
}

std::string MenuMonkey::Trail() const {
    // The last 20 deeds, or all of them if there are fewer.
    return Join(std::vector(_deeds.end() - std::min<std::ptrdiff_t>(std::ssize(_deeds), 20), _deeds.end()), "\n");
}

}  // namespace Veskar::Mirel::Game
